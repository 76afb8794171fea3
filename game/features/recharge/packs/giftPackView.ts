/*
 * Runs the page with a tab for each open seller of packs. Choosing a tab sets the current seller,
 * and the redraw takes title, background, countdown and packs from it. When the countdown ends,
 * new offers are asked for, and the changed activity brings the next redraw. If the order of packs
 * changes under the player's finger, taps are held back for a moment, and if details are missing,
 * all boxes are closed. Timers and watches are kept in separate lists, so that each can be
 * replaced without touching the others.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { setTimeout } from '../../../../framework/runtime/timers'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { funOpen } from '../../../core/gates/funOpen'
import { socketRequest } from '../../../core/net/requests'
import { Countdown } from '../../../core/time/countdown'
import { commonGiftSign } from '../../../home/red/keepers/giftSigns'
import { requestGiftDetails } from '../../../models/offers/giftDetails'
import type { PackSeller } from '../../../shared/offers/rows/packs'
import { quitShopWith } from '../../../ui/offers/quitShop'
import { IconTabItem } from '../../../ui/views/iconTab'
import { LivePage } from '../../../ui/views/livePage'
import { type TabName, ViewState } from '../../../ui/views/tabHost'
import type { LingLongGeComp } from '../../../ui/widgets/lingLongGeComp'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { GiftPackItem } from './giftPackItem'
import { shownPacks } from './packList'

interface Seller {
  name: PackSeller
  stem: 'day' | 'week' | 'month'
  redName: string
  /** Asks for new offers when the old ones are over. */
  renew: string
}

const sellers: Seller[] = [
  { name: 'dailyGift', stem: 'day', redName: '免费日礼包', renew: 'ac.w' },
  { name: 'weeklyGift', stem: 'week', redName: '免费周礼包', renew: 'ac.x' },
  { name: 'monthlyGift', stem: 'month', redName: '免费月礼包', renew: 'ac.y' },
]

/** So much the list leaves to the way to the month's rewards, and so much without it. */
const [room, margin] = [150, 20]
/** Several packs may lack their details at once. */
const RESET_MS = 200
/** Until the player has seen that another pack lies under his finger. */
const SEEN_MS = 1000

/** Packs of the day, the week and the month. */
export class GiftPackView extends LivePage {
  declare tab_gift: TabBar
  declare img_title: Image
  declare img_bg: Image
  declare g_npc: Group
  declare lbl_time: Label
  declare scr_gift: Scroller
  declare list_gift: List
  declare btn_month: LingLongGeComp
  private host: ViewState | null = null
  /**
   * Tabs set this through `choose`. Until then it is the first seller, so a redraw has one from
   * the start.
   */
  private seller = sellers[0]!
  /** What most come for, once it was there. */
  private preferred: PackSeller | undefined
  private watch: Disposable[] = []
  private clock: Disposable[] = []
  private reset: Disposable[] = []
  private rest: Disposable[] = []
  /**
   * Ids of the packs last drawn, joined by commas. Empty means that nothing has been drawn since
   * the tab was chosen.
   */
  private listed = ''
  /**
   * True while a request for new offers is under way.
   */
  private isRenewing = false

  constructor() {
    super()
    this.skinName = 'RechargeLibaoSkin'
  }

  override onReady(): void {
    this.list_gift.itemRenderer = GiftPackItem
    this.tab_gift.itemRenderer = IconTabItem
    for (const event of ['ON_PAY_DONE', 'user_vipExp_change', 'rgift_buy_success'] as const)
      this.on(event, this.refreshLater, this)
    this.on('Activity_Over', this.buildTabs, this)
    this.on('gift_data_wrong', this.resetSoon, this)
    // What was won lay over the list while it closed up.
    this.on('common_reward_closed', this.holdTaps, this)
    const names = sellers.map(({ name }) => name)
    ActivityManager.onActivityModify(names, null, this.refreshLater, this, this.disposeArr)
    playMovie({ movie: 'npc_full_32_ske_json', parent: this.g_npc, playTimes: 0, pool: false, context: this })
    // The scroller's lower edge moves with the button: 150 when it shows, 20 when it does not.
    this.btn_month.visChangeCb = (isShown) => {
      this.scr_gift.bottom = isShown ? room : margin
    }
    this.buildTabs()
  }

  override onExit(): void {
    // These are not in the page's own list of disposables, so they have to be released here,
    // before the parent's exit.
    for (const handles of [this.watch, this.clock, this.reset, this.rest]) dispose(handles)
    this.host?.dispose()
    this.host = null
    super.onExit()
  }

