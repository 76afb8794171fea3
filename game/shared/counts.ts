import { returnPrices } from './fightPrices'
import { PropId } from './propIds'

/** What the next purchase costs in diamonds, and how much it brings. */
export interface CountRow {
  cost: number
  value?: number
}

declare module '../../framework/data/tables' {
  interface ConfigTables {
    count: CountRow[]
  }
}

const steps = (value: number, ...costs: number[]): CountRow[] => costs.map((cost) => ({ cost, value }))

/** From here on nobody gets more stamina than grows back by itself. */
export const FULL_STAMINA = 500

/** Restocking the market. */
export const RESTOCK = 112
/** One more life in the same stay. */
const RETURN = 119

/** What grows dearer with every purchase of a day, by what is bought. */
export const counts: Record<number, CountRow[]> = {
  [PropId.tili]: steps(50, 20, 30, 50, 80, 100),
  [RESTOCK]: steps(1, 20, 40, 60, 100),
  [RETURN]: returnPrices,
  [PropId.tombNum]: steps(1, 50, 100, 150),
  [PropId.vBuff]: steps(1, 10, 20, 30, 50, 80),
}

/** After the last step the price stays as it is. */
export const countStep = (
  rows: readonly CountRow[] | null | undefined,
  bought: number,
): CountRow | undefined => rows?.[Math.min(bought, rows.length - 1)]
