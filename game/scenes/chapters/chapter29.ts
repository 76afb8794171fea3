/*
 * Tells the player of a success when the fighter numbered 308 falls; other falls pass without a
 * word.
 */
import { tr } from '../../../framework/data/locale'
import { screens } from '../../core/session/screens'
import { ChapterPanel } from './chapterPanel'

const goldenSword = 308

export class ChapterPanel29 extends ChapterPanel {
  override fell(cId: number): void {
    if (cId === goldenSword) screens.tellSuccess(tr('main@hsTip1'))
  }
}
