import { getConfig } from '../../../framework/data/tables'
import { parsePrizes } from '../../core/items/rewards'
import type { AwardRow } from '../../shared/tables'

const param = (name: string): string => getConfig('param_json', `${name}.value`, '')

/** What a duel costs when no free one is left. */
export const ticketPrice = (): AwardRow => parsePrizes(param('pvpCost'))[0] ?? { propId: 0, num: 1 }
export const mostFreeDuels = (): number => Number.parseInt(param('pvpFreeNum'), 10) || 0
/** What it costs to choose whom to fight. */
export const orderPrice = (): AwardRow => parsePrizes(param('pvpChallenge'))[0] ?? { propId: 0, num: 1 }
