import type { RewardEntry } from '../core/types/records'

/** What models set going in views, which stand above them and put their functions here. */
export const modelPorts = {
  /** Things that the player has won rise over the screen. */
  showWon: (_awards: readonly RewardEntry[]): void => {},
}
