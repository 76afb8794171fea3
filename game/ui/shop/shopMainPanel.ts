/*
 * Shows one shop at a time behind a bar of tabs and keeps it true to the cached goods. A choice
 * runs through `open`, which fetches the goods, and `showShop`, which sets up keeper, coin,
 * buttons and clock, to `fill`, which draws the rows. Smaller changes go through `follow` and
 * `reload` straight to `fill`, unless the block itself has been replaced. `current` is the shop on
 * display, while `shopType` is the chosen tab, and the two differ while an answer is awaited. When
 * the clock runs out, `renew` closes open dialogs and starts again at `open`.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Label } from '../../../engine/text/label'
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { BitmapLabel } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { playSound } from '../../core/audio/sounds'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { setSessionValue } from '../../core/session/sessionValues'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { addDisposableListener } from '../../core/util/disposables'
import { loadPictures } from '../../core/util/loadPictures'
import { disposeNull } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { getVipValue } from '../../models/offers/vip'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import type { ShopType } from '../../shared/shops'
import { withLoading } from '../loading/withLoading'
import { releaseFeatureRes } from '../memory/resourceRelease'
import { closeOnSwitchOff } from '../views/closeOnSwitchOff'
import { FullViewBehavior } from '../views/fullViewBehavior'
import { setEnabled } from '../widgets/greyed'
import { setListData } from '../widgets/listData'
import type { MovieView } from '../widgets/movieView'
import type { CoinItem } from './coinItem'
import { BUY_BOX, switchOf } from './purchase'
import { ShopDeals } from './shopDeals'
import { ShopRowItem } from './shopFastItem'
import type { ShopItem } from './shopItem'
import { ShopLevels } from './shopLevels'
import { shopLooks } from './shopLooks'
import { priceOfAll, restockPrice } from './shopRules'
import { type ShopBlock, ShopService } from './shopService'
import { CONTRACTS_SINCE, isComing, ShopTabItem } from './shopTabs'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A dialog in which something could be bought has closed. */
    after_shop_buy: true
    shop_red_read: true
    /** The player's guild has changed. */
    ON_ENTER_GROUP_CHANNEL: true
  }
}

const COLUMNS = 3
/**
 * Milliseconds between two tries for a shop that did not answer.
 */
const RETRY = 10_000

/** The shop that shows the player's arrests stands alone; all others are tabs of the market. */
const ARRESTS = 'rewardBar'

export class ShopMainPanel extends UIComponent {
  declare lbl_tit: BitmapLabel
  declare tab_shop: TabBar
  declare list_1: List
  declare coinItem: CoinItem
  declare anim: MovieView
  declare btn_refresh: Button
  declare btn_buy_all: Button
  /** Restockings that cost nothing. */
  declare free: Group
  declare lbl_counter: Label
  declare timeNode: Group
  declare lbl_time: Label
  declare lbl_tip_out: Label
  /** What the keeper says. */
  declare g_says: Group
  declare lbl_info_tip: Label
  declare gp_tab2: Group
  declare scr_tab2: Scroller
  declare tab2: TabBar

  /**
   * Kept because a shop that has no tab of its own gets one when the panel is opened for it.
   */
  private openedType: ShopType = 'normal'
  /** The shop whose goods stand there. */
  private current: ShopType | null = null
  /**
   * Compared by identity in `reload`: another object means that the whole list was fetched anew.
   */
  private block: ShopBlock | null = null
  /**
   * Closes the panel when the shop on display is switched off. Both this and the clock belong to
   * `current` and are replaced with it.
   */
  private guard: Disposable | null = null
  private clock: Disposable | null = null
  private levels!: ShopLevels
  private readonly deals = new ShopDeals(
    () => this.open(),
    () => this.reload(),
  )
  /**
   * True while `reload` waits, so that several changes in a row lead to one drawing.
   */
  private isReloading = false

  static async show(type: ShopType = 'normal'): Promise<void> {
    const [key, name] = type === ARRESTS ? [FunKey.bukuai, 'main@shop1'] : [FunKey.shop, 'main@shop']
    // Both gates come before the loading, so a closed shop costs no request.
    if (!FunUnlockManager.i.isOpen(key, true, tr(name))) return
    if (!isSwitchedOn(type)) {
      tooltipTR('main@kickUserTip')
      return
    }
    // The goods are fetched before the panel exists, so that `open` can find them in the cache.
    await withLoading([loadPictures('shop'), ShopService.i.getShopData(type)])
    // A way to what is missing may lead from one shop to the next.
    UI.remove(ShopMainPanel)
    UI.openBox(new ShopMainPanel(), type)
  }

  constructor(skinName = 'ShopMainSkin') {
    super()
    this.addBehavior(new FullViewBehavior('box'))
    this.skinName = skinName
  }

  /**
   * The chosen tab, whose goods may still be on their way.
   */
  get shopType(): ShopType {
    return this.tab_shop.selectedItem
  }

