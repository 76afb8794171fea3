/*
 * Shows packs that are bought first and whose price can be fetched back after a set time. The
 * chosen tab and the activity's record together decide what refresh draws: days, rewards, price,
 * lock and button. A press buys or fetches back according to the pack's status, and changes of the
 * activity bring refresh round again. The countdowns end in refresh too, and they are disposed on
 * exit with the slides.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Event, PropertyEvent } from '../../../../engine/events/event'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { time } from '../../../../framework/runtime/time'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import type { RoundOf } from '../../../core/net/replies'
import { isReply } from '../../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { daysLeft } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { GREEN } from '../../../core/view/colours'
import { callLaterTwice } from '../../../core/view/delays'
import { colorHtml } from '../../../core/view/format'
import { FreeBuyRedHelper } from '../../../models/offers/freeBuyRed'
import { type FreeBuyRow, FreeBuyStatus } from '../../../shared/offers/freeBuy'
import type { FreeBuyPack } from '../../../shared/offers/rows/freeBuy'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { TabPage } from '../../../ui/views/tabHost'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { flyIn } from './flyIn'
import { FreeBuyRewardItem } from './freeBuyRewardItem'
import { FreeBuyTabItem } from './freeBuyTabItem'
import { findPack } from './packs'

const ACTIVITY = 'freeBuy'
/**
 * A JSON map from pack id to the start of the round in which the pack was last looked at.
 */
const SEEN = 'freeBuyDailyMap'
const TAB_ITEM_WIDTH = 134

type Round = RoundOf<typeof ACTIVITY>

/** Packs whose price comes back some days later. */
export class FreeBuyView extends TabPage {
  declare list_tab: List
  declare sc: Scroller
  declare list: List
  declare img_arrow1: DisplayObject
  declare img_arrow2: DisplayObject
  declare img_day: Image
  declare img_day1: Image
  declare g_start: DisplayObject
  declare lbl_count: Label
  declare lbl_fin: DisplayObject
  declare g_buy: DisplayObject
  declare lbl_num: Label
  declare btn_buy: Button & { tip: DisplayObject }
  declare g_time: DisplayObject
  declare lbl_time: Label
  declare g_tip3: DisplayObject
  declare lbl_limit: Label
  private isBusy = false
  /**
   * Slides and the round's countdown, which live until the page is left.
   */
  private clocks: Disposable[] = []
  /**
   * Kept apart from the others because every drawing of the state replaces it.
   */
  private refund: Disposable[] = []

  constructor() {
    super()
    this.skinName = 'FullLingYuanGouSkin'
  }

  override onReady(): void {
    this.list_tab.itemRenderer = FreeBuyTabItem
    this.list.itemRenderer = FreeBuyRewardItem
    ActivityManager.onActivityModify(ACTIVITY, null, this.refresh, this, this.disposeArr)
    this.on('next_day_change', this.refresh, this)
    this.tap(this.btn_buy, () => void this.press())
    this.disposeArr.push(
      addDisposableListener(this.list_tab, Event.CHANGE, this.choose, this),
      addDisposableListener(this.list, PropertyEvent.PROPERTY_CHANGE, this.showArrows, this),
    )
    this.img_arrow1.visible = this.img_arrow2.visible = false
    const { record } = this
    if (record?.l.length) {
      setListData(this.list_tab, record.l)
      // The row getter reads this index, so it has to be set before markSeen and refresh.
      this.list_tab.selectedIndex = firstOf(record)
      this.markSeen()
      this.countTo(record.end)
    }
    this.slideIn()
    this.refresh()
    put('open_free_buy')
  }

  override onExit(): void {
    this.clocks = dispose(this.clocks)
    this.refund = dispose(this.refund)
    releaseFeatureRes('freeBuy')
  }

  /**
   * Looked up anew at each use, so that a changed activity is seen without copying it here.
   */
  private get record(): Round | undefined {
    return ActivityManager.getActivity(ACTIVITY)
  }

  /** The pack that is looked at, as it is now. */
  private get row(): FreeBuyRow | undefined {
    return this.record?.l[this.list_tab.selectedIndex]
  }

