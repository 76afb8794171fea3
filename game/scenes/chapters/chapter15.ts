/*
 * Changes the scene according to isBuff of the boss and to the rivals who still stand. memory is
 * that isBuff, or 0 when she has fallen or the player is outside; it chooses the extra villager,
 * the buffs set by look and the words in plotTick. Nothing is stored but the mark of what look has
 * already shown.
 */
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightHeadBuffType, FightHeadType } from '../../shared/fight'
import { ChapterPanel, isStanding, villager } from './chapterPanel'

const maid = 160
/** Whose handkerchief the boss remembers, by her buff. */
const memories: Record<number, { npc: number; words: string }> = {
  7: { npc: 201, words: 'main@ljzTalk2' },
  8: { npc: 200, words: 'main@ljzTalk3' },
}
/**
 * Stands in for a value of isBuff that the table does not have.
 */
const other = memories[8]!

/** Jealousy makes her rage; a handkerchief brings memories that make her weak. */
export class ChapterPanel15 extends ChapterPanel {
  /** On whom which memory shows. */
  private marked = ''

  private get memory(): number {
    const { boss } = this
    return (this.isIn && isStanding(boss) && boss?.isBuff) || 0
  }

  private get isJealous(): boolean {
    const isRival = (role: Fighter) => role.type === FightHeadType.SpecialMonster && isStanding(role)
    // A memory counts as well, so the state lasts while she remembers, even with no rival left.
    return this.isIn && (!!this.memory || this._data.ms.some(isRival))
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    const { memory } = this
    if (memory) people.push(villager('buff_npc', (memories[memory] ?? other).npc))
    else if (this.isJealous) people.push(villager('talk_npc', maid))
    return people
  }

  override look(): void {
    const head = this.headOf(FightHeadType.Boss)
    const { memory } = this
    const state = head ? `${head.id} ${memory}` : ''
    // The key holds the id of the head too, so a new head gets its buffs even if the memory is
    // unchanged.
    if (!head || state === this.marked) return
    this.marked = state
    // With memory 7, buff 7 gets -1 and buff 8 gets null; with 0 both get null.
    for (const id of Object.keys(memories).map(Number))
      head.customBuff(id, FightHeadBuffType.property_down, id === memory ? -1 : null)
  }

  override plotTick(now: number): void {
    const { memory, boss } = this
    if (!this.isJealous || !boss) {
      super.plotTick(now)
      return
    }
    // The usual plot stays silent in this state, even when it is too early for the special words.
    if (!this._plotDelegate?.canPlotTick()) return
    if (memory) this.say(boss.cId!, (memories[memory] ?? other).words)
    else
      this._plotDelegate.plot([
        { pid: 0, role: 3, cId: boss.cId, desc: 'main@ljzTalk1', dir: 2 },
        { pid: 1, role: 2, cId: maid, desc: 'main@ljzTalk', dir: 1 },
      ])
  }

  override isViolent(head: FightHeadBase): boolean {
    return super.isViolent(head) || this.isJealous
  }
}
