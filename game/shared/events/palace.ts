/** A night in the palace: players go there in disguise, and get from stage to stage until their time is over. */
export const palaceKinds = ['palace', 'crossPalace'] as const
export type PalaceKind = (typeof palaceKinds)[number]

/** How far somebody is. What he does in one leads to the next. */
export enum PalaceStage {
  cart = 1,
  guards,
  captain,
  gate,
  treasure,
}
const STAGES = 5

const first: Record<PalaceKind, number> = { palace: 10000100, crossPalace: 10000200 }
export const stageId = (kind: PalaceKind, stage: PalaceStage): number => first[kind] + stage
/** 0 for what is none. */
export const stageOf = (kind: PalaceKind, id: number): PalaceStage | 0 => {
  const stage = id - first[kind]
  return stage >= 1 && stage <= STAGES ? stage : 0
}

/** A visit as its player knows it. Nothing runs where `expire` has passed. */
export interface PalaceVisit {
  expire: number
  /** The stage where he belongs; 0 before the first. */
  progress: number
  /** As whom he goes there. */
  name: string
  buff: number
  buffTimes: number
  boxKey: number
  /** The jewel that he has found. */
  gemNums: number
  killMs: number
  killBoss: number
  /** Experience won so far. */
  exp: number
  /** The strength of those whom he meets, however he grows meanwhile. */
  lv: number
  /** Visits that led to the treasure, ever. */
  accomplish: number
}

/** What players do to the stages themselves: targets below 0. Seats of the cart are -1 to -6. */
export const PalaceDeed = { leaveCart: -999, openGate: -1, leaveGate: -2, openBox: -5 } as const

export const SEATS = 6
/** Seconds. */
export const VISIT_TIME = 900
export const RIDE = 30
export const GATE_TIME = 8
/** Visits after which one can be had for ingots, and for how many. */
export const SWEEP_FROM = 3
export const SWEEP_PRICE = 100

/** Before their captain comes. */
export const GUARDS_TO_BEAT = 6
/** Whoever has not drawn another one yet. */
export const FIRST_DISGUISE = 1

/** By its number. */
export interface Disguise {
  id: number
  name: string
  icon: number
  cShow: number
  /** Hundredths of a percent that all who look like this are stronger by. */
  buff?: { atk: number; def: number; hp: number }
}

export interface PalaceStageRow {
  missionId: number
  name: string
  /** How often one may buy a return to life there. */
  alive: number
  /** Who stands there, with commas between. */
  monsterId?: string
  bossId?: string
  /** What has to be done before it, and how often. */
  condition?: [kind: string, count: number]
  boxIcon?: number
}

export interface PalaceRow {
  /** For players from this level on. */
  id: number
  mission: PalaceStageRow[]
  buff: { buffId: number }[]
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    visit_capital: PalaceRow
    visit_cross_capital: PalaceRow
    visit_capital_buff: Disguise
  }
}
