/** How all draws are paid and rolled: buttons, questions and the server go by the same lines. */

import { type Random, weighted } from './chance'
import { PropId } from './propIds'
import type { AwardRow } from './tables'

export type DrawSize = 1 | 10

export interface DrawPrice {
  /** The item that pays for one; ten of them pay for ten. */
  ticket: number
  /** Diamonds for one and for ten. */
  gcCost: number
  tenCost: number
  /** The seconds from which one is free, and ten are. Without them that never happens. */
  freeAt?: number
  tenFreeAt?: number
}

/** What a draw takes: who lacks tickets for all of it pays all of it in diamonds, be there enough of them or not. */
export function paymentOf(
  draw: DrawPrice,
  times: DrawSize,
  has: (item: number) => number,
  now: number,
): 'free' | AwardRow {
  const { ticket, gcCost, tenCost, freeAt, tenFreeAt } = draw
  const free = times === 1 ? freeAt : tenFreeAt
  if (free !== undefined && free <= now) return 'free'
  if (has(ticket) >= times) return { propId: ticket, num: times }
  return { propId: PropId.gc, num: times === 1 ? gcCost : tenCost }
}

/** Countdowns end a little apart on both sides: who taps at the end of his is not made to pay. */
export const FREE_EARLY = 3

/** One of a draw's groups by the chances that its preview shows. */
export const rollGroup = <G extends { showPro: number }>(groups: readonly G[], random: Random): G =>
  groups[
    weighted(
      groups.map(({ showPro }) => showPro),
      random,
    )
  ]!
