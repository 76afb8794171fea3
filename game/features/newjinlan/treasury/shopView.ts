/*
 * Fills the common shop skin with the goods of a single shop. When the page is ready it hides the
 * parts it doesn't need and sets up the list once; after that only the list's data changes. The
 * data comes through refresh, which runs at the start, when the shop service reports a change, and
 * after a purchase.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { TileLayout } from '../../../../engine/ui/layouts/tileLayout'
import { partOf } from '../../../../engine/ui/partOf'
import { tr } from '../../../../framework/data/locale'
import type { BitmapLabel } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropId } from '../../../shared/propIds'
import type { CoinItem } from '../../../ui/shop/coinItem'
import { ShopItemRenderer } from '../../../ui/shop/shopItemRenderer'
import { ShopService } from '../../../ui/shop/shopService'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'

const shop = 'brotherContract'
/** With it three goods fill a row. */
const GAP = 9

/** What this shop has no use for of what the others show. */
const unused = [
  ...(['btn_refresh', 'timeNode', 'btn_buy_all', 'free'] as const),
  ...(['gp_tab2', 'tab_shop', 'g_says', 'lbl_tip_out'] as const),
]

/** Goods for those who do something for their guild. */
export class JinLanShopView extends TabPage {
  declare lbl_tit: BitmapLabel
  declare coinItem: CoinItem
  declare list_1: List
  declare anim: MovieView

  constructor() {
    super()
    this.skinName = 'ShopMainSkin'
  }

  override onReady(): void {
    // Each name in the list must exist in the skin, as a missing part would throw here.
    for (const name of unused) partOf<DisplayObject>(this, name)!.visible = false
    this.lbl_tit.text = tr('main@guildShop')
    Object.assign(this.coinItem, { propId: PropId.jinlanbi, showPlus: false })
    this.list_1.itemRenderer = ShopItemRenderer
    this.list_1.itemRendererSkinName = 'ShopItemSkin'
    const gaps = { horizontalGap: GAP, verticalGap: GAP }
    this.list_1.layout = Object.assign(new TileLayout(), { requestedColumnCount: 3, ...gaps })
    this.anim.changeMv('store_4_ske_json', '1')
    // Both listeners are attached before the first load, so a change during that load is heard as
    // well.
    ShopService.i.onShopChange(shop, this.refresh, this, this.disposeArr)
    this.on('after_shop_buy', this.refresh, this)
    void this.refresh()
  }

  private async refresh(): Promise<void> {
    // A failed request becomes null and the goods already listed stay. Callers don't wait for this
    // promise, so a rejection would otherwise go unhandled.
    const goods = await ShopService.i.getShopData(shop).catch(() => null)
    // The page may have left the stage while the answer was on its way.
    if (goods && this.stage) setListData(this.list_1, goods)
  }
}