  /**
   * Brings the rewards back to their beginning, since the last pack may have been scrolled.
   */
  private choose(): void {
    this.list.scrollH = 0
    this.markSeen()
    this.refresh()
    this.slideIn()
  }

  private slideIn(): void {
    // With needReset, flyIn remembers the resting place, so a slide that interrupts another still
    // ends there. From a place of 0 it starts at 0 - (-200) = 200 and runs back to 0.
    this.clocks.push(flyIn(this.sc, { needReset: true, offsetX: -200, duration: 500 }))
  }

  private countTo(endTime: number): void {
    const complete = () => this.refresh()
    this.clocks.push(new Countdown({ component: this.lbl_count, endTime, trKey: daysLeft, complete }))
  }

  /** In each round packs are new once more. */
  private markSeen(): void {
    const { row, record } = this
    if (!row || !record) return
    const seen = seenPacks()
    // Already seen in this round: neither the setting nor the badge event is needed again.
    if (seen[row.id] === record.start) return
    // The other packs' entries are copied along, as the setting is written as a whole.
    setGameSetValue(SEEN, JSON.stringify({ ...seen, [row.id]: record.start }))
    put('freebuy_red_change', row.id)
  }

  private refresh(): void {
    const { row, record } = this
    if (!row || !record) return
    const hasEnded = isOver(record.end)
    this.g_start.visible = !hasEnded
    this.lbl_fin.visible = hasEnded
    this.btn_buy.tip.visible = FreeBuyRedHelper.btnRed(row)
    const pack = findPack(row.id)
    if (!pack) {
      console.error('server gift id not find in free_buy_json', row.id)
      return
    }
    this.showDays(pack.rebateDay)
    const { status } = row
    // The pack's status goes into every award, because the reward item shows its stamp by it.
    setListData(
      this.list,
      pack.awards.map((award) => ({ ...award, status })),
    )
    setListData(this.list_tab, record.l, { donotReset: true })
    this.lbl_num.text = String(pack.price)
    // For a locked pack the button's state is left alone: isUnlocked has hidden the buying group
    // and the refund time.
    if (this.isUnlocked(pack, record)) this.showState(row, hasEnded)
    // The arrows depend on the list's content width, which is measured after the new rewards have
    // had time to be laid out.
    callLaterTwice(this.showArrows, this)
  }

  private showDays(days: number): void {
    // One picture for each digit: 15 uses '1' and '5', while 7 uses '7' and takes the second
    // picture out of the layout. Longer numbers leave the pictures unchanged.
    const digits = String(days)
    if (digits.length > 2) return
    this.img_day.source = `icon_lingyuangou_${digits[0]}_png`
    this.img_day1.visible = this.img_day1.includeInLayout = digits.length > 1
    if (digits[1]) this.img_day1.source = `icon_lingyuangou_${digits[1]}_png`
  }

  /** Some wait for another one; nothing is known of those whose table and record differ. */
  private isUnlocked({ pre }: FreeBuyPack, { l }: Round): boolean {
    // A pack without a precondition leaves this falsy and counts as open below.
    const first = pre && findPack(pre)
    const bought = l.find(({ id }) => id === pre)
    if (pre && !first) console.error('pre buy condition item in free_buy_json not find!', pre)
    else if (pre && !bought) console.error('pre buy condition item in server response not find!')
    if (pre && !(first && bought)) return false
    // The earlier pack opens this one as soon as it is bought; its price need not have been
    // fetched back yet.
    const isOpen = !first || bought!.status !== FreeBuyStatus.offered
    this.g_buy.visible = isOpen
    this.g_tip3.visible = !isOpen
    if (!isOpen) this.g_time.visible = false
    if (first) this.lbl_limit.text = tr('welfare@limit', { name: first.name })
    return isOpen
  }

