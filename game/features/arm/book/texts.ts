import { tr } from '../../../../framework/data/locale'
import { DEEP_GREEN } from '../../../core/view/colours'
import { colorHtml, getQualityColor } from '../../../core/view/format'
import { BootySalaryType } from '../../../models/arm/armBookGroups'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { suitLevel } from '../../../shared/growth/book'
import { propertyKeys } from '../../../shared/power'

/** What the player has, and what is still missing. */
export const colours = { reached: DEEP_GREEN, missing: 0x5f585f }

/** At most two decimals: shares of a mastery leave binary fractions. */
export const rounded = (value: number): number => Math.round(value * 100) / 100

export const asFont = (colour: number): string => `color=${colour}`

interface Growth {
  value: number | string
  upLimit?: string
  /** How the numbers in the text look. */
  mark?: string
}

/** What makes an entry grow, and by how much each time. */
export function growthText(entry: ArmBookModel, { value, upLimit = '', mark }: Growth): string {
  const { skillType, skillTypeValue, salary, salaryValue, skill } = entry.conf!
  return tr(`arm@${skillType || salary}`, {
    value: typeof value === 'number' ? rounded(value) : value,
    upLimit,
    skillTypeValue: skillType ? skillTypeValue : salaryValue,
    attr: tr(`main@${skill}`),
    mark: mark ?? asFont(colours.reached),
  })
}

/** The entry's name as texts about it have it. */
export const nameOf = (entry: ArmBookModel) => ({
  name: tr(entry.name),
  color: getQualityColor(entry.quality),
})

/** All members of a suit, those in green that the player has. */
export function memberNames(members: readonly ArmBookModel[]): string {
  const names = members.map((member, at) => {
    const text = tr(member.name) + (at < members.length - 1 ? '、' : '')
    return colorHtml(text, member.isActive() ? colours.reached : colours.missing)
  })
  return names.join('')
}

interface SuitLine {
  text: string
  color: number
}

const places = 3
const milestones = [1, 3, 5]

/** What a suit gives at its milestones and at the last star that it can reach. */
export function suitLines(suit: number, members: readonly ArmBookModel[], tier: number): SuitLine[] {
  const row = ArmBookModel.getGroupConf(suit)
  if (!row?.lv.length) return []
  const level = suitLevel(row, members)
  const most = Math.min(row.lv.at(-1)!.lv, ...members.map(({ maxLv }) => maxLv))
  return row.lv
    .filter(({ lv }) => lv === most || (lv < most && milestones.includes(lv)))
    .slice(0, places)
    .map((step) => ({
      text: tr('arm@tip17', { num: step.lv }) + gains(row.salary, step, tier),
      color: step.lv <= level ? colours.reached : colours.missing,
    }))
}

const salaryTexts: Record<string, string | undefined> = {
  [BootySalaryType.ATTR_PERCENT]: 'arm@partPro',
  [BootySalaryType.EXP_PERCENT]: 'arm@exp',
}

type SuitStep = NonNullable<ReturnType<typeof ArmBookModel.getClassLvConf>>

function gains(salary: string | undefined, step: SuitStep, tier: number): string {
  const parts: string[] = []
  const text = salary && salaryTexts[salary]
  if (text) parts.push(tr(text, { 1: Math.floor(0.01 * (step.value ?? 0)) }))
  const key = propertyKeys.find((each) => step[each] !== undefined)
  if (key) {
    const value = step[key]! * (1 + ArmBookModel.getArmFactor(tier, key))
    parts.push(tr(`main@${key}`) + tr('arm@plus') + rounded(value))
  }
  return parts.join(',')
}
