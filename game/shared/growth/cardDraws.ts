import type { DrawPrice } from '../draws'
import { PropId } from '../propIds'
import type { CardDrawRow } from './rows/cardDraw'

/** What comes with every so many draws of the best tier. */
export const CARD_GIFT = PropId.randomTalent

/** How far a player is with the draws of a tier. */
export interface CardDraws {
  /** Free ones left, and the second from which on the next may be taken. */
  freeTimes: number
  freeCd: number
  /** The same for ten at once; -1: never. */
  tenFreeCd: number
  /** Draws until the next gift. */
  tlNum: number
}

/** Each tier has a ticket of its own. */
export const cardTicket = (tier: number): number => 166 + tier

type Free = Pick<CardDraws, 'freeTimes' | 'freeCd' | 'tenFreeCd'>

export function cardPrice(
  { id, gcCost, tenCost }: Pick<CardDrawRow, 'id' | 'gcCost' | 'tenCost'>,
  { freeTimes, freeCd, tenFreeCd }: Free,
): DrawPrice {
  return {
    ticket: cardTicket(id),
    gcCost,
    tenCost,
    freeAt: freeTimes > 0 ? freeCd : undefined,
    tenFreeAt: tenFreeCd > -1 ? tenFreeCd : undefined,
  }
}
