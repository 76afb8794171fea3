/*
 * Wraps a native Date together with a language and offers calendar arithmetic, comparison and
 * texts on top of it. Texts come in through parseText or parseTemplate and go out through
 * formatDate or the table of distances. Calendar changes take the parts from toArray, alter them
 * and let combine build a new Date, while the private method with carries the language over.
 * unitName brings the spellings of a unit to one form before any method acts on it. The default
 * language is shared: a moment picks it up when it is built, and a later change of default does
 * not reach it.
 */
import {
  chinese,
  type DateLocale,
  english,
  knownName,
  localeOf,
  type RelativeKey,
  setCurrentLocale,
} from './dateLocales'
import { combine, type DateParts, formatDate, parseTemplate, parseText } from './dateTemplates'

type DateValue = DataTime | Date | number | string | null | undefined

/**
 * Case matters here: M is a month, m a minute.
 */
const shortUnits: Record<string, string> = {
  y: 'year',
  M: 'month',
  w: 'week',
  d: 'day',
  h: 'hour',
  m: 'minute',
  s: 'second',
  ms: 'millisecond',
}

export const dayUnit = 'day'

/** In the order of a date's parts. */
const units = ['year', 'month', 'day', 'hour', 'minute', 'second', 'millisecond']
/**
 * What the parts below a unit fall back to; the month counts from 0 but the day from 1.
 */
const unitStarts: DateParts = [0, 0, 1, 0, 0, 0, 0]
const unitMs: Record<string, number> = { second: 1000, minute: 60_000, hour: 3_600_000 }

/**
 * Short names are looked up first, so "ms" is found before its s could be cut off; "Days" becomes
 * "day". An unknown name comes back as it is, and the callers decide what to do with it.
 */
function unitName(unit: string): string {
  return Object.hasOwn(shortUnits, unit) ? shortUnits[unit] : unit.toLowerCase().replace(/s$/, '')
}

/** Up to which number a distance is told in which words; without a unit it is the one measured before. */
const distances: [key: RelativeKey, limit: number, unit?: string][] = [
  ['s', 44, 'second'],
  ['m', 89],
  ['mm', 44, 'minute'],
  ['h', 89],
  ['hh', 21, 'hour'],
  ['d', 35],
  ['dd', 25, 'day'],
  ['M', 45],
  ['MM', 10, 'month'],
  ['y', 17],
  ['yy', Number.POSITIVE_INFINITY, 'year'],
]

/** A moment in this device's time that never changes: what would change it gives a new one. */
export class DataTime {
  static readonly _en = english

  /**
   * A Date can be changed by whoever holds it, so toDate hands out a copy and no method here calls
   * a setter on this one.
   */
  private readonly date: Date
  private language: string

  /**
   * Undefined means now, null an invalid moment. The locale counts only for a text with a
   * template; a copied DataTime keeps its own language.
   */
  constructor(value?: DateValue, template?: string, locale?: string) {
    this.language = value instanceof DataTime ? value.language : knownName()
    if (value === undefined) this.date = new Date()
    else if (value === null) this.date = new Date(Number.NaN)
    else if (typeof value !== 'string') this.date = new Date(value.valueOf())
    else if (!template) this.date = parseText(value)
    else {
      // Set before parsing, because month names in the text are looked up in this language.
      this.language = knownName(locale)
      this.date = parseTemplate(value, template, localeOf(this.language))
    }
  }

  static parse(value?: DateValue, template?: string, locale?: string): DataTime {
    return new DataTime(value, template, locale)
  }

  static isDataTime(value: unknown): value is DataTime {
    return value instanceof DataTime
  }

  /** Takes in a language, or finds a known one, and makes it the one of new moments. */
  static locale(locale: string | DateLocale, makeDefault = true): string {
    // A language object is registered even when it is not to become the default.
    const name = knownName(locale)
    if (makeDefault) setCurrentLocale(name)
    return name
  }

  locale(locale: string | DateLocale): DataTime {
    const copy = this.clone()
    copy.language = knownName(locale)
    return copy
  }

  /**
   * The constructor would give a Date or number the default language, so this moment's own is put
   * back.
   */
  private with(value: Date | number): DataTime {
    const next = new DataTime(value)
    next.language = this.language
    return next
  }

