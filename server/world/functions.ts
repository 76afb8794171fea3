import { functions } from '../../game/shared/growth/rows/functions'
import { Refusal, Status } from '../refusal'
import type { Player } from './player'

/** Whether a function of the game is open to the player; what has no number always is. */
export function hasFunction({ i }: Player, id = 0): boolean {
  const { lv = 0, taskId = 0 } = functions[id] ?? {}
  return i.activity === 1 || (i.mlv >= lv && i.mainTask.id >= taskId)
}

export function needFunction(player: Player, id: number): void {
  if (!hasFunction(player, id)) throw new Refusal(Status.failed, '功能尚未开启')
}
