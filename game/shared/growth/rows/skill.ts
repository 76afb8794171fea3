import type { Attributes } from '../../power'
import { SECTLESS_SKILL_MAX, SKILL_MAX } from '../cards'
import { part } from '../ruler'
import { byId, count, masteryBonus } from './table'

/** A level of a martial art. */
export interface SkillRow extends Attributes {
  quality: number
  /** The player's level and the mastery that it asks for. */
  lvLimit: number
  masterLimit: number
  cardLv: number
  /** Cards that lead on to the next level. */
  need: number
}

export interface SkillTalentRow extends Attributes {
  id: number
  name: string
  /** What a point costs. */
  need2: number
  /** What a point adds to the art's own attributes, as a share. */
  addition: number
}

export interface SkillMasterRow {
  lv: number
  title: string
  /** What all six arts and the player must have reached. */
  cardLv: number
  lvLimit: number
  /** The head frame. */
  awards: number
  award: string
  atkPer: number
  defPer: number
  hpPer: number
}

export const skillPositions = count(6)

const levelNeeded = (skillLv: number) => (skillLv <= 3 ? 1 : Math.ceil(skillLv / 1.2))

function skillQuality(skillLv: number): number {
  if (skillLv <= SECTLESS_SKILL_MAX) return 1
  const span = SKILL_MAX - SECTLESS_SKILL_MAX
  return 2 + Math.floor((9 * (skillLv - SECTLESS_SKILL_MAX - 1)) / span)
}

const levels = count(SKILL_MAX).map((lv): SkillRow => {
  const quality = skillQuality(lv)
  return {
    quality,
    lvLimit: levelNeeded(lv),
    masterLimit: Math.max(1, quality - 1),
    cardLv: lv,
    need: 1 + Math.floor(lv / 10),
    // An art that was only begun gives nothing yet, so everybody starts with the bare body.
    ...(lv > 1 && part(lv / 1.2, 0.15, 0.07, 0.07)),
  }
})

export const skill: Record<string, SkillRow[]> = Object.fromEntries(
  skillPositions.map((position) => [position, levels]),
)

const talents: [name: string, attributes: Attributes][] = [
  ['刚猛', { atk: 2 }],
  ['护体', { def: 2 }],
  ['绵长', { hp: 15 }],
  ['锐意', { atk: 1, def: 1 }],
  ['坚韧', { def: 1, hp: 8 }],
  ['浑厚', { atk: 1, hp: 8 }],
]

export const skillTalent = byId(
  talents.map(([name, attributes], at): SkillTalentRow => {
    return { id: at + 1, name, need2: 166, addition: 0.01, ...attributes }
  }),
)

const titles = ['初窥门径', '略有小成', '登堂入室', '融会贯通', '炉火纯青']
const laterTitles = ['出类拔萃', '出神入化', '登峰造极', '返璞归真', '天人合一']

/** Tiers begin where the arts' qualities do: players know them as "six arts of that grade". */
export const skillMaster: Record<string, SkillMasterRow> = Object.fromEntries(
  [...titles, ...laterTitles].map((title, at) => {
    const tier = at + 1
    const cardLv = levels.find(({ quality }) => quality === tier)!.cardLv
    const row = { lv: tier, title, cardLv, lvLimit: levelNeeded(cardLv), awards: 90100 + tier }
    return [tier, { ...row, award: `109~${60 * tier}|102~${20 * tier}`, ...masteryBonus(tier) }]
  }),
)
