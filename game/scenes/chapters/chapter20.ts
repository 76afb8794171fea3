/*
 * Leaves the monk and the giant to a HoldOut, which gets each look inside the level. It is stopped
 * on every initView and on exit, and while it is busy the monk cannot be fought.
 */
import type { FighterId } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'
import { HoldOut } from './holdOut'

const monk = 20008

/** A little monk can be asked to keep a giant busy. */
export class ChapterPanel20 extends ChapterPanel {
  private readonly gate = new HoldOut(this, {
    npc: monk,
    ready: 'main@xxhgTalk1',
    busy: 'main@xxhgTalk2',
    monster: 212,
    words: 'main@xxhgTalk3',
  })

  override initView(first = true): void {
    this.gate.stop()
    super.initView(first)
  }

  override canFightNpc(id: FighterId): boolean {
    // An id with no fighter is not the monk, so it is allowed.
    return this.getFighter(id)?.cId !== monk || !this.gate.isBusy
  }

  override look(): void {
    if (this.isIn) this.gate.look()
  }

  override onExit(): void {
    this.gate.stop()
    super.onExit()
  }
}