  override onReady(type: ShopType = 'normal'): void {
    // `candidates` reads it, so it must be set before the tabs are made and the listeners added.
    this.openedType = type
    const isAlone = type === ARRESTS
    this.lbl_tit.text = tr(isAlone ? 'main@shop1' : 'main@shop')
    this.lbl_tit.letterSpacing = isAlone ? 0 : 16
    this.tab_shop.visible = !isAlone
    this.list_1.itemRenderer = ShopRowItem
    this.tab_shop.itemRenderer = ShopTabItem
    // Has to exist before `choose`, since `showShop` calls it for any shop, if only to hide the
    // bands.
    this.levels = new ShopLevels(this, () => void this.reload())
    this.setTabs()
    this.hear()
    this.choose(type)
    playSound('store_in_mp3')
    spotStat({ type: SpotStatEvent.shop })
  }

  private hear(): void {
    const { disposeArr } = this
    disposeArr.push(addDisposableListener(this.tab_shop, Event.CHANGE, () => void this.open()))
    for (const type of this.candidates()) {
      const name = switchOf(type)
      // The tab comes or goes as soon as the shop is switched on or off.
      if (name) disposeArr.push(funOpen.watch1(name, () => this.setTabs()))
      // An answer may be lost, or late, and only its effects arrive.
      ShopService.i.onShopChange(type, () => type === this.current && this.follow(), this, disposeArr)
    }
    // Needed only while that moment lies ahead; the tabs are then built again without reopening
    // the panel.
    if (!isOver(CONTRACTS_SINCE))
      disposeArr.push(new Countdown({ endTime: CONTRACTS_SINCE, complete: () => this.setTabs() }))
    this.tap('btn_refresh', () => this.deals.askToRestock(this.shopType))
    this.tap('btn_buy_all', () => this.deals.askToBuyAll(this.shopType))
    // Purchases raise prices and use up limits, so the cells are drawn again once the dialog has
    // closed.
    this.on('after_shop_buy', () => void this.reload())
    this.on('user_gc_change', () => this.shopType === 'normal' && this.follow())
    for (const event of ['ON_ENTER_GROUP_CHANNEL', 'user_guild_change'] as const)
      this.on(event, () => {
        // The guild's level unlocks goods in this shop alone.
        if (this.current === 'brotherContract') void this.reload()
      })
  }

  override onExit(): void {
    this.guard = disposeNull(this.guard)
    this.clock = disposeNull(this.clock)
    this.levels?.dispose()
    // A question left open would ask about a shop that is no longer there.
    this.deals.closeQuestion()
    setSessionValue('shop_btn_type', null)
    // The next shop may be there already.
    if (!UI.hasUIComponent(ShopMainPanel)) releaseFeatureRes('shop')
  }

  // Tabs

  private candidates(): ShopType[] {
    if (this.openedType === ARRESTS) return [ARRESTS]
    // No other way leads to what the threads of fate can buy.
    const fate = PropModel.getNum(PropId.fateCoin) > 0 ? ['npc'] : []
    // The set drops a repeated type and keeps the order: opened for `boss`, the tabs are `normal`,
    // `brotherContract`, `boss`, and opened for `normal` just the first two.
    return [...new Set(['normal', 'brotherContract', ...fate, this.openedType])]
  }

  private setTabs(): void {
    const types = this.candidates().filter((type) => isUnlocked(type) && isSwitchedOn(type))
    // Read before the bar gets its new types, so that the player's choice survives. If its tab is
    // gone, the first one is taken.
    const { shopType } = this
    this.tab_shop.dataProvider = new ArrayCollection(types)
    this.tab_shop.selectedIndex = Math.max(0, types.indexOf(shopType))
  }

  private choose(type: ShopType): void {
    // A type without a tab gives -1, which becomes the first tab.
    this.tab_shop.selectedIndex = Math.max(0, this.tab_shop.dataProvider!.indexOf(type))
    void this.open()
  }

  /** Shows the chosen shop as soon as its goods are known. */
  private async open(): Promise<void> {
    // A shop that has yet to start may have a tab, but a tap on it leads back to the first one.
    if (isComing(this.shopType)) {
      tooltipTR('main@jinlanshopTip')
      this.choose(this.tab_shop.dataProvider!.at(0))
      return
    }
    const type = this.shopType
    if (!type) return
    // A failure becomes null and is sorted out below.
    const goods = await ShopService.i.getShopData(type).catch(() => null)
    // While the answer was awaited the panel may have closed or another tab been chosen, and late
    // goods must not be drawn there.
    if (!this.isEnter || type !== this.shopType) return
    if (goods) this.showShop(type, goods)
    // Whoever was told that it cannot be had is still in the former one.
    else if (this.current && this.current !== type) this.choose(this.current)
    // Everybody asks when the day turns, and not all are answered.
    else void this.delayFun(() => this.open(), RETRY)
  }

