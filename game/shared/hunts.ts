/** Hunts for treasures, and the boxes of equipment in the sects' pavilions: their rows, and what a draw costs. */
import type { DrawPrice } from './draws'
import { parsePrizes } from './prizes'
import { PropId } from './propIds'

/** A group of a hunt's prizes, as the preview shows it: 1 treasures, 2 chips, 3 materials. */
export interface HuntGroup {
  type: 1 | 2 | 3
  /** In hundredths of a percent. */
  showPro: number
  showItem: { item: number; num: number }[]
}

export interface HuntRow {
  id: number
  gcCost: number
  tenCost: number
  show: HuntGroup[]
}

/** The usual hunt and the senior one. */
export type HuntKind = 0 | 1

export const huntTickets = [PropId.treasure, PropId.treasure2] as const

/** A stamp of 0 says that none will be free. */
export function huntPrice(kind: HuntKind, { gcCost, tenCost }: HuntRow, free = 0): DrawPrice {
  return { ticket: huntTickets[kind], gcCost, tenCost, freeAt: free || undefined }
}

/** What players of a band of levels draw from the sects' pavilions. */
export interface PavilionRow {
  id: number
  lv: number
  /** Least and greatest level of the pieces. */
  showLv: string
  /** For one: in tickets, and in ingots. */
  costProp: string
  cost: string
  /** In the display case. */
  showItem: string
  show: { showItem: { item: number }[]; showPro: number }[]
}

/** Every tenth draw brings one of the first groups. */
export const PAVILION_GUARANTEE = 10
export const GUARANTEED_GROUPS = 2

/** The row of a player's level; above the last band its goods stay the same. */
export function pavilionRow<R extends { lv: number }>(rows: readonly R[], lv: number): R | undefined {
  return rows.findLast((row) => row.lv <= Math.max(1, lv))
}

export function pavilionPrice({ costProp, cost }: PavilionRow, free?: number): DrawPrice {
  const [ticket, ingots] = [parsePrizes(costProp)[0]!, parsePrizes(cost)[0]!]
  return { ticket: ticket.propId, gcCost: ingots.num, tenCost: 10 * ingots.num, freeAt: free }
}
