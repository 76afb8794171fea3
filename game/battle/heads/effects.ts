/*
 * Shows on a head what runs for a limited time: the return, running skills, and buffs with their
 * attributes. Each function reads the record or the live buffs anew, and waitForNextEnd sets a
 * timer that refreshes the head when the nearest of these ends.
 */
import { PropertySet } from '../../core/attributes/propertySet'
import { fightClock } from '../../core/fight/fightClock'
import { setDisposableTimeout } from '../../core/util/disposables'
import { FightHeadBuffType as Buff, type SkillState } from '../../shared/fight'
import { setListData } from '../../ui/widgets/listData'
import type { Fighter } from '../fighter'
import { liveBuffs, typeOf } from './buffs'
import type { FightHeadBase } from './fightHeadBase'
import { nextEnd } from './rules/ends'

export function showTimes(head: FightHeadBase): void {
  head.checkDeadEffect()
  head.onUpDateFadeTime()
  head.onUpDateNextAoeTime()
}

/** Rage while a skill runs; else what the buffs do to a fighter's looks. */
export function showEffects(
  head: FightHeadBase,
  { skill = {} }: Fighter,
  skills: readonly (SkillState | undefined)[] = Object.values(skill),
): void {
  const now = fightClock()
  // Skill ends are in seconds, and a missing one counts as over. Returning here leaves the dodge
  // ghosts as they are while a skill runs.
  if (skills.some((state) => (state?.ts ?? 0) * 1000 > now)) {
    head.violentMv()
    return
  }
  const types = liveBuffs(head).map(typeOf)
  head.dodge(types.includes(Buff.dodge))
  if (types.includes(Buff.rage)) head.violentMv()
  else head.removeViolent()
}

/** What buffs do to the fighter's attributes. */
export function showBuffs(head: FightHeadBase): void {
  const { list_buff: list } = head
  if (!list) return
  list.visible = head.getAllBuffs().length > 0
  if (!list.visible) return
  const sum = head.getBuffPropertys()
  const rows = sum.getPropertysWPer()
  // Only after the rows are taken from it, since the sum goes back for reuse.
  PropertySet.recyle(sum)
  // Compared as text, so a redraw with equal rows does not fill the list again.
  if (head.life.isNews('buffs', JSON.stringify(rows))) setListData(list, rows)
}

/** One timer, for whatever ends first. */
export function waitForNextEnd(head: FightHeadBase, role: Fighter): void {
  const now = fightClock()
  // With the clock at 10000 and the nearest end at 12500, the timer runs for 2500 ms.
  const end = nextEnd(role, head.getAllBuffs(), now)
  if (end === null) head.life.held.end('end')
  else
    head.life.held.set(
      'end',
      setDisposableTimeout(() => head.refresh(), end - now),
    )
}
