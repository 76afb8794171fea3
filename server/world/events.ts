import { type EventChest, type EventDesign, eventDesigns } from '../../game/shared/growth/rows/eventRanks'
import type { compete } from '../features/competitions'

/**
 * What events have in common: their rewards, their packs, and chests for spent stamina. Where servers meet these are ranked
 * beside their players; elsewhere guilds are, and players stand beside them.
 */
export function eventRules(id: keyof typeof eventDesigns, chests: Record<number, EventChest> = {}) {
  const { detail, svRank, personalRank = [], gift }: EventDesign = eventDesigns[id]
  const rewards = { own: detail, sv: svRank ?? [], ps: svRank ? [] : personalRank }
  return {
    rewards: (_, claim) => rewards[claim],
    packs: () => gift.map(({ id }) => id),
    chests: Object.values(chests),
  } satisfies Partial<Parameters<typeof compete>[1]>
}
