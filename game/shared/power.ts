/** All attributes, in the order in which players see them everywhere, and what one point adds to fighting power. */
const weights = {
  atk: 4,
  def: 5,
  hp: 0.25,
  perHit: 10,
  perDodge: 10,
  perCrit: 10,
  critHurt: 5,
  pvpHurt: 10,
  pvpHarmless: 10,
  tAtk: 50,
  tDef: 50,
}

export type AttributeKey = keyof typeof weights
export type Attributes = Partial<Record<AttributeKey, number>>

/** Rows of masteries and positions: points under an attribute's key, a percentage under the key and "Per". */
export type BonusRow = object

export const propertyKeys = Object.keys(weights) as readonly AttributeKey[]

export function isPropertyKey(key: string): key is AttributeKey {
  return Object.hasOwn(weights, key)
}

/** The one number that players compare themselves by. */
export function powerOf(attributes: Attributes, floor = true): number {
  return powerBy((key) => attributes[key], floor)
}

/** For what cannot be read like a record. */
export function powerBy(read: (key: AttributeKey) => number | null | undefined, floor = true): number {
  let power = 0
  for (const key of propertyKeys) power += weights[key] * (read(key) || 0)
  return floor ? Math.floor(power) : power
}

function bonusOf(row: BonusRow | null | undefined, field: string): number {
  return Number((row as Record<string, unknown> | null | undefined)?.[field]) || 0
}

const percentFields = Object.fromEntries(propertyKeys.map((key) => [key, `${key}Per`]))

export function percentOf(key: AttributeKey, row?: BonusRow | null): number {
  return bonusOf(row, percentFields[key]!)
}

/**
 * A copy whose attributes each row has raised in turn, cut to whole points every time. Where a figure comes about
 * by another order of steps it may differ by a point, so each has its own function.
 */
export function applyPerBonus<T extends object>(
  record: T,
  rows: readonly (BonusRow | null | undefined)[],
): T {
  const raised = { ...record } as T & Attributes
  for (const key of propertyKeys) {
    if (raised[key] === undefined) continue
    let value: number = raised[key]
    for (const row of rows) {
      const percent = percentOf(key, row)
      if (percent) value = Math.floor((value * (100 + percent)) / 100)
    }
    ;(raised as Attributes)[key] = Math.floor(value)
  }
  return raised
}

export interface WithBonus {
  total: Attributes
  /** What was there by itself. */
  base: Attributes
  /** What came on top. The percentage of the row's own points counts twice here, so the parts may exceed the total. */
  bonus: Attributes
}

/** The attributes with a row's points added and then raised by its percentages. */
export function withBonus(
  own: Attributes,
  row?: BonusRow | null,
  times = 1,
  product = (a: number, b: number) => a * b,
): WithBonus {
  const result: WithBonus = { total: {}, base: {}, bonus: {} }
  for (const key of propertyKeys) {
    const value = own[key] || 0
    const points = bonusOf(row, key)
    const sum = value + points
    if (!sum) continue
    const percent = percentOf(key, row)
    const factor = percent ? (times * (100 + percent)) / 100 : times
    result.total[key] = Math.floor(product(factor, sum))
    result.base[key] = Math.floor(product(times, value))
    result.bonus[key] =
      Math.floor(product(factor, points)) + (percent && Math.floor(product((times * percent) / 100, sum)))
  }
  return result
}
