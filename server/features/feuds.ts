import { ChaseKind } from '../../game/shared/fight'
import { pill } from '../../game/shared/growth/rows/pill'
import { isRedName } from '../../game/shared/killTitles'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import { isResident } from '../world/areas'
import { count, counts } from '../world/counters'
import { owned, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'

/** Somebody who killed the player and may be paid back for it. */
export interface Feud {
  uId: number
  /** Server seconds at which it is forgotten. */
  until: number
  /** How often the player may still go after him. */
  attempts: number
}

/** A death by another player, as lists show it. */
interface Death {
  time: number
  kill_name: string
  kill_uId: number
  /** How often it was this one. */
  kill: number
  lose: AwardRow[]
}

declare module '../world/player' {
  interface Player {
    /** The latest come last. */
    deaths: Death[]
  }
}
playerHas(() => ({ deaths: [] }))
counts('slain', 'arrest')

const DEATHS = 50
/** For an arrest: more than a token costs. */
const REWARD = 60
/** An arrested one is left so much less of his name, so that he is not hunted for ever. */
const ATONED = 1 / 5
const LEAST_ATONED = 10

/** One player killed another, who remembers it. Answers what the killer wins by it. */
export function killed(
  victim: Player,
  killer: Player,
  { now, kind }: { now: number; kind?: ChaseKind },
): AwardRow[] {
  const { i } = killer
  // Whoever deserved it does not spoil his killer's name.
  if (!isRedName(victim.i.kill) && !kind) i.kill++
  count(killer, 'slain')
  const lose = kind === ChaseKind.revenge ? pillOf(victim) : []
  if (kind === ChaseKind.revenge) killer.enemies = killer.enemies.filter(({ uId }) => uId !== victim.i.uId)
  if (!isResident(victim)) {
    const kill = 1 + (victim.deaths.findLast(({ kill_uId }) => kill_uId === i.uId)?.kill ?? 0)
    const death = { time: now, kill_name: i.uNa, kill_uId: i.uId, kill, lose }
    victim.deaths = [...victim.deaths, death].slice(-DEATHS)
  }
  remember(victim, i.uId, now)
  return kind === ChaseKind.arrest ? arrest(victim, killer) : lose.map((row) => ({ ...row }))
}

/** For an hour the player may pay this one back. */
export function remember(player: Player, enemy: number, now: number): void {
  const others = player.enemies.filter(({ uId, until }) => uId !== enemy && until > now)
  player.enemies = [...others, { uId: enemy, until: now + HOUR, attempts: 1 }]
}

export const feudWith = (player: Player, enemy: number, now: number): Feud | undefined =>
  player.enemies.find(({ uId, until }) => uId === enemy && until > now)

/** One that he carries. Residents have no bag, and always something in their sleeves. */
function pillOf(victim: Player): AwardRow[] {
  const pills = Object.keys(pill).map(Number)
  const propId = isResident(victim) ? pills[0] : pills.find((id) => owned(victim, id))
  if (!propId) return []
  if (!isResident(victim)) take(victim, propId, 1)
  return [{ propId, num: 1 }]
}

function arrest({ i }: Player, hunter: Player): AwardRow[] {
  count(hunter, 'arrest')
  i.kill = Math.max(0, i.kill - Math.max(LEAST_ATONED, Math.floor(i.kill * ATONED)))
  return [{ propId: PropId.jibuScore, num: REWARD }]
}
