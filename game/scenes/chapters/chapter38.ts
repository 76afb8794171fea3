/*
 * Answers a tap on the turtle with a tip, but only inside; elsewhere, and for other heads, the tap
 * is left unhandled.
 */
import { tr } from '../../../framework/data/locale'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { screens } from '../../core/session/screens'
import { ChapterPanel } from './chapterPanel'

const turtle = 396

export class ChapterPanel38 extends ChapterPanel {
  override meet(head: FightHeadBase): boolean {
    if (!this.isIn || head.cId !== turtle) return false
    screens.tooltip(tr('main@lyTip1'))
    return true
  }
}