  isValid(): boolean {
    return !Number.isNaN(this.valueOf())
  }

  valueOf(): number {
    return this.date.getTime()
  }

  unix(): number {
    return Math.floor(this.valueOf() / 1000)
  }

  /** Minutes from local time to UTC: −480 eight hours east of it. */
  utcOffset(): number {
    return this.date.getTimezoneOffset()
  }

  year(): number {
    return this.date.getFullYear()
  }

  /** From 0. */
  month(): number {
    return this.date.getMonth()
  }

  /** From 0, Sunday. */
  weekday(): number {
    return this.date.getDay()
  }

  /** Of the month. */
  day(): number {
    return this.date.getDate()
  }

  hour(): number {
    return this.date.getHours()
  }

  minute(): number {
    return this.date.getMinutes()
  }

  second(): number {
    return this.date.getSeconds()
  }

  millisecond(): number {
    return this.date.getMilliseconds()
  }

  daysInMonth(): number {
    // Day 0 of the next month is the last day of this one; in December, month 12 rolls over into
    // January.
    return new Date(this.year(), this.month() + 1, 0).getDate()
  }

  isSame(other: DateValue): boolean {
    return this.valueOf() === new DataTime(other).valueOf()
  }

  isBefore(other: DateValue): boolean {
    return this.valueOf() < new DataTime(other).valueOf()
  }

  isAfter(other: DateValue): boolean {
    return this.valueOf() > new DataTime(other).valueOf()
  }

  /**
   * The bounds may come in either order, and neither belongs to the range.
   */
  isBetween(a: DateValue, b: DateValue): boolean {
    return (this.isAfter(a) && this.isBefore(b)) || (this.isAfter(b) && this.isBefore(a))
  }

  startOf(unit: string): DataTime {
    const name = unitName(unit)
    if (name === 'week') return this.set('weekday', 0).startOf('day')
    const at = units.indexOf(name)
    if (at < 0) return this.clone()
    // For "month" the index is 1: year and month stay, the day becomes 1 and the time zero.
    const parts = this.toArray().map((part, i) => (i <= at ? part : unitStarts[i]))
    return this.with(combine(parts as DateParts))
  }

  /** Its last millisecond. */
  endOf(unit: string): DataTime {
    const name = unitName(unit)
    // Unknown units must leave here: startOf and add would return plain copies, and the
    // subtraction below would still move the moment by 1 ms.
    if (name !== 'week' && !units.includes(name)) return this.clone()
    return this.with(this.startOf(name).add(1, name).valueOf() - 1)
  }

  set(unit: string, value: number): DataTime {
    const name = unitName(unit)
    // May leave the month: for Monday, 1 March 2021 and value 0 the day becomes 1 + 0 − 1 = 0,
    // which combine turns into 28 February.
    if (name === 'weekday') return this.set('day', this.day() + value - this.weekday())
    const at = units.indexOf(name)
    // Nothing is clamped, unlike in add: month 1 set on 31 January 2021 gives 3 March.
    return at < 0 ? this.clone() : this.with(combine(this.toArray().with(at, value) as DateParts))
  }

  add(amount: number | string, unit: string): DataTime {
    // Amounts may be texts; without the conversion, adding one to a part would join digits instead
    // of summing.
    const count = Number(amount)
    const name = unitName(unit)
    if (name === 'week') return this.add(7 * count, 'day')
    const at = units.indexOf(name)
    if (at < 0) return this.clone()
    const moved = (from: DataTime) => from.set(name, from.toArray()[at] + count)
    if (at > 1) return moved(this)
    // Months differ in length: the 31st stays within the next one.
    const month = moved(this.set('day', 1))
    // 31 January 2021 plus one month goes through 1 February and ends on min(31, 28), the 28th.
    return month.set('day', Math.min(this.day(), month.daysInMonth()))
  }

  subtract(amount: number | string, unit: string): DataTime {
    return this.add(-Number(amount), unit)
  }

  format(template = 'YYYY-MM-DDTHH:mm:ssZ'): string {
    // Names of months and weekdays cannot be found for what is no date.
    return this.isValid() ? formatDate(this.date, template, localeOf(this.language)) : this.toString()
  }

