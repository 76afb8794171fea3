/*
 * Checks whether goods may be bought and opens the box that fits them, or tells the player the
 * reason.
 */
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { EquipShopBuyBox } from './equipShopBuyBox'
import { lackingGuildLv } from './goodsView'
import { ShopBuyBox } from './shopBuyBox'
import type { ShopItem } from './shopItem'

/** Lets the player buy the goods; false when he cannot, and has been told why. */
export function buyGoods(goods: ShopItem): boolean {
  // The guild level is checked first, so that reason wins even when the goods are sold out.
  const lv = lackingGuildLv(goods)
  if (lv) tooltip(tr('main@guildShopTip1', { lv }))
  else if (goods.canBuyNum() === 0) tooltipTR('main@shopTip3')
  else {
    // True means that the box opened, not that anything was bought; the event follows when it
    // closes.
    const box = goods.isEquip() ? new EquipShopBuyBox() : new ShopBuyBox()
    UI.openBox(box, goods).exit(() => put('after_shop_buy'))
    return true
  }
  return false
}
