import { headKinds } from './pool'
import { FightHeadSplitBase } from './split'

/** A fighter of the palace and of the guilds' war, who goes from place to place. */
export class VCFightHead extends FightHeadSplitBase {}

headKinds.VCFightHead = VCFightHead