  diff(other: DateValue, unit = 'millisecond', asFloat = false): number {
    const difference = this.exactDiff(new DataTime(other), unitName(unit))
    // Nothing is left of a minus before zero.
    return asFloat ? difference : Math.trunc(difference) + 0
  }

  private exactDiff(other: DataTime, unit: string): number {
    const ms = this.valueOf() - other.valueOf()
    // Days across a change of the clocks are still whole ones.
    const shift = 60_000 * (this.utcOffset() - other.utcOffset())
    if (unit === 'year') return this.monthDiff(other) / 12
    if (unit === 'quarter') return this.monthDiff(other) / 3
    if (unit === 'month') return this.monthDiff(other)
    if (unit === 'week') return (ms - shift) / 604_800_000
    if (unit === 'day') return (ms - shift) / 86_400_000
    // Milliseconds and unknown units have no entry and are divided by 1.
    return ms / (unitMs[unit] ?? 1)
  }

  /** Parts of a month count by the length of the real one they lie in. */
  private monthDiff(other: DataTime): number {
    // Counted from this moment to the other, so the sign is turned round at the end.
    const whole = 12 * (other.year() - this.year()) + (other.month() - this.month())
    const anchor = this.add(whole, 'month')
    // Anchor and neighbour enclose the month in which the other moment lies. For 15 March less 1
    // February 2021, whole is −1, the anchor 15 February and the neighbour 15 January, 31 days
    // apart: the result is 1 + 14/31.
    const neighbour = this.add(whole + (other.isBefore(anchor) ? -1 : 1), 'month')
    return -(whole + (other.valueOf() - anchor.valueOf()) / Math.abs(anchor.valueOf() - neighbour.valueOf()))
  }

  /** In words, how far this lies from the other moment; languages without such words borrow the Chinese ones. */
  fromTo(other: DateValue, withoutSuffix = false, reversed = false): string {
    // Built once, so that an undefined other, meaning now, stays the same moment for every unit
    // tried.
    const there = new DataTime(other)
    const texts = localeOf(this.language).relativeTime ?? chinese.relativeTime
    let difference = 0
    for (const [key, limit, unit] of distances) {
      if (unit) difference = reversed ? there.diff(this, unit, true) : this.diff(there, unit, true)
      // Rounded up: 100 seconds are 1.67 minutes and are told as 2.
      const count = Math.ceil(Math.abs(difference))
      // Negated on purpose of NaN: no comparison with it holds, so an invalid moment passes every
      // row and ends as an empty text.
      if (!(count <= limit)) continue
      const text = texts[key].replace('%d', String(count))
      // A difference of exactly zero takes the past form.
      return withoutSuffix ? text : texts[difference > 0 ? 'future' : 'past'].replace('%s', text)
    }
    return ''
  }

  from(other: DateValue, withoutSuffix = false): string {
    return this.fromTo(other, withoutSuffix)
  }

  to(other: DateValue, withoutSuffix = false): string {
    return this.fromTo(other, withoutSuffix, true)
  }

  fromNow(withoutSuffix = false): string {
    return this.from(undefined, withoutSuffix)
  }

  toNow(withoutSuffix = false): string {
    return this.to(undefined, withoutSuffix)
  }

  clone(): DataTime {
    return new DataTime(this)
  }

  toDate(): Date {
    return new Date(this.valueOf())
  }

  /**
   * The order must match units and unitStarts, since indexes into those are used on this array.
   */
  toArray(): number[] {
    const { date } = this
    return [
      date.getFullYear(),
      date.getMonth(),
      date.getDate(),
      date.getHours(),
      date.getMinutes(),
      date.getSeconds(),
      date.getMilliseconds(),
    ]
  }

  toObject(): Record<string, number> {
    const names = ['years', 'months', 'date', 'hours', 'minutes', 'seconds', 'milliseconds']
    return Object.fromEntries(this.toArray().map((part, i) => [names[i], part]))
  }

  toISOString(): string {
    // Date's own toISOString throws for an invalid date; toString gives "Invalid Date".
    return this.isValid() ? this.date.toISOString() : this.toString()
  }

  toJSON(): string {
    return this.toISOString()
  }

  toString(): string {
    return this.date.toUTCString()
  }
}
