import { BROWN, DEEP_GREEN, GREEN } from '../../core/view/colours'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'
import { PropertyRowItem } from '../../ui/items/propertyRowItem'

const keys = ['atkPer', 'defPer', 'hpPer'] as const

/** What a position adds to an attribute, in percent. */
interface PositionBonus {
  key: (typeof keys)[number]
  value: number
  /** More than the position below gives. */
  up?: number
}

/** Percentages of rows about attributes are counted so. */
const PERCENT = 100

/** With the position below it, when the player has yet to reach it or has just done so. */
export const bonusesOf = (row: PositionRow, below?: PositionRow | null): PositionBonus[] =>
  keys.map((key) => ({ key, value: row[key], up: below ? row[key] - below[key] : undefined }))

const attributeOf = ({ key }: PositionBonus) => key.slice(0, -'Per'.length)

/** Green while it is still to come. */
export class PositionAttrItem extends PropertyRowItem {
  override onDataUpdate(bonus: any, name: string): void {
    if (!bonus) return
    const { value, up } = bonus as PositionBonus
    const textColor = up === undefined ? BROWN : DEEP_GREEN
    const opts = { addPlusSign: true, showPercent: true, textColor }
    super.onDataUpdate({ key: attributeOf(bonus), num: PERCENT * value, opts }, name)
  }
}

/** With what has just been gained behind it. */
export class PositionAttrUpItem extends PropertyRowItem {
  override onDataUpdate(bonus: any, name: string): void {
    if (!bonus) return
    const { value, up = 0 } = bonus as PositionBonus
    const opts = { addPlusSign: true, showPercent: true, nextValue: PERCENT * up, nextTextColor: GREEN }
    super.onDataUpdate({ key: attributeOf(bonus), num: PERCENT * value, opts }, name)
  }
}
