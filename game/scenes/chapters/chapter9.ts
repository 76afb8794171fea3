/*
 * Answers taps on two kinds of heads: inside, the sleeper yields a tooltip; outside, a special
 * monster puts an event on the bus.
 */
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { screens } from '../../core/session/screens'
import { FightHeadType } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

const sleeper = 249

/** Whoever touches the shadows of the abbot's palms knocks at his temple. */
export class ChapterPanel9 extends ChapterPanel {
  override meet(head: FightHeadBase): boolean {
    if (this.isIn && head.cId === sleeper) screens.tooltip(tr('main@tls_info1'))
    else if (!this.isIn && head.userType === FightHeadType.SpecialMonster) put('tian_long_shi_check')
    else return false
    // True keeps selectTarget from going on to choose the tapped head.
    return true
  }
}
