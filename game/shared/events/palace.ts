import { byId } from '../growth/rows/table'
import { levelGrowth } from '../levels'
import { PropId } from '../propIds'
import type { AwardRow } from '../tables'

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

// Disguises

/** By its number. */
export interface Disguise {
  id: number
  name: string
  icon: number
  cShow: number
  /** Hundredths of a percent that all who look like this are stronger by. */
  buff?: { atk: number; def: number; hp: number }
}

/** The portraits of the palace. */
const FACES = 61_950

const disguise = (id: number, name: string, percent: number): Disguise => {
  const more = 100 * percent
  const buff = { atk: more, def: more, hp: more }
  return { id, name, icon: FACES + id, cShow: 101000 + id, ...(more && { buff }) }
}

export const disguises = byId([
  disguise(1, '更夫', 0),
  disguise(2, '杂役', 5),
  disguise(3, '宫女', 10),
  disguise(4, '乐师', 15),
  disguise(5, '御医', 20),
  disguise(6, '钦差', 30),
])
/** Whoever has not drawn another one yet. */
export const FIRST_DISGUISE = 1

// Who is there

interface PalacePerson {
  id: number
  name: string
  lv: number
  face: number
  isBoss: boolean
}

const GUARDS = 61_901
const bands = [30, 50, 70, 90, 120, 150, 180]

/** The same three for players of each strength: who walks the street, who leads them, and who watches over the treasure. */
const roles = [
  { name: '巡夜禁军', isBoss: false },
  { name: '禁军统领', isBoss: true },
  { name: '楼阁侍卫', isBoss: false },
]
const personId = (band: number, role: number): number => GUARDS + roles.length * band + role

export const palacePeople: readonly PalacePerson[] = bands.flatMap((lv, band) =>
  roles.map(({ name, isBoss }, at) => ({
    id: personId(band, at),
    name,
    lv,
    face: FACES + 10 + at,
    isBoss,
  })),
)

// Stages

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

const REBORNS = 3
export const GUARDS_TO_BEAT = 12
const BOX = 506

const row = (kind: PalaceKind, lv: number, band: number): PalaceRow => ({
  id: lv,
  mission: [
    { missionId: stageId(kind, PalaceStage.cart), name: '宫外车马院', alive: REBORNS },
    {
      missionId: stageId(kind, PalaceStage.guards),
      name: '御街',
      alive: REBORNS,
      monsterId: String(personId(band, 0)),
    },
    {
      missionId: stageId(kind, PalaceStage.captain),
      name: '禁军大营',
      alive: REBORNS,
      bossId: String(personId(band, 1)),
      condition: ['monster', GUARDS_TO_BEAT],
    },
    {
      missionId: stageId(kind, PalaceStage.gate),
      name: '藏珍阁',
      alive: REBORNS,
      monsterId: String(personId(band, 2)),
    },
    { missionId: stageId(kind, PalaceStage.treasure), name: '藏珍阁密室', alive: 0, boxIcon: BOX },
  ],
  buff: Object.values(disguises).map(({ id }) => ({ buffId: id })),
})

const rowsOf = (kind: PalaceKind) => byId(bands.map((lv, band) => row(kind, lv, band)))
export const ownPalace = rowsOf('palace')
export const sharedPalace = rowsOf('crossPalace')
export const palaceRows = { palace: ownPalace, crossPalace: sharedPalace }

/** The row for players of this level. */
export const bandOf = (lv: number): number => bands.findLast((from) => from <= lv) ?? bands[0]!

// What is won

const share = (lv: number, percent: number): AwardRow => ({
  propId: PropId.exp,
  num: Math.round((levelGrowth(lv).exp * percent) / 100),
})

/** For a guard, as long as he counts; for the captain; and what lies in the box. */
export const guardAwards = (lv: number): AwardRow[] => [share(lv, 0.8), { propId: PropId.sc, num: 20 * lv }]
export const captainAwards = (lv: number): AwardRow[] => [
  share(lv, 8),
  { propId: PropId.bc, num: 2 * lv },
  { propId: PropId.sc, num: 200 * lv },
]
export const boxAwards = (lv: number): AwardRow[] => [
  share(lv, 6),
  { propId: PropId.gc, num: 20 },
  { propId: PropId.qianghuashi, num: lv },
  { propId: PropId.ArmIntensify, num: Math.floor(lv / 2) },
]

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    visit_capital: PalaceRow
    visit_cross_capital: PalaceRow
    visit_capital_buff: Disguise
  }
}
