import { isPropertyKey, powerBy, powerOf } from '../../shared/power'

/** Attribute sets, equipment slots and all models. */
export interface AttributeSource {
  getValue(key: string): number | null | undefined
}

export function calcPower(source: AttributeSource, floor = true): number {
  return powerBy((key) => source.getValue(key), floor)
}

/** A row about one attribute, or a record with several. */
type ListEntry = { key: string; val?: number; num?: number } | { [key: string]: unknown; key?: undefined }

export function calcListPower(list: readonly ListEntry[], floor = true): number {
  let power = 0
  for (const entry of list) {
    if (typeof entry.key !== 'string') power += powerBy((key) => Number(entry[key]), false)
    else if (isPropertyKey(entry.key))
      power += powerOf({ [entry.key]: Number(entry.val || entry.num) }, false)
  }
  return floor ? Math.floor(power) : power
}
