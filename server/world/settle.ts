import { KITCHEN_LEVEL } from '../../game/shared/growth/rows/kitchen'
import { questAt } from '../../game/shared/world/quests'
import { priceNextLevel } from '../features/cardDraws'
import { offerFunds } from '../features/funds'
import { refreshGrowth } from '../features/growth'
import { markGuide } from '../features/guide'
import { countTasks } from '../features/tasks'
import { offerTimedGifts } from '../features/timedGifts'
import type { Player } from './player'

/** What follows from a player's data, in this order, after every request and whatever else changed them. */
const steps: ((player: Player) => void)[] = [
  refreshGrowth,
  openKitchen,
  markGuide,
  priceNextLevel,
  countTasks,
  offerFunds,
  offerTimedGifts,
]

/** The first place to cook comes with the kitchen; others are bought. */
function openKitchen({ i }: Player): void {
  if (i.cookNum || i.mlv < KITCHEN_LEVEL) return
  if (i.mainTask.id >= questAt(KITCHEN_LEVEL)) i.cookNum = 1
}

export function settle(player: Player): void {
  for (const step of steps) step(player)
}
