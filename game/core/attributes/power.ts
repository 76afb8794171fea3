import type { AttributeKey } from '../../shared/tables'

/** All attributes, in the order in which players see them everywhere, and what one point adds to combat power. */
const weights = new Map<string, number>(
  Object.entries({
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
  } satisfies Record<AttributeKey, number>),
)

export const propertyKeys = [...weights.keys()] as readonly AttributeKey[]

export function isPropertyKey(key: string): key is AttributeKey {
  return weights.has(key)
}

/** Attribute sets, equipment slots and all models. */
export interface AttributeSource {
  getValue(key: string): number | null | undefined
}

/** The one number that players compare themselves by. */
export function calcPower(source: AttributeSource, floor = true): number {
  let power = 0
  for (const [key, weight] of weights) power += weight * (source.getValue(key) || 0)
  return floor ? Math.floor(power) : power
}

/** A row about one attribute, or a record with several. */
type ListEntry = { key: string; val?: number; num?: number } | { [key: string]: unknown; key?: undefined }

export function calcListPower(list: readonly ListEntry[], floor = true): number {
  let power = 0
  const add = (key: string, value: unknown) => {
    power += (weights.get(key) ?? 0) * (Number(value) || 0)
  }
  for (const entry of list) {
    if (typeof entry.key === 'string') add(entry.key, entry.val || entry.num)
    else for (const key of propertyKeys) add(key, entry[key])
  }
  return floor ? Math.floor(power) : power
}
