import { FightHeadType } from '../fight'
import { gemId } from '../growth/ids'
import { levelGrowth, MAX_LEVEL } from '../levels'
import { PropId } from '../propIds'
import type { AwardRow } from '../tables'
import { LAST_FLOOR, STAGES, stageOf } from '../tower'
import { chapters } from './chapters'

/** A tower that players climb one floor after the other, each against the one who keeps it. */
export interface TowerFloor {
  id: number
  /** Ten floors make a storey. */
  state: number
  /** The look of its walls. */
  bg: number
  bossId: number
  desc: string
  /** For the first victory. */
  awards: (AwardRow & { pro?: number })[]
  /** For each day on which nobody higher was beaten. */
  dailyAwards: AwardRow[]
}

const STOREYS = LAST_FLOOR / STAGES

/** Those who keep the tower, a guard and a master for each storey, with the faces of people from the maps. */
export interface Keeper {
  id: number
  name: string
  lv: number
  /** Whose picture he has. */
  face: number
  isMaster: boolean
}

const [GUARDS, MASTERS] = [63_000, 63_200]
const levelOf = (storey: number): number => Math.min(MAX_LEVEL, 15 + storey)

/** So many more guards keep the stairs of the first storey, which has none below it. */
const BELOW = STAGES - 2
/** Those whom players have met last, each in however many places, take turns on the stairs. */
const TURNS = 5

const keeper = (storey: number, isMaster: boolean): Keeper => ({
  id: (isMaster ? MASTERS : GUARDS) + storey,
  isMaster,
  lv: levelOf(storey),
  ...faceFor(storey, isMaster ? FightHeadType.Boss : FightHeadType.Monster),
})

export const keepers: readonly Keeper[] = [
  ...Array.from({ length: BELOW + STOREYS }, (_, at) => keeper(at + 1 - BELOW, false)),
  ...Array.from({ length: STOREYS }, (_, at) => keeper(at + 1, true)),
]

/** People of about that level; neighbours on the stairs are not the same. */
function faceFor(storey: number, kind: FightHeadType): { name: string; face: number } {
  const spawns = chapters
    .filter(({ lv }) => lv <= levelOf(storey))
    .flatMap(({ levels }) => levels.flatMap(({ spawns }) => spawns))
    // Stones to try blades on keep no stairs.
    .filter(({ kind: each, name }) => each === kind && name && !name.startsWith('试剑'))
  const people = [...new Map(spawns.map((spawn) => [spawn.name, spawn])).values()].slice(-TURNS)
  const { name, cId } = people[(storey + BELOW) % people.length]!
  return { name: name!, face: cId }
}

/** The last guard of a storey is its own, those below him come from the storeys before: nobody stands there twice. */
const keeperOf = (storey: number, stage: number): number =>
  stage === STAGES ? MASTERS + storey : GUARDS + storey - (STAGES - 1 - stage)

const words = [
  '他守着楼梯，已有三年不曾下塔。',
  '塔中只认拳脚，不问来历。',
  '灯影里站着一人，刀已出鞘半寸。',
  '此人话少，出手却快。',
  '传说他与塔同寿，无人知其师承。',
]
const masterWords = '一层之主，胜他者方可再上一层。'

/** What makes players stronger, in turns. */
function growthThing(storey: number): AwardRow {
  const lv = levelOf(storey)
  if (storey % 3 === 0) return { propId: gemId('atk', 1 + Math.floor(lv / 45)), num: 1 }
  return { propId: storey % 3 === 1 ? PropId.qianghuashi : PropId.ArmIntensify, num: 5 + Math.floor(lv / 10) }
}

function floor(id: number): TowerFloor {
  const [state, stage] = [Math.ceil(id / STAGES), stageOf(id)]
  const lv = levelOf(state)
  const { exp } = levelGrowth(lv)
  const prize =
    stage === STAGES ? [{ propId: PropId.gc, num: 10 }] : stage === STAGES / 2 ? [growthThing(state)] : []
  return {
    id,
    state,
    bg: 1 + (Math.floor((state - 1) / 5) % 4),
    bossId: keeperOf(state, stage),
    desc: stage === STAGES ? masterWords : words[id % words.length]!,
    awards: [
      { propId: PropId.exp, num: Math.round(exp * 0.005) },
      { propId: PropId.sc, num: 20 * lv },
      ...prize,
    ],
    dailyAwards: [
      { propId: PropId.exp, num: Math.round(exp * 0.1) },
      { propId: PropId.sc, num: 100 * lv },
    ],
  }
}

export const towerFloors: Readonly<Record<string, TowerFloor>> = Object.fromEntries(
  Array.from({ length: LAST_FLOOR }, (_, at) => [at + 1, floor(at + 1)]),
)
