/*
 * Chooses the detail view for a tapped bag record by going from the most special case to the
 * general one. Each match returns at once, so the order of the checks decides.
 */
import { OpenModule } from '../../core/openers/openModule'
import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { EquipPropModel } from '../../models/role/equipPropModel'
import { FashionModel } from '../../models/role/fashionModel'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { EquipDetailPanel } from '../../ui/details/equipDetailPanel'
import { FashionTipView } from '../../ui/details/fashionTipView'
import { GemDetailPanel } from '../../ui/details/gemDetailPanel'
import { PropItemSource } from '../../ui/items/propItemData'
import type { BagRecord } from './bagItemCell'
import { BagChooseBox } from './item/bagChooseBox'
import { BagDetailBox } from './item/bagDetailBox'

/** What somebody who owns a thing can do with it. The same thing elsewhere only tells what it is. */
export function openBagItem(record: BagRecord): unknown {
  // Fillers of the last row carry a tId and do nothing when tapped.
  if ('tId' in record) return undefined
  if (record instanceof EquipPropModel) return EquipDetailPanel.show(record, true)
  const { propId, type, effectType, c } = record
  if (effectType === ItemEffectType.gem) return GemDetailPanel.show(propId, { isBag: true, operable: true })
  // Consumables that are neither a full arm book nor a known costume fall through to the checks
  // below.
  if (type === ItemType.consumables) {
    if (ArmBookModel.getPropType(Number(c?.value)) === ArmBookPropType.FULL)
      return OpenModule.openArm('detail', propId, PropItemSource.BAG)
    const costume = FashionModel.itemToId(propId)
    // An item may name no costume, or one that FashionModel does not have; both end in the
    // ordinary boxes.
    if (costume && FashionModel.get(costume)) return FashionTipView.show(costume)
  }
  if (effectType === ItemEffectType.optional) return BagChooseBox.show(propId)
  return BagDetailBox.show(record)
}
