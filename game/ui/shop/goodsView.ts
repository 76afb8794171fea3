import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { PropertySet } from '../../core/attributes/propertySet'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { show } from '../../core/util/display'
import { paperColour } from '../../core/view/format'
import { EquipSlot } from '../../models/role/equipSlot'
import { tableRows } from '../../models/tableRows'
import { PropId } from '../../shared/propIds'
import type { PropItemComp } from '../items/propItemComp'
import { type ShopItem, UNLIMITED } from './shopItem'

interface PriceView {
  img_cost: Image
  lbl_cost: Label
}

/** What shows goods. Skins may leave out most of it. */
export interface GoodsView extends Partial<PriceView> {
  item: PropItemComp
  lbl_name: Label
  /** The price, where it is a button of its own. */
  btn_buy?: DisplayObject & PriceView
  lbl_num?: Label
  bg_num?: DisplayObject
  /** Purchases left: a group with the number, or both side by side. */
  g_limit?: DisplayObject
  img_limit?: DisplayObject
  lbl_limit_num?: Label
  lbl_limit?: Label
  grp_buyout?: DisplayObject
  img_out?: Image
  img_discount?: Image
  img_recommend?: DisplayObject
  /** Why a card cannot be had yet. */
  grp_notenough?: DisplayObject
  lbl_notenough?: Label
  g_guildlevel?: DisplayObject
  lbl_guildlevel?: Label
}

const PAYABLE = 0xf8efbe
const TOO_DEAR = 0xd14141
const NUMBER_MARGIN = 61
/** No guild gets there. */
const NEVER = 10_000

export function fillGoods(view: GoodsView, goods: ShopItem): void {
  const left = goods.canBuyNum()
  const guildLv = lackingGuildLv(goods)
  show(view.g_guildlevel, guildLv > 0)
  if (view.lbl_guildlevel) view.lbl_guildlevel.text = tr('main@guildShopTip1', { lv: guildLv })

  const isLimited = left !== 0 && left !== UNLIMITED && !guildLv
  for (const part of [view.g_limit, view.img_limit, view.lbl_limit_num]) show(part, isLimited)
  for (const label of [view.lbl_limit_num, view.lbl_limit]) if (label) label.text = String(left)

  show(view.grp_buyout, left === 0)
  if (view.img_out) view.img_out.source = goods.isGift() ? 'icon_buy_max_png' : 'icon_buy_out_png'
  const { discount = 10 } = goods.p
  show(view.img_discount, discount < 10 && left > 0)
  if (view.img_discount && discount < 10) view.img_discount.source = `icon_shop_${discount}_png`

  fillName(view, goods)
  // Letters below the seal could not be told from its own.
  show(view.lbl_num, left > 0)
  fillPrice(view, goods, left > 0)
}

function fillName(view: GoodsView, goods: ShopItem): void {
  const { item, lbl_name: name, lbl_num: number, bg_num: ground } = view
  item.clickDetail = false
  item.setProp({ propId: goods.itemId, opts: { nameVisible: false } })
  name.text = tr(goods.name)
  name.textColor = paperColour(goods.quality)
  if (!number) return
  number.text = `x${goods.oneNum}`
  if (ground) ground.width = number.textWidth + NUMBER_MARGIN
}

function fillPrice(view: GoodsView, goods: ShopItem, isSold: boolean): void {
  const { img_cost: icon, lbl_cost: label } = (view.btn_buy ?? view) as PriceView
  const price = goods.priceOf(1)
  if (goods.costId) icon.source = getItemIcon(goods.costId)
  label.text = String(price)
  label.textColor = PropModel.getNum(goods.costId) >= price ? PAYABLE : TOO_DEAR
  for (const part of view.btn_buy ? [view.btn_buy] : [icon, label]) show(part, isSold)
}

/** For a card: why the player cannot have it, or that he is short of coins. */
export function fillCardLock(view: GoodsView, goods: ShopItem): void {
  const isCard = goods.costId === PropId.bc
  const lock = goods.cardLock
  const isShort = isCard && !lock && PropModel.getNum(PropId.bc) < goods.priceOf(1)
  show(view.grp_notenough, Boolean(lock) || isShort)
  // Nobody has bought it: the seal would say so.
  if (lock) show(view.grp_buyout, false)
  if (view.lbl_notenough) view.lbl_notenough.text = lock || tr('main@wxShopTip1')
}

/** The guild's level that the player still needs for it, or any guild at all; 0 when nothing is missing. */
export function lackingGuildLv(goods: ShopItem): number {
  if (!goods.isContract) return 0
  const { contract } = goods
  if (!contract) void uploadLog(`帮会商店${goods.p.id}`)
  const needed = contract?.guildLv ?? NEVER
  const { guildId, guildLv } = getUserField()
  return guildId > 0 && guildLv >= needed ? 0 : needed
}

/** What a piece of equipment is like at its best. The set goes back to the pool. */
export function withBestOf<T>(equipId: number, read: (attributes: PropertySet) => T): T | undefined {
  const row = tableRows.row('equip', equipId)
  if (!row) return undefined
  const most = Math.trunc(Number(row.attr[0]?.range.split(',')[1])) || 100
  const attributes = PropertySet.create()
  attributes.setProperty(row, most / 100, true)
  try {
    return read(attributes)
  } finally {
    PropertySet.recyle(attributes)
  }
}

/** Equipment that may be better than what the player wears. */
export function isRecommended(goods: ShopItem): boolean {
  if (!goods.isEquip()) return false
  const position = tableRows.row('equip', goods.itemId)?.type
  const power = withBestOf(goods.itemId, (best) => best.power) ?? 0
  return !!position && power > EquipSlot.get(position).equipFp
}
