import { type Attributes, percentOf } from '../power'
import type { GrowthRows } from './growthRows'
import type { BookRecord } from './holdings'
import type { BootyClassifyRow, BootyRow, BootyStarRow } from './rows/booty'

export function starRow(row: BootyRow | undefined, star: number): BootyStarRow | undefined {
  if (!row || !star) return undefined
  return row.lv.find(({ lv }) => lv === Math.min(star, row.lv.at(-1)!.lv))
}

/** What a step adds, and the most that all steps may. */
export function growthValue(star: BootyStarRow): { step: number; cap: number } {
  const [step, cap] = star.value.split('|')
  return { step: Number(step) || 0, cap: cap === undefined ? Number.POSITIVE_INFINITY : Number(cap) }
}

/**
 * How much an entry has grown by its counter: as far as its owner has claimed it or, with the counter given, as far
 * as he could.
 */
export function bookAdd(
  entry: BookRecord,
  row: BootyRow | undefined,
  star: number = entry.lv,
  counter?: number,
): { add: number; cost: number } {
  const stars = starRow(row, star)
  if (!entry.lv || !row?.skillType || !stars) return { add: 0, cost: 0 }
  const cost = counter === undefined ? entry.special : counter - entry.skip
  const { step, cap } = growthValue(stars)
  return { add: Math.min(Math.floor(cost / row.skillTypeValue!) * step, cap), cost }
}

/** Units of its counter in a step. */
export function stepOf({ skillType, skillTypeValue, salaryValue }: BootyRow): number {
  return (skillType ? skillTypeValue : Number(salaryValue)) || 1
}

/** How far the counter has come beyond the steps that were claimed. */
export function beyondClaimed({ skip, special }: BookRecord, row: BootyRow, counter: number): number {
  const step = stepOf(row)
  return counter - skip - Math.floor(special / step) * step
}

/** All that this star allows was claimed; the next may allow more. */
export function isFull(entry: BookRecord, row: BootyRow): boolean {
  const star = starRow(row, entry.lv)
  return !!star && !!row.skillType && bookAdd(entry, row).add >= growthValue(star).cap
}

/** A whole step waits to be claimed, and today still allows it. */
export function canClaim(entry: BookRecord, row: BootyRow, counter: number): boolean {
  if (!entry.lv || !row.skillType || isFull(entry, row)) return false
  if (beyondClaimed(entry, row, counter) < stepOf(row)) return false
  return !row.timeLimit || entry.todayNum < row.timeLimit
}

/** An entry's attributes at a star, before the weapon's mastery. */
export function bookAttributes(
  entry: BookRecord,
  row: BootyRow | undefined,
  star: number = entry.lv,
  counter?: number,
): Attributes {
  const stars = starRow(row, star)
  if (!row || !stars) return {}
  const attributes: Attributes = { ...stars }
  const { add } = bookAdd(entry, row, star, counter)
  if (row.skill && add) attributes[row.skill] = (attributes[row.skill] ?? 0) + add
  return attributes
}

/** The star that all members of a suit have; nothing below its first. */
export function suitLevel(suit: BootyClassifyRow, stars: readonly { lv: number; maxLv: number }[]): number {
  const level = Math.min(...stars.map(({ lv }) => lv), ...stars.map(({ maxLv }) => maxLv), suit.lv.at(-1)!.lv)
  return level >= suit.lv[0]!.lv ? level : 0
}

export const membersOf = (suit: BootyClassifyRow): number[] => suit.group.split(',').map(Number)

/**
 * What a suit adds to the growth of its members. One member's share replaces that of another who grows the same
 * attribute.
 */
export function suitGrowth(
  suit: BootyClassifyRow,
  level: number,
  members: readonly BookRecord[],
  master: object | undefined,
  rows: GrowthRows,
): Attributes {
  const percent = suit.lv.find(({ lv }) => lv === level)?.value ?? 0
  const grown: Attributes = {}
  for (const member of members) {
    const row = rows.row('booty', member.id)
    const stars = starRow(row, member.lv)
    if (!row?.skill || !stars || row.skillType !== 'costPhy') continue
    const { step, cap } = growthValue(stars)
    const most = cap * (1 + percentOf(row.skill, master) / 100)
    const add = Math.min(Math.floor(member.special / row.skillTypeValue!) * step, most)
    grown[row.skill] = Math.floor(add * percent * 0.0001)
  }
  return grown
}
