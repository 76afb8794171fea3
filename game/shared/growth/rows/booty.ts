/**
 * A treasure of the weapon's book: its row below, its name in `growth/items/collections.ts`. A new kind of deed that
 * treasures grow by is counted with `count`, and has its two texts in `locate/zh_cn/arm/book.json`.
 */

import type { AttributeKey, Attributes } from '../../power'
import { boxOf, chipOf } from '../ids'
import { part } from '../ruler'
import { asked } from './asked'
import { Goto } from './goto'
import { byId, count } from './table'

export interface BootyStarRow extends Attributes {
  lv: number
  /** The chip, and how many of it this star takes. */
  need: number
  cost: number
  /** What a step of its counter adds and the most of it, joined by "|"; of a salary only its amount. */
  value: string
}

export interface BootyRow {
  id: number
  /** The tab that it stands on, and its suit. */
  group: number
  type?: number
  activationItem: number
  /** The attribute that grows with a counter of the player's doings, the counter, and its units in a step. */
  skill?: AttributeKey
  skillType?: string
  skillTypeValue?: number
  /** Steps a day. */
  timeLimit?: number
  salary?: string
  salaryValue?: string
  lv: BootyStarRow[]
}

export interface BootyClassifyRow {
  id: number
  name: string
  quality: number
  /** Its members, joined by commas. */
  group: string
  salary?: string
  lv: ({ lv: number; value?: number } & Attributes)[]
}

export const BOOTY_STARS = 5
const STAR_COSTS = [5, 10, 20, 30, 50]
/** The level at which a star is usual. */
const timeOf = (star: number) => 25 * star

type Growth = Pick<BootyRow, 'skill' | 'skillType' | 'skillTypeValue' | 'timeLimit'>
type Salary = Pick<BootyRow, 'salary' | 'salaryValue'>

/** Each star makes room for so many steps more. */
const STEPS_A_STAR = 10

function growthOf(skill: AttributeKey, star: number): string {
  const step = part(timeOf(star), 0.001, 0.001, 0.001)[skill]!
  return `${step}|${STEPS_A_STAR * star * step}`
}

function entry(id: number, group: number, type: number | undefined, kind: Growth | Salary): BootyRow {
  const lv = count(BOOTY_STARS).map((star) => ({
    lv: star,
    need: chipOf(id),
    cost: STAR_COSTS[star - 1]!,
    value: 'skill' in kind ? growthOf(kind.skill!, star) : String(star),
    ...part(timeOf(star), 0.05, 0.025, 0.025),
  }))
  return { id, group, ...(type && { type }), activationItem: boxOf(id), ...kind, lv }
}

const grows = (
  skill: AttributeKey,
  skillType: string,
  skillTypeValue: number,
  timeLimit?: number,
): Growth => ({
  skill,
  skillType,
  skillTypeValue,
  ...(timeLimit && { timeLimit }),
})
const pays = (salary: string): Salary => ({ salary, salaryValue: '1' })

export const booty = byId([
  entry(140410, 4, 1, grows('atk', 'costPhy', 100)),
  entry(140411, 4, 1, grows('def', 'costPhy', 100)),
  entry(140412, 4, 1, grows('hp', 'costPhy', 100)),
  entry(140601, 3, 2, grows('atk', 'furnace', 10, 3)),
  entry(140602, 3, 2, grows('def', 'furnace', 10, 3)),
  entry(140603, 3, 2, grows('hp', 'monsterLv1', 50)),
  entry(140604, 3, 2, grows('atk', 'monsterLv1', 50)),
  entry(140702, 3, 3, pays('cardUp')),
  entry(140703, 3, 3, pays('killUp')),
  entry(140704, 3, 3, pays('stoneUp')),
  entry(140801, 2, undefined, grows('atk', 'lv', 5)),
  entry(140802, 2, undefined, grows('def', 'getBooty', 1)),
  entry(140803, 2, undefined, grows('hp', 'formulaPill', 3)),
  entry(141001, 1, undefined, grows('atk', 'worldBoss|30', 5)),
])

/** Each adds something once all its members have reached a star. */
export const bootyClassify = byId<BootyClassifyRow>([
  {
    id: 1,
    name: '山川三宝',
    quality: 4,
    group: '140410,140411,140412',
    salary: 'attrUp',
    lv: count(BOOTY_STARS).map((lv) => ({ lv, value: 1000 * lv })),
  },
  {
    id: 2,
    name: '文房四友',
    quality: 6,
    group: '140601,140602,140603,140604',
    lv: count(BOOTY_STARS).map((lv) => ({ lv, ...part(timeOf(lv), 0.03, 0.015, 0.015) })),
  },
  {
    id: 3,
    name: '岁寒三器',
    quality: 7,
    group: '140702,140703,140704',
    salary: 'expPerUp',
    lv: count(BOOTY_STARS).map((lv) => ({ lv, value: 200 * lv })),
  },
  // Stands for the entries without a suit.
  { id: 4, name: '散佚奇珍', quality: 8, group: '140801,140802,140803,141001', lv: [] },
])

export interface BootyGuideRow {
  id: number
  type: number
  booty: number
  /** Where it is suggested: 1 the city, 2 the sect, 3 the world. */
  showMap: string
  order: number
  desc: string
  gotoRelation: string
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    booty_guide: BootyGuideRow
  }
}

/** Beginners' maps have all that is asked for by level. */
const beginners = `${Goto.world},${Goto.monsters}|30`

const guides: Record<string, [desc: string, showMap: string, goto: string]> = {
  costPhy: ['消耗体力，滋养奇珍', '3', asked.costPhy.goto],
  furnace: ['熔炼装备，滋养奇珍', '1|3', asked.furnace.goto],
  monsterLv1: ['击杀1-30级小怪', '3', beginners],
  lv: ['提升角色等级', '3', asked.lv.goto],
  getBooty: ['激活更多奇珍', '1|3', asked.booty.goto],
  formulaPill: ['合成丹药', '1|3', asked.formulaPill.goto],
  'worldBoss|30': ['击杀1-30级首领', '3', beginners],
}

/** One for each entry that grows; the fourth tab's share the third's label. */
export const bootyGuide = byId(
  Object.values(booty)
    .filter(({ skillType }) => skillType)
    .map((row, at): BootyGuideRow => {
      const [desc, showMap, gotoRelation] = guides[row.skillType!]!
      const type = Math.min(3, row.group)
      return { id: at + 1, type, booty: row.id, showMap, order: row.id % 100, desc, gotoRelation }
    }),
)
