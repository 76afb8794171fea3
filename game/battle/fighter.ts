import type { Payment } from '../core/net/payments'
import type {
  DamageRanks,
  FighterId,
  FightLog,
  FightOverPush,
  FightRole,
  FightSnapshot,
  FightType,
} from '../shared/fight'
import type { FighterPlace } from '../world/delegates/fightDelegate'
import type { HurtRankKind } from './results/hurtRanks'

/** A fighter's record with what the scene notes on it; heads and other players' clients know nothing of these. */
export interface Fighter extends FightRole {
  /** What the head may offer in this kind of scene. */
  _canReborn?: boolean
  _canJuexue?: boolean
  _canMiJi?: boolean
  _canAnger?: boolean
  isBossOwner?: boolean
  isBossGuildOwner?: boolean
  isMyGuildOwner?: boolean
  isCrossThreadOwner?: boolean
  isCrossThreadHolder?: boolean
  /** Somebody is busy taking this seat. */
  picking?: boolean
  /** Taking it is allowed. */
  pickEnable?: boolean
  isChoose?: boolean
  /** The bar shows an attacker, or a friend in any case. */
  isAtk?: boolean | null
  forceFriend?: boolean
  /** Server seconds since when somebody is searched for. */
  huntTime?: number
  _offline_?: boolean
  /** Blows still to come from companions, by companion. */
  cNpcs?: Record<string, number> | null
  /** Dressed up as somebody else. */
  disguiseId?: number
  hideArm?: unknown
  /** The level of the ultimate, of a record that stands for somebody of another place. */
  cardSkillLv?: number
  icon?: string | number
  /** A picture in place of the face: a free seat. */
  iconUrl?: string
  /** Clothes of a place, worn over the own ones. */
  specialIcon?: string
  position?: number
  /** The count of log pushes when it last took part in a blow. */
  lt?: number
  /** When the newest blow on it was dealt, in server milliseconds. */
  pushTime?: number
  /** Until when it must be seen lying there, in server milliseconds. */
  dieDelay?: number
}

/** What the panel holds of the scene; pushes keep it up to date. */
export interface FightState extends Omit<FightSnapshot, 'ps' | 'ms'> {
  ps: Fighter[]
  ms: Fighter[]
}

/** A blow on its way to the screen. */
export interface PlayedLog extends FightLog {
  pushTime: number
  sceneId?: string
  dieDelay?: number
  /** The attacker has nobody left to strike at. */
  stopAni?: boolean
  logs?: PlayedLog[]
}

/** A place for a head; `normal` ones take a slot of the row of people. */
export interface HeadPlace extends FighterPlace {
  normal?: boolean
}

/** How a fallen player may get up again. */
export interface RebornOffer {
  /** Diamonds. */
  cost: number
  /** How often still. */
  lft: number
  buy: () => Promise<Payment>
  /** Server seconds. */
  endTime: number
}

/** Who hurt the boss most, for the result. */
export interface HurtRanks extends DamageRanks {
  type: HurtRankKind
}

/** Words over a head. */
export interface Speech {
  talk: Talk
  id?: FighterId
  uId?: number
}

/** The game's own words are looked up in the texts; those of other players are shown as they stand. */
export type Talk = string | { foreign: string }

/** The end of a fight, waiting to be shown. */
export interface FightOver extends FightOverPush {
  ownerPlayer?: Fighter
  fightType?: FightType
}
