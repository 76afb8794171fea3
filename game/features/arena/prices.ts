import { paramNumber, paramText } from '../../core/util/param'
import { parsePrizes } from '../../shared/prizes'
import type { AwardRow } from '../../shared/tables'

/** What a duel costs when no free one is left. */
export const ticketPrice = (): AwardRow => parsePrizes(paramText('pvpCost'))[0] ?? { propId: 0, num: 1 }
export const mostFreeDuels = (): number => paramNumber('pvpFreeNum')
/** What it costs to choose whom to fight. */
export const orderPrice = (): AwardRow => parsePrizes(paramText('pvpChallenge'))[0] ?? { propId: 0, num: 1 }
