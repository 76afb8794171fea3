import type { AwardRow } from './tables'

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
