/*
 * Adds a villager with a timed bar to the outer scene while the boss stands, and feeds that bar
 * from the timer in the panel's data. When the boss comes back to life the timer is cleared and
 * the scene is ticked again.
 */
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { TimeCountFightHead } from '../../battle/heads/timeCount'
import { type FightChangePush, FightHeadType } from '../../shared/fight'
import { ChapterPanel, isStanding, villager } from './chapterPanel'

const weaver = 'thd_npc'

/** An old servant weaves a spell against the boss; his bar shows how far he is. */
export class ChapterPanel24 extends ChapterPanel {
  override createFightHead(role: Fighter): FightHeadBase {
    return role.id === weaver ? new TimeCountFightHead(20_000) : super.createFightHead(role)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    const { timer: timeSpot = 0 } = this._data
    const { Monster_Npc: type } = FightHeadType
    if (!this.isIn && isStanding(this.boss))
      people.push(villager(weaver, 246, { type, hp: 100, maxHp: 100, timeSpot }))
    return people
  }

  /** With the boss the spell begins anew. */
  override onMonsterPropertyChange(change: FightChangePush): boolean {
    // Has to be read before the base handles the change, since only a step from fallen to standing
    // restarts the spell. A boss not yet known does not count as dead.
    const wasDead = !!this.boss && !isStanding(this.boss)
    const isShown = super.onMonsterPropertyChange(change)
    if (this.isMine(change) && !this.isIn && wasDead && isStanding(this.boss)) {
      this._data.timer = 0
      this.onTick()
    }
    return isShown
  }
}
