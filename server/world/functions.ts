import { functions } from '../../game/shared/growth/rows/functions'
import type { Player } from './player'

/** Whether a function of the game is open to the player; what has no number always is. */
export function hasFunction({ i }: Player, id = 0): boolean {
  const { lv = 0, taskId = 0 } = functions[id] ?? {}
  return i.activity === 1 || (i.mlv >= lv && i.mainTask.id >= taskId)
}
