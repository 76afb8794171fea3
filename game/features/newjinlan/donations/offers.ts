import { getConfig } from '../../../../framework/data/tables'
import { PropModel } from '../../../core/items/propModel'
import type { DonationRow } from '../../../shared/guild/donations'
import { parsePrizes } from '../../../shared/prizes'
import type { AwardRow } from '../../../shared/tables'

export const buildListKey = 'guild_member.getBuildList'

/** What the player has given today, and how many of his guild have. */
export interface Donations {
  l: { id: number; num: number }[]
  /** 1: he has given to another guild today. */
  isTrans?: number
  buildNum?: number
}

/** One thing that may be given, as the player finds it now. */
export interface Offer {
  row: DonationRow
  price: AwardRow
  /** Paid with a token, of which he has so many. */
  tokens: number
  /** Given today, or something else was. */
  state: 'open' | 'given' | 'closed'
  isTrans: boolean
}

export function offersIn({ l, isTrans }: Donations): Offer[] {
  const given = l.find(({ num }) => num === 1)?.id
  return Object.values(getConfig('brother_contract_build_json') ?? {}).map((row) => {
    const [token] = parsePrizes(row.cost)
    const tokens = token ? PropModel.getNum(token.propId) : 0
    return {
      row,
      price: token && tokens ? token : { propId: row.propId, num: row.num },
      tokens,
      state: isTrans === 1 || given === undefined ? 'open' : given === row.id ? 'given' : 'closed',
      isTrans: isTrans === 1,
    }
  })
}
