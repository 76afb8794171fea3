import type { FighterId, FightSnapshot } from '../../shared/fight'

const usual = 1000
const first = 500

/** Milliseconds before a round: as it was recorded, or one after the other. */
export function waitBefore(round: number, times?: readonly number[]): number {
  if (!times) return usual
  const former = times[round - 1]
  return (former === undefined ? first : times[round]! - former) || usual
}

/** Who was called to somebody's side. */
export interface Called {
  fighter: FighterId
  npc: number
}

/** By round. The record names rounds as ranges with both their ends. */
export function calledByRound(callNpcs: FightSnapshot['callNpcs']): Map<number, Called[]> {
  const rounds = new Map<number, Called[]>()
  for (const [fighter, called] of Object.entries(callNpcs ?? {}))
    for (const [npc, ranges] of Object.entries(called as Record<string, [number, number][]>))
      for (const [from, to] of ranges)
        for (let round = from; round <= to; round++) {
          const list = rounds.get(round) ?? []
          rounds.set(round, [...list, { fighter, npc: Number(npc) }])
        }
  return rounds
}
