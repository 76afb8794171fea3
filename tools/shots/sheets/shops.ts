/*
 * Opens eight shop boxes through UI.openBox and lays them out in two columns and four rows, so
 * that they can be seen together. The goods are fetched first, because three of the boxes are
 * opened with an item from them. The layout is set last, after a pause for the boxes to come in.
 */
import type { Group } from '../../../engine/ui/group'
import { UI } from '../../../framework/ui/ui'
import type { UIComponent } from '../../../framework/ui/uiComponent'
import { type BuyKind, buyCountRules } from '../../../game/ui/shop/buyCountRules'
import { CashExchangeBox } from '../../../game/ui/shop/cashExchangeBox'
import { CommonBuyCountPanel } from '../../../game/ui/shop/commonBuyCountPanel'
import { EquipShopBuyBox } from '../../../game/ui/shop/equipShopBuyBox'
import { ShopBuyBox } from '../../../game/ui/shop/shopBuyBox'
import { ShopService } from '../../../game/ui/shop/shopService'
import { StaminaExchangeBox } from '../../../game/ui/shop/staminaExchangeBox'
import { TicketBuyBox } from '../../../game/ui/shop/ticketBuyBox'

const SCALE = 0.52
const PLACE = { width: 186, height: 330 }

/** Without blurring what else stands on the sheet. */
function openSharp(type: BuyKind, val?: unknown): UIComponent {
  // The behaviour is taken off before the box is opened, since the panel is handed to UI.openBox
  // as it then stands.
  const panel = new CommonBuyCountPanel()
  panel.removeBehaviorByName('BGMoHuBehavior')
  return UI.openBox(panel, type, buyCountRules[type](val))
}

/** All boxes in which something is bought, half as large and side by side. */
export async function showBuyBoxes(): Promise<void> {
  const goods = await ShopService.i.getShopData('normal')
  const contracts = await ShopService.i.getShopData('brotherContract')
  const boxes: UIComponent[] = [
    openSharp('power'),
    openSharp('inspire', [1, 1, 29]),
    UI.openBox(new ShopBuyBox(), goods[0]),
    UI.openBox(new ShopBuyBox(), contracts[0]),
    UI.openBox(new EquipShopBuyBox(), goods.find((item) => item.isEquip())!),
    UI.openBox(new StaminaExchangeBox()),
    UI.openBox(new CashExchangeBox()),
    UI.openBox(new TicketBuyBox()),
  ]
  // Once they have come in.
  await new Promise((resolve) => setTimeout(resolve, 1500))
  boxes.forEach((box, at) => {
    const { contentNode, rect } = box as UIComponent & { contentNode: Group; rect: Group }
    box.visible = true
    // The first box alone keeps its rect visible; the rects of the other seven turn fully
    // transparent.
    rect.alpha = at ? 0 : 1
    contentNode.scaleX = contentNode.scaleY = SCALE
    contentNode.horizontalCenter = at % 2 ? PLACE.width : -PLACE.width
    // Two boxes share a row: for at = 5, floor(5 / 2) is 2, and (2 - 1.5) * 330 puts the third row
    // 165 below the middle. The 1.5 centres exactly four rows and has to change with the number of
    // boxes.
    contentNode.verticalCenter = (Math.floor(at / 2) - 1.5) * PLACE.height
  })
}