  private showState({ status, rebate }: FreeBuyRow, hasEnded: boolean): void {
    // Without this, each refresh would leave one more countdown writing to the same label.
    this.refund = dispose(this.refund)
    const set = (label: string, isEnabled: boolean, waits = false) => {
      this.btn_buy.label = tr(label)
      setEnabled(this.btn_buy, isEnabled)
      this.g_time.visible = waits
      if (waits) this.countRefund(rebate)
    }
    // A bought pack keeps its button enabled even while the refund is still to come: a press then
    // tells the player to wait. The clock shows only during that wait.
    if (status === FreeBuyStatus.offered) set(hasEnded ? 'main@timePast' : 'main@buy', !hasEnded)
    else if (status === FreeBuyStatus.bought) set('welfare@drawReturn', true, !isOver(rebate))
    else if (status === FreeBuyStatus.paidBack) set('main@awded', false)
    else console.error('status not allow, check buy status:', status)
  }

  private countRefund(endTime: number): void {
    // Colours the placeholder letters and leaves the unit plain; the mask built from these parts
    // is then filled with the time left.
    const part = (letters: string, unit: string) => colorHtml(letters, GREEN) + tr(unit)
    const mask = part('dd', 'main@day') + part('hh', 'main@hour') + part('mm', 'main@min')
    const trKey = (left: number) => time.leftCountdown(left, mask)
    // When the time is up, refresh runs showState again, which then hides the clock.
    const complete = () => this.refresh()
    const look = { component: this.lbl_time, timeColor: GREEN }
    this.refund = [new Countdown({ ...look, endTime, trKey, complete })]
  }

  private showArrows(): void {
    const { scrollH, contentWidth } = this.list
    // How far the list can be scrolled. Content of 900 in a view of 600 leaves 300: the first
    // arrow shows above 67 and the second below 233, half a tab from either end.
    const rest = contentWidth - this.sc.width
    this.img_arrow1.visible = rest > 0 && scrollH > TAB_ITEM_WIDTH / 2
    this.img_arrow2.visible = rest > 0 && scrollH < rest - TAB_ITEM_WIDTH / 2
  }

  private async press(): Promise<void> {
    const { row, record } = this
    if (!row || !record) return
    // One request at a time: a second press during the first could buy or fetch twice.
    if (this.isBusy) {
      tooltipTR('welfare@soFast')
      return
    }
    this.isBusy = true
    try {
      if (row.status === FreeBuyStatus.offered) await this.buy(row.id, record.end)
      else if (row.status === FreeBuyStatus.bought) await this.fetchBack(row)
    } finally {
      // Runs after failures as well, or one error would block the button for as long as the page
      // is open.
      this.isBusy = false
    }
  }

  private async buy(gId: number, end: number): Promise<void> {
    // Checked at the press, since the round may have ended after the button was last drawn.
    if (isOver(end)) tooltipTR('main@actIsEnd')
    else if (PropModel.hasEnoughGc(findPack(gId)?.price ?? 0, true)) await this.ask('ac.fb', gId)
  }

  private async fetchBack({ id, rebate }: FreeBuyRow): Promise<void> {
    if (isOver(rebate)) await this.ask('ac.fr', id)
    else tooltipTR('welfare@drawReturnTip')
  }

  /**
   * Shows the rewards and nothing more; the new status reaches the page through the activity's
   * change.
   */
  private async ask(route: 'ac.fb' | 'ac.fr', gId: number): Promise<void> {
    const reply = await paidRequest(route, { gId })
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }
}

/** What can be fetched, else what can be bought. */
function firstOf({ l, end }: Round): number {
  const due = l.findIndex((row) => FreeBuyRedHelper.btnRed(row))
  if (due >= 0) return due
  // When no pack is on offer, findIndex gives -1, which Math.max turns into the first tab.
  return isOver(end)
    ? 0
    : Math.max(
        0,
        l.findIndex(({ status }) => status === FreeBuyStatus.offered),
      )
}

function seenPacks(): { [id: number]: number } {
  try {
    // Object turns a stored null into an empty object, so that looking up an id doesn't throw.
    // Text that can't be parsed makes every pack count as unseen.
    return Object(JSON.parse(getGameSetValue(SEEN, '{}')))
  } catch {
    return {}
  }
}
