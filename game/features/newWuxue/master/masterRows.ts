/*
 * Turns a tier's shares of atk, def and hp into rows for a property list.
 */
import type { PropertyRowData, PropertyRowOptions } from '../../../core/attributes/propertyRows'
import type { SkillMasterRow } from '../../../shared/growth/rows/skill'
import { percentOf } from '../../../shared/power'

/** What a tier adds to the books, in percent. */
export function bonusRows(tier: SkillMasterRow, textColor?: number): PropertyRowData[] {
  return (['atk', 'def', 'hp'] as const).map((key) => {
    const opts: PropertyRowOptions = { textColor, addPlusSign: true, showPercent: true }
    // A result of 0.05 from percentOf becomes 5, shown with plus and percent signs.
    return { key, num: 100 * percentOf(key, tier), opts }
  })
}
