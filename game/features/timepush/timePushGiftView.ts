/*
 * Shows the groups on sale as pages side by side, with arrows and dots. Opening, a change of the
 * offers and the end of a group's time all lead to refreshView, which fills the pages again or
 * removes the view when no group is left. Arrows and drags both end in goTo, whose tween finishes
 * with upatePoints; that stores the page in the static SelectIdx, from which the dots draw
 * themselves.
 */
import { Event } from '../../../engine/events/event'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Scroller } from '../../../engine/ui/scroller'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { offerLater } from '../../ui/offers/offerLater'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { bindScrollerArrows } from '../../ui/widgets/scrollerHelpers'
import { ACTIVITY, groupsOnSale, timedOffers } from './offers'
import { GROUP_OVER, TimePushGroupItem } from './timePushGroupItem'

/**
 * Page n starts at n times this width, so page 2 is at 1500. Reading the page and moving to it
 * both rely on this.
 */
const WIDTH = 750
const [LEAF_MS, SETTLE_MS] = [250, 200]

/** Packs that are offered for a short while, a page for each group of them. */
export class TimePushGiftView extends UIComponent {
  /** The page that shows. */
  static SelectIdx = 0
  declare scroller: Scroller
  declare list_libao: List
  declare list_1: List
  declare btn_left: Button
  declare btn_right: Button
  /** The offers that the view has drawn. */
  private _preL = ''

  /** With the flag new offers came and the view opens by itself, on the newest, as soon as the screen is free. */
  static async show(toNewest = false): Promise<void> {
    // Awaited first, because groupsOnSale looks for the row of each offer on sale.
    await checkRes('activity_gift_json')
    const open = () => {
      // Asked inside open, since a waiting offer may get its turn only after the last pack is
      // gone.
      if (!groupsOnSale().length) return
      // A view that is already open makes way, so that the new one can start with its own flag.
      UI.remove('TimePushGiftView')
      UIOpen.openBox(new TimePushGiftView(toNewest))
    }
    if (toNewest) offerLater(ACTIVITY, open)
    else open()
  }

  constructor(private readonly isForNewest = false) {
    super()
    this.skinName = 'TimeGiftMainSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { scroller, btn_left: left, btn_right: right } = this
    this.list_libao.itemRenderer = TimePushGroupItem
    this.list_1.itemRenderer = TimePushDotItem
    this.tap(left, this.onBtnLeftTap, this)
    this.tap(right, this.onBtnRightTap, this)
    this.disposeArr.push(
      bindScrollerArrows(scroller, left, right, null, 1000),
      addDisposableListener(scroller, Event.CHANGE_END, this.onScrollerChangeEnd, this),
      closeOnSwitchOff(ACTIVITY, this),
    )
    ActivityManager.onActivityModify(ACTIVITY, null, this.onActivityChange, this, this.disposeArr)
    // The wrapper keeps whatever the event passes along from landing in toNewest.
    this.on(GROUP_OVER, () => this.refreshView())
    this.refreshView(this.isForNewest)
  }

  override onExit(): void {
    // A page still on the move would otherwise call upatePoints after the exit.
    removeTweens(this.list_libao)
    releaseFeatureRes('', ['bg_timegift_1_png', 'bg_timegift_2_png', 'title_timegift_1_png'])
  }

  refreshView(toNewest = false): void {
    const groups = groupsOnSale()
    if (!groups.length) {
      UI.remove(this)
      return
    }
    // Remembers the offers as text, so that onActivityChange can skip notices that left them as
    // they were.
    this._preL = JSON.stringify(timedOffers())
    setListData(this.list_libao, groups, { donotReset: true })
    // The pages have their places only then.
    const place = () => {
      // With three groups the last page is at 1500. If one of them ends while that page shows, the
      // limit falls to 750 and the view moves back to the page before.
      const last = WIDTH * (groups.length - 1)
      this.list_libao.scrollH = toNewest ? last : Math.min(this.list_libao.scrollH, last)
      this.upatePoints()
    }
    this.disposeArr.push(callLaterTwice(place))
  }

  private onActivityChange(): void {
    if (JSON.stringify(timedOffers()) !== this._preL) this.refreshView()
  }

  private onBtnRightTap(): void {
    this.leaf(1)
  }

  private onBtnLeftTap(): void {
    this.leaf(-1)
  }

  /** A drag ends on a whole page. */
  private onScrollerChangeEnd(): void {
    this.goTo(this.page, SETTLE_MS)
  }

  private get page(): number {
    // The nearest page counts: 1100 is still page 1, while 1130 is page 2.
    return Math.round(this.list_libao.scrollH / WIDTH)
  }

  private leaf(by: 1 | -1): void {
    this.scroller.stopAnimation()
    // Counts from where the list is now and not from where it is heading: a second tap at 300 on
    // the way from page 0 still leads to page 1.
    this.goTo(this.page + by, LEAF_MS)
  }

  private goTo(page: number, ms: number): void {
    const { list_libao: list } = this
    // Kept within the pages: with three of them, page 3 becomes 2 and page -1 becomes 0. An empty
    // list gives 0 as well.
    const scrollH = WIDTH * Math.max(0, Math.min(page, list.numElements - 1))
    // The earlier tween goes first, so that two of them never pull at the same list.
    removeTweens(list)
    tween(list)
      .to({ scrollH }, ms)
      .call(() => this.upatePoints())
  }

  private upatePoints(): void {
    // Set before the dots get their data, because they compare their index with it while they
    // draw.
    TimePushGiftView.SelectIdx = this.page
    const groups = groupsOnSale()
    this.list_1.visible = groups.length > 1
    setListData(this.list_1, groups)
  }
}

/**
 * Looks only at its index and at SelectIdx, not at its data, so a new page shows in the dots once
 * the list has been set again.
 */
class TimePushDotItem extends Item {
  override onDataUpdate(): void {
    this.currentState = this.itemIndex === TimePushGiftView.SelectIdx ? 'down' : 'up'
  }
}
