import type { FightRole } from './fight'
import type { AwardRow } from './tables'
import { HOUR } from './time'

/** What a cooked dish is kept for. Only free ones can be eaten. */
export enum BanquetInviteState {
  DEFAULT = 0,
  PREPARING = 1,
  PERSON = 2,
  REJECT = 3,
  TIMEOUT = 4,
}

/** For one guest, or for whoever comes first. */
export enum BanquetType {
  DEFAULT = 0,
  PERSON = 1,
  GLOBAL = 2,
}

/** How the guest of a banquet is known to its host. */
export enum GuestKind {
  friend = 1,
  mate = 2,
}

/** A dish over the fire. What it becomes shows when it is done. */
export interface CookingDish {
  id: number
  /** Its pit, from 0 on. */
  pos: number
  /** The partner who cooks. */
  nId: number
  /** Seconds in all. */
  time: number
  finishTime: number
  /** Its kind, the health it gives, and how close the cook was. */
  fId?: number
  hp?: number
  favour?: number
}

/** What a dish gives for the seconds that it has cooked, and for each point of intimacy with the cook. */
export const dishHealth = (favour: number, seconds: number): number =>
  Math.floor(((favour * seconds) / HOUR) * 0.4)

export interface CookedDish {
  id: number
  /** Its kind. */
  fId: number
  hp: number
  status: BanquetInviteState
  /** Of a dish that stands on a table: for whom, and until when. */
  type?: BanquetType
  endTime?: number
  tUserType?: GuestKind
  tUser?: FightRole
  /** What the table has cost. */
  paid?: AwardRow
}

/** A dish that was eaten, alone or with somebody; its health stays. */
export interface EatenDish {
  id: number
  fId: number
  hp: number
  eatTime: number
  /** The player has not seen yet what came of a banquet. */
  new: 0 | 1
  /** 1: the player was the host. */
  type: 0 | 1
  tId?: number
  tName?: string
  tUser?: FightRole
  tHp?: number
}

/** A table at which somebody waits for a guest. */
export interface Banquet {
  /** That of its dish. */
  id: number
  fId: number
  hp: number
  type: BanquetType
  /** The host, twice: lists put friends and mates first by the latter. */
  uId: number
  tUid: number
  user: FightRole
  tUserType?: GuestKind
  endTime: number
}
