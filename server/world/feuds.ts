import { isRedName } from '../../game/shared/killTitles'
import type { AwardRow } from '../../game/shared/tables'
import type { Player } from './player'

/** Somebody who killed the player and may be paid back for it. */
export interface Feud {
  uId: number
  /** Server seconds at which it is forgotten. */
  until: number
  /** Where it happened last, how often, and what the player lost by it. */
  place?: string
  times?: number
  lost?: AwardRow[]
}

const HOUR = 3600

export interface Killing {
  /** Scene in which it happened, as clients name it. */
  place: string
  now: number
  lost?: AwardRow[]
  /** 1: it was revenge, 2: the killer carried out an arrest. */
  btype?: 1 | 2
}

/** One player killed another: it is remembered, and raises the killer's name for killing unless it was deserved. */
export function killed(victim: Player, killer: Player, { place, now, lost = [], btype }: Killing): void {
  if (!isRedName(victim.i.kill) && !btype) killer.i.kill++
  const former = victim.enemies.find(({ uId, until }) => uId === killer.i.uId && until > now)
  const feud: Feud = { uId: killer.i.uId, until: now + HOUR, place, times: (former?.times ?? 0) + 1, lost }
  victim.enemies = [...victim.enemies.filter(({ uId }) => uId !== feud.uId), feud]
}
