import type { BagItem, UserRecord } from '../userRecord'

/** A piece of equipment that somebody owns. */
export interface PieceRecord {
  /** Its own number, and that of its kind. */
  cId: number
  eId: number
  /** What it has of its kind's attributes, in percent. */
  coe?: number
  qlty?: number
  /** 0 for one that was not identified yet. */
  entries?: number[]
  masterLv?: number
}

/** An entry of the divine weapon's book. */
export interface BookRecord {
  id: number
  /** Its stars; 0 until it is activated. */
  lv: number
  /** Chips. */
  num: number
  /** How far its counter was claimed, and where that stood when the entry was activated. */
  special: number
  skip: number
  todayNum: number
  isNew?: 0 | 1
}

export interface PartnerRecord {
  cId: number
  /** Intimacy; above 0 once she has joined. */
  af: number
  lv: number
}

export interface TitleRecord {
  cId: number
  use: 0 | 1
  /** Obtained. */
  get: 0 | 1
  /** Things of it that were collected. */
  need: number[]
}

export interface FashionRecord {
  cId: number
  durability: number
  new?: 0 | 1
  expire?: number
}

/** A skin of the divine weapon. */
export interface ArmSkinRecord {
  id: number
  /** Durability. */
  du: number
}

/** A secret manual. */
export interface ManualRecord {
  /** The manual's item. */
  id: number
  durability: number
}

export interface TokenRecord {
  cId: number
  /** Durability. */
  du: number
  use: 0 | 1
}

/** What somebody thinks of the player. */
export interface FateRecord {
  cId: number
  lv: number
  /** On the way to the next level. */
  pg: number
}

/** All that adds to somebody's attributes. */
export interface Holdings {
  i: Pick<
    UserRecord,
    | ('lv' | 'pos' | 'arm' | 'armSkin' | 'fashion' | 'teachDict')
    | ('cards' | 'cardTalents' | 'cardAc' | 'equip' | 'equipMaster')
  >
  equipList: PieceRecord[]
  fashions: FashionRecord[]
  bootyList: BookRecord[]
  partner: PartnerRecord[]
  takePill: BagItem[]
  titleList: TitleRecord[]
  /** Head frames. */
  showList: { cId: number }[]
  /** Dishes eaten, with the health they gave for good. */
  eaten?: { hp: number }[]
}
