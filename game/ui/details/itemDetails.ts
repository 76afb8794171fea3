/**
 * What an item is: `propItemClick(record)` opens the box that suits it, one of this folder. Attributes stand in lists
 * of `PropertyRowItem`, with the skin "PropertyStripSkin" on paper and "PropertyNightSkin" on dark ground;
 * `comparedRows` and `withNext` add what would come on top.
 */

import { getItemRow } from '../../core/items/itemTables'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { EquipPropModel, hiddenEntries } from '../../models/role/equipPropModel'
import { FashionModel } from '../../models/role/fashionModel'
import { findRow } from '../../models/tableRows'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import type { ItemRow } from '../../shared/tables'
import { type ItemRecord, type PropItemData, wrapEquipPropData } from '../items/propItemData'
import { ArmSkinTipView } from './armSkinTipView'
import { EquipDetailPanel } from './equipDetailPanel'
import { FashionTipView } from './fashionTipView'
import { GemDetailPanel } from './gemDetailPanel'
import { MijiTipView } from './mijiTipView'
import { RelationshipCardBox } from './relationshipCardBox'
import { TitleRushTopBox } from './titleRushTopBox'

type Way = [suits: (item: ItemRow) => boolean, open: (item: ItemRow, record: PropItemData) => unknown]

const ofType =
  (wanted: number) =>
  ({ type }: ItemRow) =>
    type === wanted
const withEffect =
  (wanted: number) =>
  ({ effectType }: ItemRow) =>
    effectType === wanted

/** The first that suits counts. */
const ways: Way[] = [
  [ofType(ItemType.equip), showEquipment],
  [ofType(ItemType.title), () => TitleRushTopBox.show()],
  [ofType(ItemType.armSkin), ({ id }) => ArmSkinTipView.show(id)],
  [withEffect(ItemEffectType.gem), ({ id }) => GemDetailPanel.show(id)],
  [ofType(ItemType.miji), ({ id }) => MijiTipView.show(id)],
  [
    ({ type, effectType }) => type === ItemType.autoUseLoveItem || effectType === ItemEffectType.partner,
    (_item, record) => RelationshipCardBox.show(record),
  ],
  [ofType(ItemType.qizhen), ({ id }, { source }) => OpenModule.openArm('detail', id, source)],
  [
    ({ type, value }) => type === ItemType.consumables && isTreasure(Number(value)),
    ({ value }, { source }) => OpenModule.openArm('detail', Number(value), source),
  ],
  [withEffect(ItemEffectType.specialnaijiu), showRepaired],
  [() => true, showInBag],
]

const isTreasure = (id: number) => id > 0 && ArmBookModel.getPropType(id) === ArmBookPropType.FULL

/** What was changed into something else shows what it has become. */
export function showItemDetails(record: ItemRecord): void {
  const { propId, toId, cId, opts } = record as PropItemData
  const id = toId || propId || cId
  const item = id && !opts?.pbDetail ? getItemRow(id) : null
  if (item) ways.find(([suits]) => suits(item))![1](item, wrapEquipPropData(record) as PropItemData)
}

function showEquipment({ id }: ItemRow, record: ItemRecord): void {
  const piece = record instanceof EquipPropModel ? record : previewOf(id, record as PropItemData)
  if (piece) EquipDetailPanel.show(piece, false, false)
}

/** A piece as it may be found at the least. */
function previewOf(eId: number, record: PropItemData): EquipPropModel | null {
  const [attributes] = findRow('equip', eId)?.attr ?? []
  if (!attributes) return null
  const { quality: qlty, range } = attributes
  const entries = hiddenEntries(qlty)
  return new EquipPropModel().init({
    ...record,
    cId: 0,
    eId,
    coe: Number(range.split(',')[0]),
    qlty,
    entries,
  })
}

/** Some things restore the durability of others, and show those: skins of the weapon, costumes, manuals. */
function showRepaired({ id, value }: ItemRow): void {
  const [kind, target = '', durability = ''] = String(value).split('~')
  if (kind === '1') ArmSkinTipView.show(Math.trunc(Number(target)), false, Math.trunc(Number(durability)))
  else if (kind === '2') {
    const costumes = target.split('|').map(Number)
    const own = costumes.find((costume) => FashionModel.get(costume)?.c?.sex === getUserField('sex'))
    if (own) FashionTipView.show(own)
  } else if (kind === '3') MijiTipView.show(id)
}

function showInBag(_item: ItemRow, record: PropItemData): void {
  const isMoney = record.toId && getItemRow(record.toId)?.type === ItemType.currency
  void OpenModule.openBag('bagdetail', isMoney ? { propId: record.toId } : record)
}

/** Bags show costumes in their own way. False when the item stands for none. */
export function showCostume(itemId: number): boolean {
  const costume = FashionModel.itemToId(itemId)
  if (costume) FashionTipView.show(costume)
  return !!costume
}
