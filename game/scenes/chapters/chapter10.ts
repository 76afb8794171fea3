/*
 * Shows a tooltip when the last boss head in the list begins to carry a dodge buff. The answer of
 * the previous look is kept, so one spell of dodging gives one tip.
 */
import { tr } from '../../../framework/data/locale'
import { screens } from '../../core/session/screens'
import { FightHeadBuffType } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

/** The boss dances out of the way now and then. */
export class ChapterPanel10 extends ChapterPanel {
  private danced = false

  override look(): void {
    if (!this.isIn) return
    const dances = !!this.getBossHeadList().at(-1)?.hasBuff(FightHeadBuffType.dodge)
    if (dances && !this.danced) screens.tooltip(tr('main@wlsdodgeTip'))
    this.danced = dances
  }
}
