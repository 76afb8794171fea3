import type { Attributes } from './power'

/** Rows of the config tables. Texts are Chinese in the sources; the client reads them in the player's language. */

export interface AwardRow {
  propId: number
  num: number
}

export interface LevelRow {
  id: number
  /** Experience within this level that leads to the next one. */
  exp: number
  /** Most stamina that grows back by itself. */
  power: number
  atk: number
  def: number
  hp: number
  awards: AwardRow[]
  /** Pills of each quality that may be taken: pillLimit0 … pillLimit10. */
  [pillLimit: `pillLimit${number}`]: number
}

export interface ItemRow {
  id: number
  name: string
  desc: string
  type: number
  effectType: number
  useType: number
  /** 0 to 10. */
  quality: number
  sortType: number
  /** Number of its picture, item_<icon>_png. */
  icon: number
  /** 1: the player is told when there are too few. */
  tip?: number
  /** Where to get it: names of the ways. */
  getway?: string
  lv?: number
  taskId?: number
  value?: number | string
}

export interface NpcRow {
  id: number
  name: string
  icon: number
  sex: 1 | 2
  /** Its place in the sect, for those who have one. */
  group?: number
  missionId?: number
  talk?: string
}

export interface MonsterRow {
  id: number
  name: string
  lv: number
  icon: number
  atk: number
  def: number
  hp: number
  stage?: { quality: number }[]
}

export interface MissionRow {
  id: number
  name: string
  /** Monsters, joined by commas. */
  bossId: string
  /** The region it lies in. */
  groupId: number
  /** 1: a chased player can be met here. */
  chase: 0 | 1
  lv: number
  /** Where each figure stands, by its id: "x,y". */
  bossPosition: Record<string, string>
}

export interface RegionRow {
  id: number
  name: string
  lv: number
  missionId: { missionId: number }[]
}

/** Training grounds of all kinds: daily, guild and cross-server. */
export interface TrialRow {
  id: number
  name?: string
  bossId?: number
  type: number
  lv: number
  taskId?: number
  /** In place of a name where the place has no boss of its own. */
  area?: string
}

export interface MainTaskRow {
  id: number
  /** Chapter and number as players see it: "1-3". */
  order: string
  name: string
  desc: string
  missionId?: number
  maxNum: number
  awards: AwardRow[]
}

export interface OpenRow {
  id: number | string
  name?: string
  desc?: string
  lv?: number
  taskId?: number
  /** 1: its buttons stay hidden until it opens. */
  hide?: 0 | 1
  /** 1 the unlock box, 2 a guide. */
  guideId?: 0 | 1 | 2
  guide?: unknown[]
}

export interface SectRow {
  id: number
  group: string
  /** 1 men only, 2 women only, 3 both. */
  sex: number
  unique: string
  desc: string
}

export interface RechargeRow {
  id: number
  type: number
  name: string
  desc: string
  num: number
  vipExp: number
  nameEng: string
  descEng: string
  numEng: number
  vipExpEng: number
  /** Prices in yuan and dollars, and the price tier. */
  recharge: number
  usd_recharge: number
  rechargeEng: number
  /** What is paid; filled in when it is bought. */
  need?: number
  giftId: number
}

export interface FundRow {
  id: number
  /** The purchase it is bought with. */
  recharge: number
  push: string
  pushValue: number | string
  /** The lowest is recommended first. */
  order: number
  activityName: string
  detail: { uniqId: number; type: string; type_value: number; awards: AwardRow[] }[]
}

export interface PillRow {
  id: number
  quality: number
  attr: { type: string; value: number }[]
}

export interface EquipRow {
  id: number
  /** Where it is worn, 1 to 6. */
  type: number
  name: string
  quality: { quality: number; pieceId: number }[]
  /** `range`: the least and most of the rolled share, in hundredths. */
  attr: ({ quality: number; range: string } & Attributes)[]
}
