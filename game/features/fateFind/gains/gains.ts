import { getConfig } from '../../../../framework/data/tables'
import type { TravelGain } from '../../../shared/growth/rows/travel'

export type { TravelGain }

/** Somebody whom the player did not know before. */
export const isNewcomer = ({ npc, num, toHc }: TravelGain): boolean => !!npc && num === undefined && !toHc

/** As a journey is told: who is new, who came closer, what that became, and things last. */
export function asTold(gains: readonly TravelGain[]): TravelGain[] {
  const closer = gains.filter(({ npc, num, toHc }) => npc && num !== undefined && !toHc)
  return [
    ...gains.filter(isNewcomer),
    ...closer.reverse(),
    ...gains.filter(({ toHc }) => toHc),
    ...gains.filter(({ npc }) => !npc),
  ]
}

/** As they lie in the box: people before things, rare ones first, of these the new ones, then by their numbers. */
export function asShown(gains: readonly TravelGain[]): TravelGain[] {
  const rank = (gain: TravelGain) => {
    const row = gain.npc ? getConfig('npc_json', gain.npc) : null
    return row ? [1, row.quality ?? 0, Number(isNewcomer(gain)), -row.id] : [0, 0, 0, 0]
  }
  return gains
    .map((gain) => ({ gain, rank: rank(gain) }))
    .sort((a, b) => b.rank.map((value, i) => value - a.rank[i]!).find(Boolean) ?? 0)
    .map(({ gain }) => gain)
}