  private buildTabs(): void {
    // Sellers keep their order from the table above. Since this also runs when an activity is
    // over, a closed seller loses its tab without the page being opened again.
    const array = sellers
      .filter(({ name }) => funOpen.isOpen1(name))
      .map((seller) => ({
        ...seller,
        icon_up: `btn_recharge_${seller.stem}_up_png`,
        icon_down: `btn_recharge_${seller.stem}_down_png`,
      }))
    // The preference outlasts a rebuild, as it is set once weekly packs are open and not cleared.
    if (array.some(({ name }) => name === 'weeklyGift')) this.preferred = 'weeklyGift'
    // The old host goes first, so that two of them do not serve the same tab bar.
    this.host?.dispose()
    this.host = new ViewState({
      tab: this.tab_gift,
      array,
      defaultSelectName: this.preferred,
      onSelect: this.choose,
      context: this,
    })
  }

  private choose(name: TabName): void {
    this.seller = sellers.find((each) => each.name === name)!
    // The other tab has other packs. Without this their ids would count as a change, and taps
    // would be held after each switch.
    this.listed = ''
    const sign = `${this.seller.name}_red` as const
    // The sign is set at the first visit of a seller, and only then is the red dot's update put.
    if (!commonGiftSign[sign]) {
      commonGiftSign[sign] = true
      put('gift_red_update')
    }
    this.refreshLater()
    // The watch belongs to the seller left behind and is replaced by that of the new one.
    this.watch = dispose(this.watch)
    this.watch.push(quitShopWith(`${this.seller.name}Onoff`))
  }

  protected refresh(): void {
    const { stem, name } = this.seller
    this.img_title.source = `tip_recharge_${stem}_png`
    this.img_bg.source = `bg_recharge_libao_${stem === 'day' ? 1 : 2}_png`
    void this.showPacks()
    // A redraw can come while the old countdown still runs, and two would write to the same label
    // and both ask for new offers.
    dispose(this.clock)
    const endTime = ActivityManager.getActivity(name)?.ext
    const complete = () => void this.renew()
    this.clock = [new Countdown({ component: this.lbl_time, endTime, isAct: true, complete })]
  }

  /** New offers have no details yet. */
  private async showPacks(): Promise<void> {
    // The seller is read only after this wait. If the player changes tabs meanwhile, the packs are
    // those of the tab he is on now.
    await requestGiftDetails()
    if (!this.isEnter) return
    const { packs, isComplete } = shownPacks(this.seller.name)
    // A list with gaps is not drawn at all. The old rows stay until the event closes everything.
    if (!isComplete) {
      put('gift_data_wrong')
      return
    }
    const listed = packs.map(({ id }) => id).join()
    // Going from 1,2,4,5 to 3,5,1,2 puts other packs in the same spots, so taps are held. The same
    // ids in the same order, or the first drawing of a tab, hold nothing.
    if (this.listed && listed !== this.listed) this.holdTaps()
    this.listed = listed
    setListData(this.list_gift, packs, { donotReset: true })
  }

  /** Where a free one was there may now be one for ingots, which are spent without a question. */
  private holdTaps(): void {
    const { list_gift: list } = this
    // A second call starts the wait over. Without this the earlier timer would let taps through
    // too soon.
    dispose(this.rest)
    this.rest = []
    list.touchChildren = false
    const release = () => {
      list.touchChildren = true
    }
    // The handle lands in `rest`, where the next call or the exit finds it.
    setTimeout(release, null, SEEN_MS, this.rest)
  }

  /** Until the answer every new drawing finds the old offers over. */
  private async renew(): Promise<void> {
    // A redraw with offers that are over starts another countdown, which may end at once and come
    // here again. The flag keeps that from sending a second request.
    if (this.isRenewing) return
    this.isRenewing = true
    await socketRequest(this.seller.renew)
    this.isRenewing = false
  }

  private resetSoon(): void {
    // Each event puts the closing off: with events at 0 and 100 ms it happens once, at 300 ms.
    // Several incomplete drawings thus bring one message.
    dispose(this.reset)
    const closeAll = () => {
      // The message comes along with the closing, so the player learns why all boxes are gone.
      tooltipTR('main@dataChange')
      UI.clearBox()
    }
    this.reset = []
    setTimeout(closeAll, null, RESET_MS, this.reset)
  }
}
