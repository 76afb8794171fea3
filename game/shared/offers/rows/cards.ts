import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'

/** Cards that pay every day for as long as they last. */
export interface CardRow {
  /** The good that is bought. */
  id: number
  /** Where the player's record keeps it. */
  key: 'tq1' | 'tq2'
  days: number
  dailyAwards: AwardRow[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    privilege_card: CardRow
  }
}

export const privilegeCard: Record<number, CardRow> = {
  2001: { id: 2001, key: 'tq1', days: 30, dailyAwards: parsePrizes('102~100') },
  2002: { id: 2002, key: 'tq2', days: 365, dailyAwards: parsePrizes('102~100') },
}