  private showShop(type: ShopType, goods: ShopItem[]): void {
    this.current = type
    const look = shopLooks[type] ?? shopLooks.normal!
    // Present for certain, as the goods were fetched just before.
    const block = ShopService.i.getCacheData(type)!
    this.block = block
    this.anim.changeMv(`store_${look.keeper}_ske_json`, '1')
    setShownInLayout(this.btn_refresh, !!look.canRestock)
    setShownInLayout(this.btn_buy_all, type === 'normal')
    this.timeNode.visible = !!look.showsClock
    // Set before `fill`, which takes the coin for the sum of all goods from here.
    Object.assign(this.coinItem, {
      propId: look.coin,
      showPlus: !!look.hasPlus,
      showTip: look.hasPlus ? 0 : 1,
    })
    this.lbl_info_tip.text = tr(look.says.text)
    this.g_says.top = look.says.top
    if (type === 'normal') put('shop_red_read')

    const name = switchOf(type)
    this.guard?.dispose()
    this.guard = name ? closeOnSwitchOff(name, this) : null
    // The former clock must stop, or it would renew the shop at the end of an old block.
    this.clock?.dispose()
    this.clock = look.renews ? this.followClock(block) : null
    if (type === 'furnace') this.levels.show(goods)
    else this.levels.hide()
    this.fill(type, goods)
  }

  private followClock({ i }: ShopBlock): Disposable {
    return new Countdown({ component: this.lbl_time, endTime: i.ext, complete: () => this.renew() })
  }

  private showFree(type: ShopType, block: ShopBlock): void {
    const free = getVipValue('storeFree')
    // With three free ones and one used, two are left. More used than free counts as none.
    const left = Math.max(0, free - block.i.ref)
    this.free.visible = type === 'normal' && free > 0
    this.lbl_counter.text = left ? tr('main@times', { num: left }) : tr('main@timeOver')
    this.btn_refresh.label = withPrice('main@shopRestock', restockPrice(block))
  }

  // Goods

  private fill(type: ShopType, goods: ShopItem[]): void {
    setSessionValue('shop_btn_type', type)
    this.showFree(type, this.block!)
    const shown = this.sorted(type, goods)
    // Seven goods make ceil(7 / 3) = 3 rows, with 3, 3 and 1 of them.
    const rows = Array.from({ length: Math.ceil(shown.length / COLUMNS) }, (_, row) =>
      shown.slice(row * COLUMNS, (row + 1) * COLUMNS),
    )
    setListData(this.list_1, rows)
    // Judged by all goods, not by the chosen band of levels, so a band without goods does not pass
    // for an empty shop.
    this.lbl_tip_out.visible = !goods.length
    setEnabled(this.btn_refresh, goods.length > 0)
    this.btn_refresh.whyNot = 'main@shopSoldout'
    this.btn_buy_all.label = withPrice('main@shopBuyAll', priceOfAll(goods, this.coinItem.propId))
  }

  private sorted(type: ShopType, goods: ShopItem[]): ShopItem[] {
    if (type === 'brotherContract')
      return goods.toSorted((a, b) => (a.contract?.guildLv ?? 0) - (b.contract?.guildLv ?? 0))
    return type === 'furnace' ? this.levels.among(goods) : goods
  }

  private follow(): void {
    // A restocking ends in `open` by itself, and drawing its changes before that would show a
    // half-done state.
    if (!this.deals.isRestocking) void this.reload()
  }

  /** The goods say anew what is left of them, once for all that has changed together. */
  private async reload(): Promise<void> {
    // Remembered, so that goods which arrive after a change of shop are dropped.
    const type = this.current
    if (!type || this.isReloading) return
    this.isReloading = true
    const goods = await ShopService.i.getShopData(type).catch(() => null)
    this.isReloading = false
    if (!goods || !this.isEnter || type !== this.current) return
    // Told anew, it may also renew at another time.
    if (ShopService.i.getCacheData(type) === this.block) this.fill(type, goods)
    else this.showShop(type, goods)
  }

  /** Other goods have come: whatever the player was about to buy is gone. */
  private renew(): void {
    // The message is for a player who had something open; otherwise the goods change without a
    // word.
    if (UI.remove(BUY_BOX) || this.deals.closeQuestion()) tooltipTR('main@dataChange')
    void this.delayFun(() => this.open(), 500)
  }
}

/**
 * A price of zero is left out: the button reads `刷新` while restocking is free, and `刷新 20` once it
 * costs 20.
 */
const withPrice = (text: string, price: number): string => (price ? `${tr(text)} ${price}` : tr(text))

function isUnlocked(type: ShopType): boolean {
  const keys: Record<string, FunKey> = { brotherContract: FunKey.guild, [ARRESTS]: FunKey.bukuai }
  // Shops without a key of their own open together with the market.
  return FunUnlockManager.i.isOpen(keys[type] ?? FunKey.shop)
}

function isSwitchedOn(type: ShopType): boolean {
  const name = switchOf(type)
  // A shop that has no switch counts as switched on.
  return !name || funOpen.isOpen(name)
}
