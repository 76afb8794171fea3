import { tr } from '../../../framework/data/locale'
import { PropModel } from '../../core/items/propModel'
import { safeMultiply } from '../../shared/decimalMath'
import type { WeaponSkinRow } from '../../shared/growth/rows/shenbingSkin'
import { type AttributeKey, propertyKeys, type WithBonus, withBonus } from '../../shared/power'
import { tableRows } from '../tableRows'
import { getArmMasterLevel } from './armDataManager'

/** Skins of this kind bring something else than power. */
export const POWERLESS = 3

/** With what the mastery of the weapon adds. */
export const skinAttributes = (skin: object): WithBonus =>
  withBonus(skin, tableRows.row('shenbing_master', getArmMasterLevel()))

/** The same for a list. */
export function skinRows(skin: object): { key: AttributeKey; num: number }[] {
  const { total } = skinAttributes(skin)
  return propertyKeys.flatMap((key) => (total[key] ? { key, num: total[key] } : []))
}

const percent = ({ salaryValue = 0 }: WeaponSkinRow) => `${safeMultiply(100, salaryValue)}%`

/** What the monsters of a thing leave more of it, in short. */
export const salaryLine = (skin: WeaponSkinRow): string =>
  `${PropModel.getName(skin.salary!)}+${percent(skin)}`

/** The same in a sentence; nothing for other skins. */
export const salaryText = (skin: WeaponSkinRow): string =>
  skin.salary ? tr('main@monFashionTip', { name: PropModel.getName(skin.salary), count: percent(skin) }) : ''
