import { tr } from '../../../framework/data/locale'
import { FateService } from '../../models/fateService'

export const letterText = (npcId: number, msgId: number | string): string =>
  tr(FateService.Inst.getMsg(npcId, msgId)?.desc ?? '')
