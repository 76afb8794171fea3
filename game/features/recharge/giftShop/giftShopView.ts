/*
 * Draws the gift shop tab from two sources joined by gift id: the configured rows and what the
 * server says was bought. Rows past their end are dropped, running ones go into the list, and each
 * one still to come gets a countdown. When a countdown ends it puts the update event, which leads
 * back to the same redraw. Leaving the page disposes of the countdowns.
 */
import { getConfig } from '../../../../framework/data/tables'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { List } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { setGameSetValue } from '../../../core/player/gameSet'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import type { GiftShopRow } from '../../../shared/offers/rows/giftShop'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { GiftShopItem, type ShopGift } from './giftShopItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Something was bought, or its time has come or gone. */
    EVENT_GIFT_SHOP_UPDATE: true
  }
}

const SHOP = 'giftShop'

/** Packs that are sold for some days each. */
export class GiftShopView extends TabPage {
  static readonly EVENT_GIFT_SHOP_UPDATE = 'EVENT_GIFT_SHOP_UPDATE'
  declare list: List
  /** Until the next ones are on sale. */
  private openings: Disposable[] = []

  constructor() {
    super()
    this.skinName = 'GrpRechargeLibaoSkin'
  }

  override async onReady(): Promise<void> {
    setGameSetValue('gift_shop_red', serverNow())
    put('gift_shop_red_update')
    this.list.itemRenderer = GiftShopItem
    this.on(GiftShopView.EVENT_GIFT_SHOP_UPDATE, this.refresh, this)
    ActivityManager.onActivityModify(SHOP, null, this.refresh, this, this.disposeArr)
    // The player may leave while the table loads, so the redraw afterwards first checks that the
    // page is still entered.
    await checkRes('gift_shop_json')
    this.refresh()
  }

  override onExit(): void {
    this.openings = dispose(this.openings)
  }

  private refresh(): void {
    if (!this.isEnter) return
    // Old countdowns go before new ones are made, otherwise each redraw would add another set for
    // the same rows.
    this.openings = dispose(this.openings)
    const bought = ActivityManager.getActivity(SHOP)?.l ?? []
    const rows = Object.values(getConfig<GiftShopRow[]>('gift_shop_json', `${SHOP}.list.0.detail`, []))
    const gifts: ShopGift[] = []
    for (const json of rows) {
      // With a start of 100 and an end of 200, a row gets a countdown at 50, is listed at 150 and
      // is skipped at 250.
      if (isOver(json.endTs)) continue
      if (isOver(json.startTs))
        gifts.push({ json, buyNum: bought.find(({ id }) => id === json.giftId)?.buyNum ?? 0 })
      else this.openings.push(opening(json.startTs))
    }
    setListData(this.list, gifts, { donotReset: true })
  }
}

const opening = (endTime: number) => new Countdown({ endTime, complete: () => put('EVENT_GIFT_SHOP_UPDATE') })
