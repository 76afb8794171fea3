import type { RewardEntry } from '../core/types/records'

/** A text that rises with what changed by how much. */
interface ToldGain {
  custom: true
  name: string
  num: number
}

/** What models set going in views, which stand above them and put their functions here. */
export const modelPorts = {
  /** Things that the player has won rise over the screen. */
  showWon: (_awards: readonly (RewardEntry | ToldGain)[]): void => {},
  /** The same things in a box. */
  showRewards: (_awards: RewardEntry[]): void => {},
}
