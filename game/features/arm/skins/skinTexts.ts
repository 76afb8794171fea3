import { tr } from '../../../../framework/data/locale'
import { PropModel } from '../../../core/items/propModel'
import { getSectName } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { ArmSkinModel } from '../../../models/arm/armSkinModel'
import { safeMultiply } from '../../../shared/decimalMath'
import type { WeaponSkinRow } from '../../../shared/growth/rows/shenbingSkin'
import { powerOf, type WithBonus, withBonus } from '../../../shared/power'
import { type Figure, figure } from '../../../ui/widgets/powerFigures'

/** With what the mastery of the weapon adds. */
export const skinAttributes = (skin: object): WithBonus => withBonus(skin, ArmDataManager.Instance.ArmMasterC)

/** What a skin's power is made of. */
export function skinFigures(skin: object, own: string): Figure[] {
  const { base, bonus } = skinAttributes(skin)
  const { atkPer = 0, defPer = 0, hpPer = 0 } = ArmDataManager.Instance.ArmMasterC ?? {}
  return [
    figure(own, powerOf(base)),
    figure('arm@masterAtk', `${atkPer}%`),
    figure('arm@masterDef', `${defPer}%`),
    figure('arm@masterHp', `${hpPer}%`),
    figure('arm@masterPower', powerOf(bonus)),
  ]
}

const percent = ({ salaryValue = 0 }: WeaponSkinRow) => `${safeMultiply(100, salaryValue)}%`

/** What the monsters of a thing leave more of it, in short. */
export const salaryLine = (skin: WeaponSkinRow): string =>
  `${PropModel.getName(skin.salary!)}+${percent(skin)}`

/** The same in a sentence, and what wears the skin down. */
export function wearTexts(skin: WeaponSkinRow): { wear: string; salary: string } {
  if (!skin.salary) {
    const names = { v1: getSectName(getUserField('group')), v2: ArmSkinModel.wearCost }
    return { wear: tr('arm@info1', names), salary: '' }
  }
  const name = PropModel.getName(skin.salary)
  return {
    wear: tr('arm@info8', { name, killMoster: skin.killMoster ?? 0 }),
    salary: tr('main@monFashionTip', { name, count: percent(skin) }),
  }
}
