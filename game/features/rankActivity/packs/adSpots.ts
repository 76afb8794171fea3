/*
 * Finds the four advert spots of a competition by its id, from a table that is spread out once on
 * loading.
 */
import type { AdSpots } from '../../../ui/shop/adverts'

/**
 * The first of four numbers in a row: expRiseRank gets 12016 to 12019, so starts must lie at least
 * four apart.
 */
const lines: [first: number, competitions: string][] = [
  [12016, 'expRank expRiseRank expRiseCrossRank'],
  [12020, 'bcRank bcCrossRank'],
  [12024, 'killGasRank killGasCrossRank'],
  [12028, 'stoneRank stoneCrossRank'],
  [12032, 'guildBcRank'],
  [12036, 'guildKillGasRank'],
  [12040, 'guildStoneRank'],
  [12064, 'foodFpRiseRank foodFpRiseCrossRank'],
  [12068, 'affinityRiseRank affinityRiseCrossRank'],
  [12072, 'arenaRiseRank'],
]

/** What publishers count the adverts of a competition by; nothing where they don't. */
const RushTopAdStatIds = new Map(
  lines.flatMap(([first, ids]) =>
    ids.split(' ').map((id): [string, AdSpots] => [id, [first, first + 1, first + 2, first + 3]]),
  ),
)

export const adSpotsOf = (id: string): AdSpots | undefined => RushTopAdStatIds.get(id)
