import { getItemRow } from '../../core/items/itemTables'
import { ItemQuality } from '../../core/view/format'
import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { FashionModel } from '../../models/role/fashionModel'
import { ItemType } from '../../shared/itemKinds'
import { type PropItemData, PropItemSource } from './propItemData'

const bestFirstRecharge = new Set([120024, 121024, 122049])
const alwaysPrecious = 975

/** The costume that an item stands for. */
export function costumeOf(itemId: number): FashionModel | null {
  const id = FashionModel.itemToId(itemId)
  return id ? FashionModel.get(id) : null
}

/** Of the item's own number, whatever it was changed into; kind and quality are those that the cell shows. */
export function isPrecious(record: PropItemData, itemId: number, type: number, quality: number): boolean {
  if (record.source === PropItemSource.FIRST_RECHARGE_PANEL) {
    if (bestFirstRecharge.has(itemId)) return true
  } else if (itemId === alwaysPrecious) return true
  const isTreasure = treasureGleams(itemId, quality) ?? treasureGleams(getItemRow(itemId)?.value, quality)
  if (isTreasure !== undefined) return isTreasure
  if (quality >= ItemQuality.ORANGE || type === ItemType.armSkin || type === ItemType.miji) return true
  return (type === ItemType.equip && quality >= ItemQuality.GOLD) || costumeOf(itemId) !== null
}

/** Treasures of the collection from purple on, and chips never. Nothing for what does not belong to it. */
function treasureGleams(itemId: number | string | undefined, quality: number): boolean | undefined {
  const kind = itemId ? ArmBookModel.getPropType(Number(itemId)) : ArmBookPropType.OTHER
  if (kind === ArmBookPropType.OTHER) return undefined
  return kind === ArmBookPropType.FULL && quality >= ItemQuality.PURPLE
}
