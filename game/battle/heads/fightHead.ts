import { registerGlobal } from '../../core/util/registerGlobal'
import { FightHeadBase } from './fightHeadBase'
import { headKinds } from './pool'

/** A head that holds all its parts itself. */
export class FightHead extends FightHeadBase {}

headKinds.FightHead = FightHead
registerGlobal('FightHead', FightHead)
