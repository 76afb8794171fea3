import type { FightBuff } from '../../../shared/fight'
import type { Fighter } from '../../fighter'

/** For how long a head shows who is searched for. */
const SEARCHED = 10

/** Buffs without an end stay. Times are server milliseconds, ends server seconds. */
export function isLive({ duration = 0 }: FightBuff, now: number): boolean {
  return duration <= 0 || duration * 1000 > now
}

export const searchEnd = ({ huntTime }: Fighter): number => (huntTime ? huntTime + SEARCHED : 0)

/** When something of what a head shows is over next, in server milliseconds. */
export function nextEnd(fighter: Fighter, buffs: readonly FightBuff[], now: number): number | null {
  const { bountyTs, hideTs, skill = {}, dieDelay = 0 } = fighter
  const seconds = [
    bountyTs,
    hideTs,
    searchEnd(fighter),
    ...Object.values(skill).map((state) => state?.ts),
    ...buffs.map(({ duration }) => duration),
  ]
  let next = dieDelay > now ? dieDelay : Infinity
  for (const each of seconds) {
    const end = (each ?? 0) * 1000
    if (end > now && end < next) next = end
  }
  return next === Infinity ? null : next
}
