import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'

/** A pack whose price comes back. */
export interface FreeBuyPack {
  id: number
  name: string
  /** In ingots. */
  price: number
  /** Days until then. */
  rebateDay: number
  /** The pack that has to be bought first. */
  pre?: number
  awards: AwardRow[]
}

const detail: FreeBuyPack[] = [
  { id: 1, name: '侠客礼包', price: 100, rebateDay: 3, awards: parsePrizes('175~500') },
  { id: 2, name: '宗师礼包', price: 500, rebateDay: 7, pre: 1, awards: parsePrizes('172~500') },
]

export const freeBuy = { freeBuy: { id: 'freeBuy', list: [{ round: 1, detail }] } }
