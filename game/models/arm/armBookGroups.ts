import { getConfig } from '../../../framework/data/tables'
import { membersOf, suitGrowth, suitLevel } from '../../shared/growth/book'
import type { BookRecord } from '../../shared/growth/holdings'
import type { BootyClassifyRow } from '../../shared/growth/rows/booty'
import { type AttributeKey, type Attributes, powerOf, propertyKeys, withBonus } from '../../shared/power'
import { findRow, tableRows } from '../tableRows'
import { ArmBookModel, type PowerPair } from './armBookModel'

/** What a treasure or a suit pays beside attributes. */
export const BootySalaryType = {
  CARD_UP: 'cardUp',
  STONE_UP: 'stoneUp',
  KILL_UP: 'killUp',
  UNIQUE_SKILL: 'uniqueSkillValue',
  ATTR_PERCENT: 'attrUp',
  EXP_PERCENT: 'expPerUp',
} as const

/** Its members belong to no suit. */
const LOOSE = '4'

type Group = number | string

/** Suits with the ids of their members. */
export function getGroups(): Record<string, number[]> {
  const suits = tableRows.ids('booty_classify').filter((id) => id !== LOOSE)
  return Object.fromEntries(suits.map((id) => [id, membersOf(tableRows.row('booty_classify', id)!)]))
}

export function getGroupById(group: Group): number[] {
  const row = String(group) === LOOSE ? undefined : findRow('booty_classify', group)
  return row ? membersOf(row) : []
}

export function getGroupConf(group: Group): BootyClassifyRow | undefined {
  return findRow('booty_classify', group)
}

export function getClassLvConf(group: Group, level: number) {
  return getGroupConf(group)?.lv.find(({ lv }) => lv === level)
}

export function getGroupAddType(group: Group): string | undefined {
  return getGroupConf(group)?.salary
}

const members = (group: Group) => getGroupById(group).flatMap((id) => ArmBookModel.get(id) ?? [])

/** The star that all members have reached; 0 while the suit gives nothing. */
function levelOf(group: Group, models: readonly ArmBookModel[]): number {
  const row = getGroupConf(group)
  return row?.lv.length ? suitLevel(row, models) : 0
}

export function isGroupActive(group: Group): boolean {
  return levelOf(group, members(group)) > 0
}

/** What a suit pays in percent, as it stands or as it would at a level. */
export function getGroupSalaryAdd(
  group: Group,
  level?: number,
): { type: string; percentValue: number } | undefined {
  const row = getGroupConf(group)
  if (!row?.lv.length) return undefined
  const models = members(group).map(({ lv, maxLv }) => ({ lv: level ?? lv, maxLv }))
  const type = row.salary
  if (type !== BootySalaryType.ATTR_PERCENT && type !== BootySalaryType.EXP_PERCENT) return undefined
  const value = getClassLvConf(group, suitLevel(row, models))?.value
  return value === undefined ? undefined : { type, percentValue: Math.floor(0.01 * value) }
}

/** Entries by the tab that they stand on; those that pay stand with the suits. */
export function getClassifys(): Record<string, number[]> {
  const byTab: Record<string, number[]> = {}
  for (const { id, group, salary } of Object.values(getConfig('booty_json')!))
    if (!salary) (byTab[group] ??= []).push(id)
  return byTab
}

function growthIn(group: Group, level: number, records: readonly BookRecord[], master: number): Attributes {
  const row = getGroupConf(group)!
  if (row.salary !== BootySalaryType.ATTR_PERCENT) return {}
  for (const { id } of records) {
    const entry = tableRows.row('booty', id)
    if (entry && entry.skillType !== 'costPhy')
      console.error(`not allow this skilltype arm book use percent add${JSON.stringify(entry)}`)
  }
  return suitGrowth(row, level, records, tableRows.row('shenbing_master', master), tableRows)
}

const recordsOf = (models: readonly ArmBookModel[]) => models.flatMap(({ p }) => p ?? [])

/** Suits that teach more with every kill: what they add in percent, now or at a level, and whether any of them does. */
export function experienceSuits(level?: number): { percent: number; isActive: boolean } {
  const teaching = Object.keys(getGroups()).filter(
    (id) => getGroupAddType(id) === BootySalaryType.EXP_PERCENT,
  )
  return {
    percent: teaching.reduce((sum, id) => sum + (getGroupSalaryAdd(id, level)?.percentValue ?? 0), 0),
    isActive: teaching.some(isGroupActive),
  }
}

/** What suits give whose members are all among the models, on one tab of the book. */
export function getGroupPowerPropertys(
  models: readonly ArmBookModel[],
  master: number,
  classification: number,
): { key: AttributeKey; num: number }[] {
  const sum = new Map<AttributeKey, number>()
  const raised = (key: AttributeKey, num: number) => num * (1 + ArmBookModel.getArmFactor(master, key))
  for (const [group, ids] of Object.entries(getGroups())) {
    const own = models.filter(({ id }) => ids.includes(id))
    if (own.length < ids.length || own[0]?.classify !== classification) continue
    const level = levelOf(group, own)
    if (!level) continue
    const grown = growthIn(group, level, recordsOf(own), master)
    for (const key of propertyKeys) if (grown[key] !== undefined) sum.set(key, raised(key, grown[key]))
    const row = getClassLvConf(group, level)
    for (const key of propertyKeys)
      if (row?.[key] !== undefined) sum.set(key, (sum.get(key) ?? 0) + raised(key, row[key]))
  }
  return [...sum].map(([key, num]) => ({ key, num }))
}

/** The power of a suit, or of all. */
export function getGroupPower(group?: Group): PowerPair {
  const total = { normalPower: 0, masterPower: 0 }
  if (!group) {
    for (const id of Object.keys(getGroups())) {
      const { normalPower, masterPower } = getGroupPower(id)
      total.normalPower += normalPower
      total.masterPower += masterPower
    }
    return total
  }
  const models = members(group)
  const level = levelOf(group, models)
  if (!level) return total
  const master = ArmBookModel.mmaster
  const mastery = tableRows.row('shenbing_master', master)
  const grown = growthIn(group, level, recordsOf(models), master)
  for (const attributes of [grown, getClassLvConf(group, level) ?? {}]) {
    const { base, bonus } = withBonus(attributes, mastery)
    total.normalPower += powerOf(base)
    total.masterPower += powerOf(bonus)
  }
  return total
}
