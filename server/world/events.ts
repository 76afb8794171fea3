import { type EventChest, eventDesigns } from '../../game/shared/growth/rows/eventRanks'
import type { compete } from './competitions'

/** What events have in common: rewards of players and servers, packs, and chests for spent stamina. */
export function eventRules(id: keyof typeof eventDesigns, chests: Record<number, EventChest>) {
  const { detail, svRank = detail, gift } = eventDesigns[id]
  return {
    rewards: (_, claim) => (claim === 'ps' ? [] : claim === 'sv' ? svRank : detail),
    packs: () => gift.map(({ id }) => id),
    chests: Object.values(chests),
  } satisfies Partial<Parameters<typeof compete>[1]>
}
