import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { AgainstRage } from './againstRage'
import { ChapterPanel } from './chapterPanel'

/** A pair of cymbals throws the raging king of the stage out of his step. */
export class ChapterPanel39 extends ChapterPanel {
  private readonly cymbals = new AgainstRage(this, {
    id: 'bar_pick',
    cId: 403,
    boss: 398,
    taken: 'main@dgjlTip2',
    held: 'main@dgjlTip1',
  })

  override initView(first = true): void {
    this.cymbals.stop()
    super.initView(first)
  }

  override playerShowList(): Fighter[] {
    return this.cymbals.show(super.playerShowList())
  }

  override meet(head: FightHeadBase): boolean {
    return this.cymbals.meet(head)
  }
}
