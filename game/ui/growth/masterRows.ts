/*
 * Turns the shares a tier adds into rows for a property list, leaving out attributes it adds
 * nothing to.
 */
import type { PropertyRowData, PropertyRowOptions } from '../../core/attributes/propertyRows'
import { GREEN } from '../../core/view/colours'
import { type BonusRow, percentOf, propertyKeys } from '../../shared/power'

const gain: PropertyRowOptions = { nextTextColor: GREEN, nextStrokeColor: 0x153530 }

/** What a tier adds to attributes, in percent. */
export function bonusRows(tier: BonusRow, textColor?: number): PropertyRowData[] {
  return propertyKeys.flatMap((key) => {
    const percent = percentOf(key, tier)
    if (!percent) return []
    return [{ key, num: percent * 100, opts: { textColor, addPlusSign: true, showPercent: true } }]
  })
}

/** The same with what has come since the tier before. */
export function risenRows(tier: BonusRow, before?: BonusRow): PropertyRowData[] {
  return bonusRows(tier).map((row) => {
    // The row shows the whole bonus and beside it only the increase: 0.05 after 0.03 gives 5 and
    // about 2. Without a tier before, all of it counts as increase.
    const known = before ? percentOf(row.key as Parameters<typeof percentOf>[0], before) * 100 : 0
    return { ...row, opts: { ...row.opts, ...gain, nextValue: row.num - known } }
  })
}
