/*
 * Describes as plain data when the badges for weapon, equipment and costumes are lit. A row names
 * its place and gate, the events or item ids that bear on it, and a test that gives the answer.
 * The tests are synchronous and keep no state of their own: a run reads the player, the bag, the
 * tables or the models anew. Where a row both counts items and asks whether the player owns one,
 * the same function supplies the ids to both.
 */
import { getIdsByEffectType, getIdsByType } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { getUserField } from '../../../core/player/userField'
import { ItemQuality } from '../../../core/view/format'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { getUnwornEquipList } from '../../../models/role/equipLists'
import { EquipSlot } from '../../../models/role/equipSlot'
import { FashionModel } from '../../../models/role/fashionModel'
import { tableRows } from '../../../models/tableRows'
import { FunKey } from '../../../shared/funKey'
import { FashionSex, WEAPON_ID } from '../../../shared/growth/kinds'
import { ItemEffectType, ItemType } from '../../../shared/itemKinds'
import { PropId } from '../../../shared/propIds'
import type { RedRow } from '../redRow'

/** What makes the player stronger now: the divine weapon, equipment and costumes. */

const ownsAny = (ids: readonly number[]) => ids.some((id) => PropModel.getNum(id) > 0)

// The weapon

export const ArmRed: RedRow = {
  feature: 'arm',
  fun: FunKey.arm,
  hears: ['user_arm_change', 'user_lv_change'],
  counts: [PropId.ArmIntensify],
  later: true,
  test: () => {
    const { arm, lv } = getUserField()
    const grades = tableRows.row('shenbing', WEAPON_ID)?.quality ?? []
    // Takes the current grade and the one after it: with arm at 3, the entries at indexes 3 and 4.
    // At the last grade next is undefined, and a missing table row gives an empty list, so both
    // cases end in false.
    const [now, next] = grades.slice(arm, arm + 2)
    // The level limit comes from the next grade, but the price from the current one. Both are
    // checked for existence before their fields are read.
    return !!now && !!next && lv >= next.lvLimit && PropModel.hasEnough(PropId.ArmIntensify, now.need)
  },
}

const treasures = () => getIdsByEffectType(ItemEffectType.qizhen)

export const ArmBookRed: RedRow = {
  feature: 'arm',
  fun: FunKey.tujian,
  hears: ['Booty.getList'],
  counts: treasures,
  later: true,
  test: () =>
    ownsAny(treasures()) || ArmBookModel.getList().some((entry) => entry.isRed() || entry.isNewRed()),
}

const skinItems = () => getIdsByType(ItemType.armSkin)

export const ArmSkinRed: RedRow = {
  feature: 'arm',
  fun: FunKey.armSkin,
  counts: skinItems,
  test: () => ownsAny(skinItems()),
}

// Equipment

export const EquipWearRed: RedRow = {
  feature: 'role',
  fun: FunKey.equipStrength,
  hears: [
    ...(['Equip.getList', 'user_lv_change', 'user_equip_change'] as const),
    ...(['equip_entry_unlock', 'check_best_equip'] as const),
  ],
  later: true,
  test: () => EquipSlot.getList().some(({ redDress }) => redDress),
}

export const EquipStrengthRed: RedRow = {
  feature: 'role',
  fun: FunKey.equipStrength,
  hears: ['user_equip_change', 'equip_strength_up'],
  counts: [PropId.qianghuashi, PropId.sc],
  later: true,
  test: () => EquipSlot.strengthModel.redStrength,
}

export const EquipBreakRed: RedRow = {
  feature: 'role',
  fun: FunKey.equipStrength,
  hears: ['Equip.getList', 'user_lv_change', 'user_equip_change'],
  later: true,
  // The comparison is strict, so a spare piece of purple quality does not light the badge.
  test: () => getUnwornEquipList(true).some(({ quality }) => quality < ItemQuality.PURPLE),
}

export const EquipGemRed: RedRow = {
  feature: 'role',
  fun: FunKey.gem,
  hears: ['user_equip_change'],
  counts: () => getIdsByEffectType(ItemEffectType.gem),
  later: true,
  test: () => EquipSlot.getList().some(({ redGem }) => redGem),
}

export const FashionRed: RedRow = {
  feature: 'role',
  fun: FunKey.equip,
  hears: ['Fashion.getList'],
  counts: () => getIdsByEffectType(ItemEffectType.fashion),
  later: true,
  // Pools the costumes of the player's own sex with the mixed ones. An id without a model is
  // skipped, and a costume with limitScene set does not count, even if it is new or can be
  // activated.
  test: () =>
    [getUserField('sex'), FashionSex.MIXED]
      .flatMap((sex) => FashionModel.getFashionByType(0, 0, sex))
      .map((id) => FashionModel.get(id))
      .some((model) => model && !model.conf?.limitScene && (model.canActive || model.data?.new)),
}
