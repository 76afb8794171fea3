import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { UserInfoService } from '../../core/player/userInfoService'
import { FunKey } from '../../shared/funKey'
import { type IncomeMode, incomeOf, type TrainIncome } from '../../shared/growth/trainIncome'

/** What a minute of idle training in the room is worth to the player. */
export function getTrainIncome(roomId: number, mode?: IncomeMode): TrainIncome[] {
  const room = getConfig('group_trainroom_json', roomId) ?? undefined
  const { train } = singleton(UserInfoService).conf
  return incomeOf(room, { train, hasMartialArts: FunUnlockManager.i.isOpen(FunKey.wuxue) }, mode)
}
