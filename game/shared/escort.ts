import { BATH_SALT } from './growth/rows/yaoyu'
import { PropId } from './propIds'
import type { AwardRow } from './tables'
import { bossesOf, chapters } from './world/chapters'
import { monsters } from './world/monsters'
import { firstQuestOf } from './world/quests'

/** A cart that may be sent to a map. */
export interface EscortOrder {
  id: number
  /** The chapter it goes to. */
  mapid: number
  /** What it carries, as a number of its pictures. */
  type: number
  quality: number
  name: string
  /** The cart's own picture on the road. */
  icon: number
  /** Respect that it takes, unless there is a ticket. */
  cost: number
  /** Seconds on the road. */
  time: number
  awards: AwardRow[]
  /** Diamonds for its arrival at once. */
  gcCost: number
}

/** What the client knows of its own cart. */
export interface EscortRecord {
  /** 1: on the road. */
  status: 0 | 1
  /** The order it goes by. */
  carId: number
  /** When it arrives, in server seconds. */
  escortTime: number
  /** 1: it has arrived, and its rewards wait. */
  award: 0 | 1
  /** Carts that the player has robbed today. */
  snatchCount: number
}

export const EscortNews = { arrived: 1, robbed: 2, wasRobbed: 3 } as const

/** An entry of the office's books. */
export interface EscortEntry {
  type: (typeof EscortNews)[keyof typeof EscortNews]
  carId: number
  /** The other one's name, and how he looks. */
  aname: string
  num: number
  award: AwardRow[]
  [look: string]: unknown
}

/** So many carts may be robbed by one player in a day. */
export const ROBBERIES = 3
/** So often a cart can be robbed on its way; then it is safe. */
export const LOSSES = 5
/** What a robber takes, and its owner goes without. */
export const LOSS = 0.1

const loads = ['药材', '绸缎', '兵器', '珠宝'] as const
/** Of the cart with each of them. */
const cart = 30_100
const colours = [2, 3, 4, 6, 8]
const [shortest, longest] = [20, 60]
const [cheapest, dearest] = [40, 120]

const ways = chapters.filter(({ g }) => g % 2)
const between = (from: number, to: number, at: number) =>
  Math.round(from + ((to - from) * at) / (ways.length - 1))

export const escortOrders: Record<number, EscortOrder> = Object.fromEntries(
  ways.map(({ g, levels: [outer] }, at): [number, EscortOrder] => {
    const load = at % loads.length
    const minutes = between(shortest, longest, at)
    const awards = [
      { propId: PropId.exp, num: monsters[bossesOf(outer!)[0]!]!.exp },
      { propId: PropId.sc, num: 2000 * (at + 1) * (at + 1) },
      { propId: BATH_SALT, num: between(4, 20, at) },
    ]
    const order = {
      id: at + 1,
      mapid: g,
      type: load + 1,
      quality: colours[Math.floor((at * colours.length) / ways.length)]!,
      name: `${loads[load]}镖`,
      icon: cart + load + 1,
      cost: between(cheapest, dearest, at),
      time: 60 * minutes,
      awards,
      gcCost: minutes,
    }
    return [order.id, order]
  }),
)

/** The quest that leads to the map where it goes. */
export const questOfOrder = ({ mapid }: EscortOrder): number => firstQuestOf(mapid)

/** Where it can be met: before the door of its map. */
export const levelOfOrder = ({ mapid }: EscortOrder): number =>
  chapters.find(({ g }) => g === mapid)!.levels[0]!.id
