import { refreshGrowth } from './growth'
import type { Player } from './player'

/** What follows from a player's data, in this order, after every request and whatever else changed them. */
const steps: ((player: Player) => void)[] = [refreshGrowth]

export function settle(player: Player): void {
  for (const step of steps) step(player)
}
