/** Rows of the config tables. Texts are Chinese in the sources; the client reads them in the player's language. */

import type { FundType } from './offers/funds'
import type { PlotGroup } from './world/rows'

export interface AwardRow {
  propId: number
  num: number
}

/** Something won, and what became of it. */
export interface WonRow extends AwardRow {
  /** What `tranNum` of them were changed into, and how many of that; without `toId` they mended what was there. */
  toId?: number
  toNum?: number
  tranNum?: number
  /** 1: put to use at once. */
  auto?: number
  /** Of a piece of equipment: how good it is, in percent, and its quality. */
  coe?: number
  qlty?: number
  /** 1: with it somebody joined the player. */
  isNew?: number
  /** 1: smelted as soon as it was found. */
  eBreak?: number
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
  /** What idle training is worth at this level. */
  train: number
  awards: AwardRow[]
  /** Pills of each quality that may be taken: pillLimit0 … pillLimit10. */
  [pillLimit: `pillLimit${number}`]: number
}

export interface ItemRow {
  id: number
  name: string
  desc: string
  /** What it does, in a few words, where it is the prize. */
  des2?: string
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
  /** What the player must have reached to use it. */
  lv?: number
  taskId?: number
  /** What it does, in the way of its effect. */
  value?: number | string
  /** Of equipment. */
  position?: number
  /** In ingots, where it is sold by itself. */
  cost?: number
  /** 1: it is shown off when it is won. */
  hEffect?: 0 | 1
}

/** Training grounds of all kinds: daily, guild and cross-server. */
export interface TrialRow {
  id: number
  name?: string
  bossId?: number
  type: number
  lv: number
  /** Players above it may not hunt others there. */
  lvLimit?: number
  taskId?: number
  /** In place of a name where the place has no boss of its own. */
  area?: string
  desc?: string
  /** How often one may buy a return to life during a fight. */
  alive?: number
  /** 1: a chased player can be met there. */
  pk?: 1
  plot?: PlotGroup[]
  showAwards?: SpecialAward[]
}

/**
 * 1 belongs to the owner of a boss and his guild, 2 as well, with luck; 3 and 4 are for everybody with luck, but that in the
 * tomb 3 is the owner's too, and 5 takes its place.
 */
export interface SpecialAward extends AwardRow {
  special?: 1 | 2 | 3 | 4 | 5
}

/** How often the daily bosses of one kind can be fought for rewards. */
export interface TrialTimesRow {
  /** The same as its kind. */
  id: number
  missionType: number
  /** For nothing, for adverts, for money. */
  num: number
  ad: number
  pay: number
  /** Of one after another, with commas between. */
  cost: string
}

export enum FunGuideKind {
  line = 1,
  control = 2,
  event = 3,
  /** Boxes have to be closed. */
  boxes = 4,
  /** A cook whose dish is done leaves out what follows. */
  cooked = 5,
}

/** One thing that a function's first guide says, points at or waits for. */
export interface FunGuideEntry {
  type: FunGuideKind
  talk?: string
  /** Who speaks, by number; beside a control it is the companion unless somebody else is named. */
  role?: number
  music?: string
  topBox?: boolean
  btn?: string
  /** The control is passed over unless this badge is lit. */
  badge?: string
  /** 1: a touch elsewhere ends the guide. */
  ruo?: 0 | 1
  cleanBox?: 0 | 1
  ckStat?: number
  /** 1: shows an area, and any touch goes on. */
  square?: 0 | 1
  event?: string
  /** How many boxes may stay open. */
  num?: number
  /** How many entries are left out. */
  step?: number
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
  guide?: FunGuideEntry[]
}

export interface SectRow {
  id: number
  group: string
  /** 1 men only, 2 women only, 3 both. */
  sex: number
  unique: string
  desc: string
  /** Where it lives, and who does. */
  map: number
  npc: { npcId: number }[]
  /** The level where its first disciple patrols. */
  brotherMap?: number
  /** Cards of the martial arts that it is known for. */
  card?: number[]
  /** What moves in its scene, by level: 1 before the gate, 2 behind it. */
  ani?: Record<1 | 2, string[]>
  /** Said by its master to whoever has joined, and by its defenders to strangers. */
  welocomeTalk?: string
  stopTalk1?: string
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
  activityName: FundType
  detail: { uniqId: number; type: string; type_value: number; awards: AwardRow[] }[]
}

/** A function of the game before it opens. */
export interface SystemPreviewRow {
  id: number
  /** Its place; 0 keeps it out. */
  order: number
  /** Only quests open functions here. */
  condition: string
  value: number | string
  icon: number
  title: string
  desc: string
  /** In the box of its own. */
  desc2: string
  awards: AwardRow[]
  goto: string
}

/** What is said in a guide of the new player, by the guide's place. */
export interface GuideRow {
  id: number
  plot: {
    text: string
    /** Who speaks: -1 the player, 0 nobody, else somebody's number. */
    t: number
    music?: string
  }[]
}

declare module '../../framework/data/tables' {
  interface ConfigTables {
    guide: GuideRow
    mission_daily: TrialRow
    mission_daily_times: TrialTimesRow
    faction_daily: TrialRow
    cross_experience: TrialRow
    hero_land_cross: TrialRow
    yumen_pass_cross: TrialRow
    open_level: OpenRow
    open_entrance: OpenRow
    group: SectRow
    recharge: RechargeRow
    fund: FundRow
    system_preview: SystemPreviewRow
  }
}
