/*
 * Hands taps that count as a knock to the shared knock routine and leaves other choices of a
 * target to the base.
 */
import type { Tap } from '../../battle/panel/fightPanel'
import { ChapterPanel } from './chapterPanel'
import { isKnock, knock } from './knock'

/** Luck decides who slips in. */
export class ChapterPanel28 extends ChapterPanel {
  override selectTarget(...tap: Tap): Promise<void> {
    return isKnock(this, tap) ? knock(this) : super.selectTarget(...tap)
  }
}
