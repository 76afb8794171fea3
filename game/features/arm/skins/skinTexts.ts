/*
 * Puts the worth and the wear of a weapon skin into figures and words. skinFigures sets the skin's
 * own power beside what mastery adds, and wearText picks its wording by whether the row has a
 * salary.
 */
import { tr } from '../../../../framework/data/locale'
import { PropModel } from '../../../core/items/propModel'
import { getSectName } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { ArmSkinModel } from '../../../models/arm/armSkinModel'
import { skinAttributes } from '../../../models/arm/skinWorth'
import type { WeaponSkinRow } from '../../../shared/growth/rows/shenbingSkin'
import { powerOf } from '../../../shared/power'
import { type Figure, figure } from '../../../ui/widgets/powerFigures'

/** What a skin's power is made of. */
export function skinFigures(skin: object, own: string): Figure[] {
  // The two parts are turned into power separately, so each can stand in a figure of its own; own
  // is the text key of the first.
  const { base, bonus } = skinAttributes(skin)
  // Without a current mastery the percentages read 0%, and the list keeps its five entries.
  const { atkPer = 0, defPer = 0, hpPer = 0 } = ArmDataManager.Instance.ArmMasterC ?? {}
  return [
    figure(own, powerOf(base)),
    figure('arm@masterAtk', `${atkPer}%`),
    figure('arm@masterDef', `${defPer}%`),
    figure('arm@masterHp', `${hpPer}%`),
    figure('arm@masterPower', powerOf(bonus)),
  ]
}

/** What wears a skin down. */
export const wearText = ({ salary, killMoster = 0 }: WeaponSkinRow): string =>
  salary
    ? tr('arm@info8', { name: PropModel.getName(salary), killMoster })
    : tr('arm@info1', { v1: getSectName(getUserField('group')), v2: ArmSkinModel.wearCost })
