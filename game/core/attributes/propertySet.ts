import { safeMultiply } from '../../shared/decimalMath'
import { type Attributes, type BonusRow, isPropertyKey, propertyKeys, withBonus } from '../../shared/power'
import { type AttributeSource, calcPower } from './power'
import { type PropertyRowData, withNext } from './propertyRows'

/** A table row, a server record or a map made by hand; or a model, which is asked for what it does not hold itself. */
type AttributeRecord = Record<string, any>

const keysWPer = propertyKeys.flatMap((key) => [key, `${key}per`])

function read(record: AttributeRecord, key: string): number {
  const value = key in record || !record.getValue ? record[key] : record.getValue(key)
  return Number(value) || 0
}

/** Sums attributes. Taken from a pool and given back there, since lists make one for every row. */
export class PropertySet implements AttributeSource {
  private static readonly pool: PropertySet[] = []

  /** What it was made with. */
  _data: AttributeRecord | null = null
  private readonly values = new Map<string, number>()
  /** What the records gave by themselves, and what the bonuses added. */
  private base: PropertySet | null = null
  private master: PropertySet | null = null
  private isIdle = false

  constructor(record?: AttributeRecord | null, times = 1) {
    if (!record) return
    this._data = record
    this.setProperty(record, times)
  }

  static create(): PropertySet {
    const set = PropertySet.pool.pop() ?? new PropertySet()
    set.isIdle = false
    return set
  }

  static recyle(set: PropertySet): void {
    set.reset()
    if (set.isIdle) return
    set.isIdle = true
    PropertySet.pool.push(set)
  }

  get power(): number {
    return calcPower(this)
  }

  get navitePower(): number {
    return calcPower(this, false)
  }

  getValue(key: string): number {
    return this.values.get(key) ?? 0
  }

  /** Adds the record as many times as told, raised by the bonus. `exact` reckons without the errors of binary fractions. */
  setProperty(record: AttributeRecord, times = 1, exact = false, bonus?: BonusRow | null): void {
    const own: Attributes = {}
    for (const key of propertyKeys) own[key] = read(record, key)
    const sum = withBonus(own, bonus, times, exact ? safeMultiply : undefined)
    for (const [key, value] of Object.entries(sum.total)) this.add(key, value)
    if (!bonus) return
    this.base ??= PropertySet.create()
    this.base.setProperty(sum.base)
    this.master ??= PropertySet.create()
    this.master.setProperty(sum.bonus)
  }

  /** For effects, which also give percentages: "atkper" beside "atk". */
  setPropertyWPer(record: AttributeRecord, times = 1, exact = false): void {
    for (const key of propertyKeys)
      for (const name of [key, `${key}per`]) {
        const value = read(record, name)
        if (value) this.add(name, exact ? Math.floor(safeMultiply(times, value)) : times * value)
      }
  }

  /** Rows to show: those that are not 0, or exactly the listed ones. */
  getPropertys(textColor?: number, keys?: readonly string[] | null): PropertyRowData[] {
    return this.rows(propertyKeys, textColor, keys)
  }

  getPropertysWPer(textColor?: number, keys?: readonly string[] | null): PropertyRowData[] {
    return this.rows(keysWPer, textColor, keys)
  }

  /** Those of the keys, by default of the record it was made with, which the caller's list then gets. */
  getNeedProperties(keys: string[] = []): { key: string; num: number | undefined }[] {
    if (!keys.length) keys.push(...Object.keys(this._data ?? {}).filter(isPropertyKey))
    return propertyKeys.filter((key) => keys.includes(key)).map((key) => ({ key, num: this.values.get(key) }))
  }

  /** Nothing before the first bonus. */
  getBaseProperty(): PropertySet | null {
    return this.base
  }

  getMasterProperty(): PropertySet | null {
    return this.master
  }

  getBasePropertyPower(): number {
    return this.base?.power ?? 0
  }

  getMasterPropertyPower(): number {
    return this.master?.power ?? 0
  }

  reset(): void {
    this._data = null
    this.values.clear()
    if (this.base) PropertySet.recyle(this.base)
    if (this.master) PropertySet.recyle(this.master)
    this.base = this.master = null
  }

  private add(key: string, value: number): void {
    this.values.set(key, this.getValue(key) + value)
  }

  private rows(from: readonly string[], textColor?: number, keys?: readonly string[] | null) {
    const shown = from.filter((key) => (keys ? keys.includes(key) : this.getValue(key)))
    return shown.map((key): PropertyRowData => {
      const row = { key, num: this.getValue(key) }
      return textColor === undefined ? row : { ...row, opts: { textColor } }
    })
  }
}

export function calcDataPower(record?: AttributeRecord | null): number {
  if (!record) return 0
  const set = PropertySet.create()
  set.setProperty(record)
  const { power } = set
  PropertySet.recyle(set)
  return power
}

/** Rows of the attributes that a record has, each with how much more another one has of it. */
export function comparedRows(record: AttributeRecord, other: AttributeRecord): PropertyRowData[] {
  return new PropertySet(record).getPropertys().map((row) => {
    const more = read(other, row.key) - row.num
    return more ? withNext(row, more) : row
  })
}
