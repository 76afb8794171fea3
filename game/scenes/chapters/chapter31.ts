/*
 * Shows who is poisoned in a fight where the boss's shield and a curtain of swords take turns.
 * Each look derives the state afresh from the boss's buffs and the curtain's end time, puts one
 * matching mark on every player and compares with the last look to tell of changes. Outside, the
 * marks are cleared and the player is told when the boss drops to half his health.
 */
import { tr } from '../../../framework/data/locale'
import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { TimeCountFightHead } from '../../battle/heads/timeCount'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import { FightHeadBuffType } from '../../shared/fight'
import { ChapterPanel, isStanding } from './chapterPanel'

const curtain = 306
/** The boss's shield, and what lies on players meanwhile. */
const shield = 53
const safe = { id: 54, type: FightHeadBuffType.property_up }
const poisoned = { id: 55, type: FightHeadBuffType.property_down }
type Mark = typeof safe | typeof poisoned

/** Poison seeps from the boss when his shield is down; a curtain of swords keeps it off. */
export class ChapterPanel31 extends ChapterPanel {
  private wasPoisoned = false
  private wasHalf = false

  override initView(first = true): void {
    this.wasPoisoned = this.wasHalf = false
    super.initView(first)
  }

  private get hasShield(): boolean {
    return !!this.boss?.buffs?.some(({ id }) => id === shield)
  }

  /** Until when the swords stand before everybody. */
  private get curtainEnd(): number {
    const { timeSpot = 0 } = this.record(curtain) ?? {}
    // A time already past counts as no curtain, so callers can test the result as a flag; it is
    // zero as well outside or once the boss has fallen.
    return this.isIn && isStanding(this.boss) && timeSpot > serverNow() ? timeSpot : 0
  }

  override createFightHead(role: Fighter): FightHeadBase {
    return role.cId === curtain ? new TimeCountFightHead(20_000) : super.createFightHead(role)
  }

  override getNPCShowList(withTask = true): Fighter[] {
    const people = this.sortNpc(super.getNPCShowList(withTask))
    // The curtain may still be in the base's list after its time, so it is filtered out here.
    return this.curtainEnd ? people : people.filter(({ cId }) => cId !== curtain)
  }

  override look(): void {
    this.layOutAt(this.curtainEnd)
    if (this.isIn) this.lookInside()
    else this.lookOutside()
  }

  private lookInside(): void {
    const { hasShield, curtainEnd, wasPoisoned } = this
    const isFought = isStanding(this.boss) && !hasShield
    const isPoisoned = isFought && !curtainEnd
    this.wasPoisoned = isPoisoned
    // With the shield up or the boss fallen there is no mark; with the shield down the curtain
    // decides between the two.
    const mark = isFought ? (curtainEnd ? safe : poisoned) : null
    for (const head of [...this.playerList, this.my]) if (head) show(head, mark)
    if (isPoisoned && !wasPoisoned) screens.tooltip(tr('main@taishanTip2'))
    else if (wasPoisoned && hasShield) screens.tooltip(tr('main@taishanTip3'))
    else if (wasPoisoned && curtainEnd) screens.tellSuccess(tr('main@taishanTip4'))
  }

  private lookOutside(): void {
    for (const head of [...this.playerList, this.my]) if (head) show(head, null)
    const { hp = 0, maxHp = 1 } = this.boss ?? {}
    // Exactly half counts, as 500 of 1000 gives 0.5, but a dead boss does not. Healed above half
    // or fallen, he can set off the tip again later.
    const isHalf = hp > 0 && hp / maxHp <= 0.5
    if (isHalf && !this.wasHalf) screens.tooltip(tr('main@taishanTip'))
    this.wasHalf = isHalf
  }
}

/** Nothing else lies on anybody here. */
function show(head: FightHeadBase, mark: Mark | null): void {
  const buffs = head.getAllBuffs()
  // Heads that already carry just the right mark are left alone, so repeated looks do not take it
  // off and put it on again. With no buffs and no mark both ids are undefined and match.
  if (buffs.length === (mark ? 1 : 0) && buffs[0]?.id === mark?.id) return
  head.removeAllBuffs()
  if (mark) head.customBuff(mark.id, mark.type, -1)
}
