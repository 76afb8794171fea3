import { tr } from '../../../framework/data/locale'
import type { Fighter, PlayedLog } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { TimeCountFightHead } from '../../battle/heads/timeCount'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { FightHeadBuffId, FightHeadBuffType, FightHeadType } from '../../shared/fight'
import { isSweep, playHighStunt } from './bossStunt'
import { ChapterPanel, isStanding } from './chapterPanel'

/** Inside, something that is taken up weakens the boss for a while. Somebody in its place counts the time down. */
class TimedWeaknessPanel extends ChapterPanel {
  /** Whether he was weak at the last look; nothing before the first. */
  private wasWeak: boolean | null = null

  /** Who shows how long it lasts. */
  get timer(): number {
    return 0
  }

  override initView(first = true): void {
    this.wasWeak = null
    super.initView(first)
  }

  /** Until when the boss is weak, 0 while he is not. */
  get weakEnd(): number {
    const end = this.isIn && isStanding(this.boss) ? this.endOf(this.boss!) : 0
    return end > serverNow() ? end : 0
  }

  endOf(boss: Fighter): number {
    return boss.timeSpot ?? 0
  }

  override createFightHead(role: Fighter): FightHeadBase {
    return role.cId === this.timer ? new TimeCountFightHead(30_000) : super.createFightHead(role)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = super.getNPCShowList(withTask)
    const { weakEnd: timeSpot, timer } = this
    const counting = people.find(({ cId }) => cId === timer)
    if (counting) counting.timeSpot = timeSpot
    return this.sortNpc(timeSpot ? people : people.filter((role) => role !== counting))
  }

  override look(): void {
    if (!this.isIn) return
    const { weakEnd, boss, wasWeak } = this
    const thing = this.headOf(FightHeadType.PickMonster)
    if (thing) thing.visible = isStanding(boss) && !weakEnd
    this.layOutAt(weakEnd)
    if (!isStanding(boss)) this.wasWeak = null
    else if (wasWeak !== !!weakEnd) {
      this.wasWeak = !!weakEnd
      this.tell(weakEnd)
    }
  }

  /** It has begun, or it is over. */
  tell(_end: number): void {}

  mark(end: number): void {
    const { propertyDown_ZQJ: id } = FightHeadBuffId
    this.headOf(FightHeadType.Boss)?.customBuff(id, FightHeadBuffType.property_down, end || null)
  }
}

/** A jar of wine, and a friend of the drunkard's who tells how he is. */
export class ChapterPanel8 extends TimedWeaknessPanel {
  override get timer(): number {
    return 20010
  }

  override tell(end: number): void {
    this.mark(end)
    this.head(15)?.longTalk(end ? 'main@qulingerTalk2' : 'main@qulingerTalk')
    if (end) screens.tellSuccess(tr('main@zqjxutuoTip'))
  }

  override look(): void {
    super.look()
    const friend = this.isIn ? this.head(15) : undefined
    if (friend) friend.visible = isStanding(this.boss)
  }
}

/** A bell that clears the mind. */
export class ChapterPanel25 extends TimedWeaknessPanel {
  override get timer(): number {
    return 20011
  }

  override endOf(boss: Fighter): number {
    return boss.buffs?.[0]?.duration ?? 0
  }

  override tell(end: number): void {
    if (end) screens.tellSuccess(tr('main@qcgtip1'))
  }
}

/** A pearl that holds the dragon. */
export class ChapterPanel42 extends TimedWeaknessPanel {
  override get timer(): number {
    return 20015
  }

  override tell(end: number): void {
    this.mark(end)
  }

  override actAttackItem(log: PlayedLog, delay: number): void {
    if (isSweep(this, log)) playHighStunt(this, log, delay, 'ShenLongJiaAOE')
    else super.actAttackItem(log, delay)
  }
}
