import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FightHeadType } from '../../shared/fight'
import { isStanding, villager } from './chapterPanel'
import { DisguiseChapterPanel } from './disguise'

const outer = 3201
const abbot = 11
const sack = 307
/** What the boss says while he is himself; caught in the sack he has something else to say. */
const own = { idle: 320101, hit: 320103 }

/** A monk with a sack: whoever opens it has his tricks under control for a while. */
export class ChapterPanel32 extends DisguiseChapterPanel {
  /** What the abbot says, and who he is. */
  private said = ''

  override get boss_cId(): number {
    return 326
  }

  override get targetIcon(): number {
    return 310
  }

  private get isOpen(): boolean {
    return this._data.ms.some((role) => role.type === FightHeadType.No_Attack_Monster && isStanding(role))
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    if (this._delegate.cId !== outer || !isStanding(this.boss)) return people
    people.push(villager('talk_npc', abbot, { equipMaster: 4 }))
    if (!this.isOpen) people.push(villager('bag_npc', sack, { equipMaster: 6 }))
    return people
  }

  override meet(head: FightHeadBase): boolean {
    if (head.id !== 'bag_npc') return false
    void this.actOn(head)
    return true
  }

  override look(): void {
    const { isOpen } = this
    const head = this.getFighter('talk_npc')
    const state = head ? `${head.hashCode} ${isOpen}` : ''
    if (state === this.said) return
    this.said = state
    head?.longTalk(isOpen ? 'main@tsNpc11Talk1' : 'main@tsNpc11Talk2')
    if (!isOpen || !this._plotDelegate) return
    // He is heard at once.
    this._plotDelegate.stopAllPlots()
    this._plotDelegate._plotEndTime = 0
  }

  override plotTick(): void {
    const plots = this._plotDelegate
    if (!plots?.canPlotTick()) return
    const group = plots.randomPlot(this._delegate.plots('random'))
    if (!group) return
    const { groupId, type, word } = group
    const isOwn = (groupId === own.idle && type?.normal) || (groupId === own.hit && type?.hit)
    plots.plot(this.isOpen && isOwn ? [{ ...word[0]!, desc: 'main@tsTalk1' }] : word, 10)
  }
}
