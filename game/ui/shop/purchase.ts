import type { UIComponent } from '../../../framework/ui/uiComponent'
import type { SwitchName } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import type { RewardEntry } from '../../core/types/records'
import type { ShopType } from '../../shared/shops'
import { closeOnSwitchOff } from '../views/closeOnSwitchOff'
import type { ShopItem } from './shopItem'

/** The name of all dialogs in which goods of a shop are bought. */
export const BUY_BOX = 'commonShopBuy'

/** The server's switch for a shop, where there is one. */
export function switchOf(type: ShopType): SwitchName | undefined {
  const name = `${type}Shop`
  return funOpen.has(name) ? (name as SwitchName) : undefined
}

export function closeWithShop(box: UIComponent, { shopType }: ShopItem): void {
  const name = switchOf(shopType)
  if (name) box.disposeArr.push(closeOnSwitchOff(name, box))
}

/** What the player gets; nothing when the server refused, or did not answer. */
export async function purchase(goods: ShopItem, count: number): Promise<RewardEntry[] | undefined> {
  const p = { id: goods.p.id, num: count, type: goods.shopType }
  const reply = await paidRequest('shop.me', p)
  return isReply(reply) ? reply.awds : undefined
}
