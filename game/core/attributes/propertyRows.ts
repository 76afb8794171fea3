import type { Disposable } from '../../../framework/runtime/disposable'
import { BROWN, DEEP_GREEN } from '../view/colours'

/** How a row about an attribute is drawn. */
export interface PropertyRowOptions {
  /** Of the name and the value. */
  textColor?: number
  /** The value is hundredths of a percent, whatever the attribute. */
  showPercent?: boolean
  /** What the next level adds. */
  nextValue?: number
  nextTextColor?: number
  nextStrokeColor?: number
  addColonSign?: boolean
  addPlusSign?: boolean
  /** The view that the explanation of the icon ends with, in the row's place. */
  innerSkin?: { disposeArr: Disposable[] }
}

export interface PropertyRowData {
  key: string
  num: number
  /** Shown in place of the value. */
  specStr?: string
  /** A name of its own. */
  custom?: { name?: string }
  opts?: PropertyRowOptions
}

const ownOptions: PropertyRowOptions = { addPlusSign: true, textColor: BROWN }

export function setPropertyOpts<T extends { opts?: PropertyRowOptions }>(rows: T[], opts = ownOptions): T[] {
  for (const row of rows) row.opts = opts
  return rows
}

const gain: PropertyRowOptions = { nextTextColor: DEEP_GREEN, nextStrokeColor: 0x153530 }

/** The row with what would come on top behind its value. */
export function withNext<T extends PropertyRowData>(row: T, nextValue: number): T {
  return { ...row, opts: { ...row.opts, ...gain, nextValue } }
}

/** These hold tenths of a percent. */
const percentKeys = new Set(['perHit', 'perDodge', 'perCrit', 'critHurt', 'pvpHurt', 'pvpHarmless'])
/** Critical hits do at least the damage of others; the record only holds what comes on top. */
const critBase = 1000

/** `raw` leaves out what every player has anyway, as differences must. */
export function formatPropertyValue(value: number, asPercent = false, key = '', raw = false): string {
  if (asPercent) return percentText(value / 100)
  if (!percentKeys.has(key)) return String(value)
  return percentText((key === 'critHurt' && !raw ? value + critBase : value) / 10)
}

function percentText(value: number): string {
  return `${value === Math.trunc(value) && Math.abs(value) < 2 ** 31 ? value : value.toFixed(2)}%`
}
