import { tr } from '../../../framework/data/locale'
import { screens } from '../../core/session/screens'
import { FightHeadType } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

/** A fairy bathes in a cave; without her clothes she is easier to beat, and furious. */
export class ChapterPanel6 extends ChapterPanel {
  override fell(_cId: number, type: FightHeadType): void {
    if (!this.isIn || type !== FightHeadType.SpecialMonster) return
    screens.tellSuccess(tr('main@xiaolongnvYifuDie'))
    if (this.boss) this.say(this.boss.cId!, 'main@xiaolongnvGuangLiuLiu', { res: 'map_6_39_sp_1' })
  }
}
