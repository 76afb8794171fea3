import { powerOf } from '../power'
import type { UserRecord } from '../userRecord'
import { GEM_HOLES, gemIn, wornPieces } from './equipment'
import { growthOf } from './growth'
import type { GrowthRows } from './growthRows'
import type { Holdings } from './holdings'
import { WEAPON_ID } from './kinds'

/** A quest or task that asks for something the player has become. */
export interface ConditionRow {
  type?: number
  value?: number | string
  value1?: string | number
}

/** Client and game server answer from the same data. */
export interface ConditionSource extends Holdings {
  i: UserRecord
  armSkins: unknown[]
  sevenDaySign: { days?: number }
}

/** The kind of quest that waits for a condition. */
const ACHIEVEMENT = 3

type Measure = (source: ConditionSource, rows: GrowthRows, row: ConditionRow) => number

const sum = (numbers: number[]) => numbers.reduce((a, b) => a + b, 0)
const active = ({ partner }: Holdings) => partner.filter(({ af }) => af > 0)
const zero = () => 0

const measures: Record<string, Measure> = {
  lv: ({ i }) => i.lv,
  vipLv: ({ i }) => i.vip,
  login: ({ i }) => i.loginDays,
  knighterrantLv: ({ i }) => i.heroTitle,
  cardPower: (source, rows) => growthOf(source, rows).modules.newCard.fp,
  fateFp: (source, rows) => growthOf(source, rows).modules.fate.fp,
  equipFp: (source, rows) => growthOf(source, rows).modules.equip.fp,
  teachFp: ({ i }, rows) => sum(Object.values(i.teachDict).map((id) => powerOf(rows.row('yaoyu', id) ?? {}))),
  joinGroup: ({ i }) => (i.group > 0 ? 1 : 0),
  cardTotalLv: ({ i }) => sum(Object.values(i.cards).map(({ lv }) => lv)),
  battle: ({ i }) => i.fp,
  sevenDay: ({ sevenDaySign }) => sevenDaySign.days ?? 0,
  dayantaNum: ({ i }) => i.dyFloor,
  armSkinNum: ({ armSkins }) => armSkins.length,
  takePill: ({ takePill }) => sum(takePill.map(({ num }) => num)),
  partnerNum: (source) => active(source).length,
  shenbingLv: ({ i }, rows) => rows.row('shenbing', WEAPON_ID)?.quality[i.arm]?.showLv ?? 0,
  gataProgress: ({ i }) => i.barrier,
  position: ({ i }) => i.pos,
  equipTotalLv: ({ i }) => sum(Object.values(i.equip).map(({ lv }) => lv)),
  mainCheckpointProgress: ({ i }, _, { value }) => {
    const road = Math.trunc(Number(value) / 10_000) === 1 ? 1 : 2
    return (i.mainBarrier?.[road]?.main ?? 1) - 1
  },
  equipUseingLv: (source, rows, { value }) => countWornEquip(source, rows, Number(value), 1),
  gem: ({ i }) => sum(Object.values(i.equip).map((slot) => holes.filter((hole) => gemIn(slot, hole)).length)),
  booty: ({ bootyList }) => bootyList.filter(({ lv }) => lv > 0).length,
  npcIntimacyTotal: (source) => sum(active(source).map(({ af }) => af)),
  guildLv: ({ i }) => i.guildLv,
  gemLv: () => {
    console.error('gemLv')
    return -1
  },
  // Of features that are gone: rows may still ask for them, and nobody reaches them.
  battleCardNum: zero,
  cardNum: zero,
  maxLvCardNum: zero,
  fateNum: zero,
  checkpoint: zero,
  maxFateNum: zero,
  tujianNum: zero,
  upEquipNum: zero,
  lianTiLv: zero,
}

const holes = Array.from({ length: GEM_HOLES }, (_, at) => at + 1)

/** Measures with an argument behind a bar: "cardLv|30". They are known by how they begin. */
const begun: [
  name: string,
  measure: (argument: string, source: ConditionSource, rows: GrowthRows) => number,
][] = [
  ['maxLvCardNum', zero],
  [
    'cardLv',
    (level, { i }) =>
      Object.values(i.cards).filter(({ lv }) => lv >= (Number.parseInt(level, 10) || 0)).length,
  ],
  ['cardNum', zero],
  ['npcLv', (id, { partner }) => partner.find(({ cId }) => cId === Number(id))?.lv ?? 0],
  [
    'bootyQuality',
    (quality, { bootyList }, rows) =>
      bootyList.filter(({ id }) => rows.row('item', id)?.quality === Number(quality)).length,
  ],
  ['equipLv', (level, { i }) => Object.values(i.equip).filter(({ lv }) => lv && lv >= Number(level)).length],
]

/** Whether it is something that the player has become, and not a deed that is counted. */
export const isMeasured = (name: string): boolean => Object.hasOwn(measures, name)

/** How far the player has come, or −1 where the game server's own count says it. */
export function conditionValue(
  row: ConditionRow | undefined,
  source: ConditionSource,
  rows: GrowthRows,
): number {
  if (!row?.value1 || (row.type && row.type !== ACHIEVEMENT)) return -1
  const name = String(row.value1)
  if (isMeasured(name)) return measures[name]!(source, rows, row)
  const measure = begun.find(([start]) => name.startsWith(start))?.[1]
  return measure ? measure(name.split('|')[1] ?? '', source, rows) : -1
}

/** Positions whose piece is of at least this level and quality. */
export function countWornEquip(
  holdings: Pick<Holdings, 'i' | 'equipList'>,
  rows: GrowthRows,
  leastLv: number,
  leastQuality: number,
): number {
  return [...wornPieces(holdings).values()].filter(({ eId, qlty }) => {
    const quality = qlty ?? rows.row('item', eId)?.quality ?? 1
    return quality >= leastQuality && (rows.row('equip', eId)?.lv ?? 0) >= leastLv
  }).length
}
