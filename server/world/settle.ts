import { KITCHEN_LEVEL } from '../../game/shared/growth/rows/kitchen'
import { questAt } from '../../game/shared/world/quests'
import { priceNextLevel } from './cardDraws'
import { offerFunds } from './funds'
import { refreshGrowth } from './growth'
import { markGuide } from './guide'
import type { Player } from './player'
import { countTasks } from './tasks'
import { offerTimedGifts } from './timedGifts'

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
