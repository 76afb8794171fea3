import type { Group } from '../../../engine/ui/group'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { isChoukaGuidePending } from '../../core/player/guideProgress'
import { isGuideStepPending, showFunGuideOnce } from '../../core/player/guides'
import type { DrawSize } from '../../shared/draws'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { CoinItem } from '../../ui/shop/coinItem'
import type { ShopItem } from '../../ui/shop/shopItem'
import { ShopTapItemRenderer } from '../../ui/shop/shopItemRenderer'
import { ShopService } from '../../ui/shop/shopService'
import { followPossessions } from '../../ui/views/followPossessions'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { setListData } from '../../ui/widgets/listData'
import { type LotteryParams, LotteryTier } from './lotteryEvents'
import { LotteryTierItem } from './lotteryTierItem'

const SHOP = 'boss'
const TIERS = [LotteryTier.PRIMARY, LotteryTier.MIDDLE, LotteryTier.HIGH]
const goodsName = 'guide_lottery_index|'

/** The library of a sect: cards to draw in three tiers, and the shop where bosses' coins buy them. */
export class LotteryPanel extends UIComponent {
  declare list_1: List
  declare list_2: List
  declare coins: Group
  declare btn_close: Button
  private drawn: LotteryParams | null = null
  /** What the shop shows, as long as nothing else is to be seen there. */
  private look = ''

  constructor(readonly sect: number) {
    super()
    this.skinName = 'MenpaiCardMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.list_1.itemRenderer = LotteryTierItem
    this.list_2.itemRenderer = ShopTapItemRenderer
    this.btn_close.name = 'guide_btn_card_close'
    ;(this.coins.getChildAt(1) as CoinItem).propId = PropId.bc
    setListData(this.list_1, TIERS)
    this.hear()
    void this.showShop()
    const isGuided = FunUnlockManager.i.isOpen(FunKey.chouka1) && isChoukaGuidePending()
    if (!isGuided && isGuideStepPending(FunKey.wuxueShop)) showFunGuideOnce(FunKey.wuxueShop)
  }

  override onExit(): void {
    // Next time the shop may have other goods.
    ShopService.i.removeCacheData(SHOP)
    if (isReleaseEnabled()) releaseFeatureRes('lottery', [], ['draw_1'])
  }

  private hear(): void {
    const blocks = ['Bag.getList', 'Card.getDrawInfo']
    followPossessions(
      this,
      this.refreshTiers,
      blocks,
      'ON_LOTTERY_TIMES_UP',
      'module_unlock',
      'user_group_change',
    )
    this.on('after_shop_buy', () => void this.showShop())
    this.on('wuxue_shop_change', () => void this.showShop(true))
    this.disposeArr.push(PropModel.watchNum(PropId.bc, () => void this.showShop(), this))
    ShopService.i.onShopChange(SHOP, () => void this.showShop(), this, this.disposeArr)
    this.on('SAVE_LOTTERY_PARAMS', (qlty: LotteryTier, times: DrawSize) => {
      this.drawn = { qlty, times }
    })
    this.on('FEEDBACK_LOTTERY_PARAMS', (known: unknown) => this.drawn ?? known)
    this.on('get_comp_by_name', this.getComp, this)
  }

  private refreshTiers(): void {
    for (const row of this.list_1.children) if (row instanceof LotteryTierItem) row.refresh()
  }

  private async showShop(isNew = false): Promise<void> {
    const { i: service } = ShopService
    const goods = await (isNew ? service.refreshData(SHOP) : service.getShopData(SHOP)).catch(() => null)
    if (!goods || !this.isEnter) return
    const look = goods.map(lookOf).join()
    if (look === this.look) return
    this.look = look
    setListData(this.list_2, goods, { donotReset: true })
  }

  private getComp(name: unknown): unknown {
    if (name === this.btn_close.name) return this.btn_close
    if (typeof name !== 'string' || !name.startsWith(goodsName)) return name
    return this.list_2.getVirtualElementAt(Number(name.slice(goodsName.length))) ?? name
  }
}

/** In a fight coins come every other second, and mostly change nothing that shows. */
const lookOf = (goods: ShopItem): string => {
  const isPayable = PropModel.getNum(goods.costId) >= goods.priceOf(1)
  return [goods.itemId, goods.canBuyNum(), isPayable, goods.cardLock].join()
}
