import { registerGlobal } from '../../core/util/registerGlobal'
// The skin makes the buttons by their name.
import '../skills/jueXueItem'
import { SkillTimerItem } from '../skills/skillTimerItem'
import { FightHeadSplitBase } from './split'

/** The player's own head, with the buttons of his skills: only its hit points may lie in a layer. */
export class FightHeadSplitForMe extends FightHeadSplitBase {
  constructor(sceneId = '', skin = 'FightHeadOwnSkin') {
    super(sceneId, skin)
    this.isMe = true
  }

  override onReady(): void {
    if (this.list_juexue_time) this.list_juexue_time.itemRenderer = SkillTimerItem
    super.onReady()
  }
}

registerGlobal('FightHeadSplitForMe', FightHeadSplitForMe)
