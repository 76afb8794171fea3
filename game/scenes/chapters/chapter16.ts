/*
 * Brings in the son, lets him speak in place of the usual plot, and treats the heads as violent,
 * all while the boss rages. The state is read from the boss each time, so there is nothing to
 * reset. Taps that count as a knock go to knock instead of the normal choice of target.
 */
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import type { Tap } from '../../battle/panel/fightPanel'
import { isRaging } from './againstRage'
import { ChapterPanel, villager } from './chapterPanel'
import { isKnock, knock } from './knock'

const son = 20007

/** The lord of the manor rages for his wounded son. */
export class ChapterPanel16 extends ChapterPanel {
  private get rages(): boolean {
    return this.isIn && isRaging(this.boss)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    if (this.rages) people.push(villager('talk_npc', son))
    return people
  }

  override plotTick(now: number): void {
    if (!this.rages) super.plotTick(now)
    else if (this._plotDelegate?.canPlotTick()) this.sayAs(son, 'main@gyzTalk')
  }

  override isViolent(_head: FightHeadBase): boolean {
    // Neither the head nor the base is asked, so outside the level the answer is false.
    return this.rages
  }

  override selectTarget(...tap: Tap): Promise<void> {
    return isKnock(this, tap) ? knock(this) : super.selectTarget(...tap)
  }
}
