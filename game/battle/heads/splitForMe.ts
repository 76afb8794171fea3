import { registerGlobal } from '../../core/util/registerGlobal'
import { FightHeadSplitBase } from './split'

/** The player's own head: only its hit points may lie in a layer. */
export class FightHeadSplitForMe extends FightHeadSplitBase {
  constructor(sceneId = '', skin?: string) {
    super(sceneId, skin)
    this.isMe = true
  }
}

registerGlobal('FightHeadSplitForMe', FightHeadSplitForMe)
