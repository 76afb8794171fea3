/*
 * Joins two shared mechanisms to one stage: a mask that is held for a while outside, and a knife
 * used against the raging boss inside. The panel passes its list, looks and taps on to them and
 * adds the spoken lines. Both are stopped before the view is set up again, so that nothing from
 * the former scene runs on.
 */
import { tr } from '../../../framework/data/locale'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { screens } from '../../core/session/screens'
import type { FighterId } from '../../shared/fight'
import { AgainstRage } from './againstRage'
import { ChapterPanel } from './chapterPanel'
import { HoldOut } from './holdOut'

const mask = 20012
const youngMaster = 309

/** Outside the young master takes whoever wears the mask for his father; inside the father rages. */
export class ChapterPanel30 extends ChapterPanel {
  private readonly fooling = new HoldOut(this, {
    npc: mask,
    ready: 'main@lcjpTip1',
    busy: 'main@lcjpTip8',
    monster: youngMaster,
    words: 'main@lcjpTip3',
  })
  private readonly knife = new AgainstRage(this, {
    id: 'geludao_pick',
    cId: 316,
    boss: 310,
    taken: 'main@lcjpTip6',
    held: 'main@lcjpTip5',
  })

  override initView(first = true): void {
    this.fooling.stop()
    this.knife.stop()
    super.initView(first)
  }

  override canFightNpc(id: FighterId): boolean {
    // Only the mask is refused, and only while the fooling is under way; the player is told why.
    // Any other fighter is judged by the base.
    if (this.getFighter(id)?.cId !== mask || !this.fooling.isBusy) return super.canFightNpc(id)
    screens.tooltip(tr('main@lcjpTip7'))
    return false
  }

  override playerShowList(): Fighter[] {
    return this.knife.show(super.playerShowList())
  }

  override look(): void {
    // The young master speaks only when the helper's look answers true.
    if (!this.isIn && this.fooling.look()) this.say(youngMaster, 'main@lcjpTip2', {}, 100)
  }

  override meet(head: FightHeadBase): boolean {
    return this.knife.meet(head)
  }

  override onExit(): void {
    this.fooling.stop()
    super.onExit()
  }
}
