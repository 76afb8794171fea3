import { FunKey } from '../../funKey'
import { DAY } from '../../time'
import { byId, count } from './table'

/** A tier of the sect's library, in which martial-arts cards are drawn. */
export interface CardDrawRow {
  id: number
  /** The function that opens it. */
  openId: FunKey
  /** Diamonds for one and for ten. */
  gcCost: number
  tenCost: number
  /** Free ones a day or a week, and the seconds between two of them. */
  freeTimes: number
  freeCd: number
  freePer: 'day' | 'week'
  /** Seconds from one free draw of ten to the next. */
  tenfreeCd?: number
  /** The qualities of its cards, from the lowest to the highest. */
  card: { quality: number }[]
  /** Coins for martial arts that come with each card. */
  coins: number
  /** So many draws lead to its gift. */
  giftEvery?: number
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    card_draw: CardDrawRow
  }
}

const qualities = (from: number, to: number) => count(from, to).map((quality) => ({ quality }))

export const cardDraw = byId<CardDrawRow>([
  {
    id: 1,
    openId: FunKey.chouka1,
    gcCost: 10,
    tenCost: 90,
    freeTimes: 5,
    freeCd: 600,
    freePer: 'day',
    tenfreeCd: 3 * DAY,
    card: qualities(1, 3),
    coins: 6,
  },
  {
    id: 2,
    openId: FunKey.chouka2,
    gcCost: 30,
    tenCost: 270,
    freeTimes: 1,
    freeCd: 0,
    freePer: 'day',
    card: qualities(2, 6),
    coins: 25,
  },
  {
    id: 3,
    openId: FunKey.chouka3,
    gcCost: 100,
    tenCost: 900,
    freeTimes: 1,
    freeCd: 0,
    freePer: 'week',
    card: qualities(4, 10),
    coins: 70,
    giftEvery: 10,
  },
])
