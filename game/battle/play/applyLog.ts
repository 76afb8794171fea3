import { put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import type { FighterId, FightGain } from '../../shared/fight'
import type { PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'

/** What a blow leaves its target with. */
type Rest = Pick<PlayedLog, 'hp' | 'extHp' | 'dieDelay'>

/** A head that is so far ahead was somebody else's, or stood in another scene. */
const stale = 2000

/**
 * Blows may land in another order than they were dealt in: an older one changes nothing. Of one stamp, only the second hit
 * of a double blow comes after the first (`again`). Where a page has stood still for seconds, the last blow but one may come after
 * the last one: nobody stands up by it.
 */
export function applyHp(head: FightHeadBase, rest: Rest, stamp: number, again = false): boolean {
  if (head.pushTime > stamp + stale && head.hp > 0) head.pushTime = 0
  if (head.pushTime > stamp || (head.pushTime === stamp && !again)) return false
  head.pushTime = stamp
  // Before the health, which draws the head.
  head.dieDelay = rest.dieDelay
  head.extHp = rest.extHp ?? 0
  if (rest.hp !== undefined) head.hp = rest.hp
  return true
}

/** What the attacker has after his own blow. It does not wake somebody whom a newer blow has felled. */
export function applyGains(head: FightHeadBase | null, { rhp, ahp }: PlayedLog, stamp: number): void {
  const gain: FightGain | undefined = ahp ?? rhp
  if (!head || !gain || head.a_pushTime > stamp || (head.hp <= 0 && head.pushTime > stamp)) return
  head.a_pushTime = stamp
  head.hp = gain.hp
}

/** The scene plays the fall. */
export function tellDeath(head: FightHeadBase, log: PlayedLog, attacker: FighterId): void {
  put(FightEvents.fighter_die, head, log, attacker)
}

/** Whoever has no head would come back into the scene as one with an empty bar. */
export function tellUnseenDeath(id: FighterId | undefined, sceneId?: string): void {
  if (id !== undefined) put(FightEvents.die_no_notice, id, sceneId)
}
