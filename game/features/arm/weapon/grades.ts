import { tr } from '../../../../framework/data/locale'
import { PropModel } from '../../../core/items/propModel'
import { getUserField } from '../../../core/player/userField'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { tableRows } from '../../../models/tableRows'
import { WEAPON_ID } from '../../../shared/growth/kinds'
import type { WeaponGradeRow, WeaponMasterRow } from '../../../shared/growth/rows/shenbing'
import { type AttributeKey, type WithBonus, withBonus } from '../../../shared/power'
import { PropId } from '../../../shared/propIds'

/** What a grade of the weapon is worth, as players see it. */
const weaponKeys: readonly AttributeKey[] = ['atk', 'perCrit', 'critHurt']

export const gradeRows = (): WeaponGradeRow[] => tableRows.row('shenbing', WEAPON_ID)?.quality ?? []

export const masterRow = (tier: number): WeaponMasterRow | undefined => tableRows.row('shenbing_master', tier)

export const attributeRows = ({ total }: WithBonus): { key: string; num: number }[] =>
  weaponKeys.map((key) => ({ key, num: total[key] ?? 0 }))

/** With the tier that the grade belongs to; one ahead lets players see what they work for. */
export function attributesOf(grade: WeaponGradeRow): WithBonus {
  const { curArmMaster, nextArmMaster } = ArmDataManager.Instance
  const isAhead = grade.lv >= (gradeRows()[nextArmMaster]?.lv ?? 0)
  return withBonus(grade, masterRow(isAhead ? nextArmMaster : curArmMaster))
}

/** The level is the same before and after the weapon changes its form. */
export function wayTo(tier: number): string {
  const rows = gradeRows()
  const [now, then] = [rows[getUserField('arm')]!, rows[tier]!]
  const isOnlyForm = now.lv !== then.lv && now.showLv === then.showLv
  return isOnlyForm ? tr('arm@info6') : `${now.showLv}/${then.showLv}`
}

interface WeaponStep {
  /** Of the spirit that it takes; 0 where the weapon changes its form. */
  need: number
  has: number
  /** Of the player. */
  level: number
  isLevelReached: boolean
  isPossible: boolean
}

/** The next step of the player's weapon; nothing at its last grade. */
export function nextStep(): WeaponStep | undefined {
  const grade = getUserField('arm')
  const [now, next] = gradeRows().slice(grade, grade + 2)
  if (!now || !next) return undefined
  const has = PropModel.getNum(PropId.ArmIntensify)
  const isLevelReached = getUserField('lv') >= next.lvLimit
  const isPossible = isLevelReached && has >= now.need
  return { need: now.need, has, level: next.lvLimit, isLevelReached, isPossible }
}
