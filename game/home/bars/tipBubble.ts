/*
 * Shows a small bubble beside a button to recommend an offer, for a limited number of seconds a
 * day. A caller asks the static isDue of a kind and then its show, which loads what is needed and
 * adds the bubble to the bar. TipBubble places it, fades it in, counts the seconds seen and closes
 * it; FreeBuyBubble and FundBubble supply the picture, the countdown and the page to open. The
 * seconds are kept in the store under storageKey, the same key that isDue reads, so closing for
 * the day also keeps the next bubble away.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Point } from '../../../engine/display/geometry'
import { TouchEvent } from '../../../engine/display/touch'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { checkRes } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import { funOpen } from '../../core/gates/funOpen'
import { getBlock } from '../../core/net/getBlock'
import { isReply, keepBlock, socketRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { RechargeTabType, WelfareType } from '../../core/openers/viewTypes'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { isOver, isToday } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { addDisposableListener } from '../../core/util/disposables'
import { store, storedRecord } from '../../core/util/stored'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { isDescendantOf } from '../../core/view/layout'
import { type FreeBuyRow, FreeBuyStatus } from '../../shared/offers/freeBuy'
import { DAY, HOUR } from '../../shared/time'
import { withLoading } from '../../ui/loading/withLoading'
import { floatBob } from '../../ui/widgets/tweenEffects'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    open_free_buy: true
  }
}

/** Where it points, and the bar that it lies on. */
interface BubbleOptions {
  position: Pick<Point, 'x' | 'y'>
  parent: Group
}

/** How long it was seen today, and since when that counts. */
interface Shown {
  pass: number
  start: number
}

/**
 * Seconds a day, as count adds one for each tick of its 1000 ms interval.
 */
const ALL_SHOW_TIME = 10
const TWEEN_Y_DIS = 20
const FADE_MS = 200
const MINUTE = 60

/** The largest unit only; the last minute counts as one. */
function roughTime(seconds: number): string {
  if (seconds >= DAY) return `${Math.floor(seconds / DAY)}${tr('main@day')}`
  if (seconds >= HOUR) return `${Math.floor(seconds / HOUR)}${tr('main@hour')}`
  // 150 seconds give 2 minutes and 30 seconds give 1; at zero or below the text is empty.
  return seconds > 0 ? `${Math.max(1, Math.floor(seconds / MINUTE))}${tr('main@min')}` : ''
}

/** How long a bubble was seen today. */
function shownToday(key: string): Shown {
  const { pass = 0, start = 0 } = storedRecord<Shown>(key)
  // A record from an earlier day counts as nothing seen, with a new start. Nothing is stored here;
  // that is left to count and tweenExit.
  return isToday(start) ? { pass, start } : { pass: 0, start: serverNow() }
}

const hasTimeLeft = (key: string) => shownToday(key).pass < ALL_SHOW_TIME

/** Recommends an offer beside its button for ten seconds a day. */
abstract class TipBubble extends UIComponent {
  declare lbl_time: Label
  declare img_title: Image
  protected abstract readonly storageKey: string
  private counting: Disposable | null = null
  /**
   * Set once the closing fade has begun, as several triggers may ask for it.
   */
  private isClosing = false

  constructor(protected readonly options: BubbleOptions) {
    super()
    // Hidden until place has run, since the position depends on the bubble's own width and height.
    this.visible = this.includeInLayout = false
    this.skinName = 'ItemBubbleSkin'
  }

  override onReady(): void {
    this.disposeArr.push(callLaterTwice(this.place, this))
    this.tweenShow()
    this.counting = setInterval(this.count, this, 1000)
    this.tap(this, () => void this.open())
    // Listens on the whole stage, because the taps that close the bubble fall outside it.
    this.disposeArr.push(addDisposableListener(this.stage!, TouchEvent.TAP, this.onTap, this))
    // Comes last because begin may close the bubble at once, as FundBubble does for a fund already
    // bought. tweenExit then finds the interval to stop and the fade-in to replace.
    this.begin()
  }

  override onExit(): void {
    removeTweens(this)
    // The interval is not in disposeArr, so it has to be stopped by hand.
    this.counting = disposeNull(this.counting)
    super.onExit()
  }

  protected abstract begin(): void
  /** The page of its offer. */
  protected abstract open(): Promise<void>

  private place(): void {
    const { position } = this.options
    // Puts the right edge 25 beyond the given point and the top half a height plus 5 below it. For
    // a point at 600, 300 and a size of 200 by 80 this gives x 425 and y 345.
    this.x = position.x - this.width + 25
    this.y = position.y + this.height / 2 + 5
    this.visible = true
  }

  tweenShow(): void {
    this.alpha = 0
    // Bobbing begins only when the fade-in is complete, so a bubble closed during the fade never
    // starts it.
    const bob = () => this.disposeArr.push(floatBob(this, { offsetY: TWEEN_Y_DIS, duration: 1000 }))
    tween(this).to({ alpha: 1 }, FADE_MS).call(bob)
  }

  private count(): void {
    // Seconds behind a box or on a hidden bar are not counted, as the player cannot see the bubble
    // then.
    if (!this.options.parent.visible || UI.hasUIComponent(ComponentType.Box)) return
    const { pass, start } = shownToday(this.storageKey)
    store(this.storageKey, { pass: pass + 1, start })
    // With 9 seconds stored this tick writes 10, which is no longer below the limit, and the
    // bubble closes.
    if (!hasTimeLeft(this.storageKey)) this.tweenExit()
  }

  tweenExit(): void {
    this.counting = disposeNull(this.counting)
    // Uses up the rest of the day, whatever the reason for closing. After an early exit at 3
    // seconds the store holds 10, and isDue stays false until the day changes.
    store(this.storageKey, { ...shownToday(this.storageKey), pass: ALL_SHOW_TIME })
    if (this.isClosing) return
    this.isClosing = true
    removeTweens(this)
    tween(this)
      .to({ alpha: 0 }, FADE_MS)
      .call(() => display.removeFromParent(this))
  }

  /** A tap anywhere else closes it. */
  onTap({ target }: TouchEvent): void {
    // Goes at once and leaves the stored seconds as they are, so unlike after tweenExit the bubble
    // may be due again today.
    if (!isDescendantOf(target as DisplayObject, this)) display.removeFromParent(this)
  }
}

const freeBuyTip = 'freeBuyTipInfo'

export class FreeBuyBubble extends TipBubble {
  /** Something can still be bought today, and the player has hardly been told. */
  static isDue(): boolean {
    const round = ActivityManager.getActivity('freeBuy')
    // Without a round the list is empty, so no pack is on offer and the bubble is not due.
    const packs = (round?.l ?? []) as FreeBuyRow[]
    const isOffered = !isOver(round?.end ?? 0) && packs.some(({ status }) => status === FreeBuyStatus.offered)
    return funOpen.isOpen1('freeBuy') && isOffered && hasTimeLeft(freeBuyTip)
  }

  static async show(options: BubbleOptions): Promise<FreeBuyBubble> {
    const bubble = new FreeBuyBubble(options)
    await withLoading(checkRes('free_buy_json'))
    return options.parent.addChild(bubble)
  }

  /**
   * A subclass field is set only after the base constructor has returned, so that constructor must
   * not read it.
   */
  protected readonly storageKey = freeBuyTip

  protected begin(): void {
    this.img_title.source = 'tip_lingyuangou_bubble_png'
    const endTime = ActivityManager.getActivity('freeBuy')?.end
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime, trKey: roughTime }))
    // Once this event has come the recommendation has done its work, and the bubble closes for the
    // day.
    this.on('open_free_buy', this.tweenExit, this)
  }

  protected async open(): Promise<void> {
    await withLoading(checkRes('activity_json'))
    await OpenModule.openWelfare(WelfareType.freeBuy)
  }
}

/** The kind of fund that is recommended. */
const fundType = 'ingotFund'
const fundTip = 'fundTipInfo'

export class FundBubble extends TipBubble {
  static isDue(): boolean {
    // A missing fund compares as false here, so it counts as not available.
    return funOpen.isOpen('fund') && getUserField('fund')?.[fundType] > 0 && hasTimeLeft(fundTip)
  }

  static async show(options: BubbleOptions): Promise<FundBubble | undefined> {
    const [reply] = await Promise.all([socketRequest('fd.a'), checkRes('fund_json')])
    // Without a proper reply there is no end time to show, so no bubble is made and the caller
    // gets undefined.
    if (!isReply(reply)) return undefined
    // Must come before the bubble is added, because begin reads the end time and the purchase from
    // this block.
    keepBlock('Fund.getList', reply, 'fd.a')
    return options.parent.addChild(new FundBubble(options))
  }

  protected readonly storageKey = fundTip

  protected begin(): void {
    this.name = 'fundTip'
    this.img_title.source = 'tip_fund_ingotFund_bubble_png'
    const trKey = (left: number) => tr('main@remainTime', { time: roughTime(left) })
    // When the time runs out, refresh finds the fund over and closes the bubble.
    const complete = () => this.refresh()
    const { end: endTime } = this
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime, trKey, complete }))
    // A purchase made elsewhere shows up as a change of this block, and refresh then closes the
    // bubble.
    cache.onChange('Fund.getList', this.refresh, this, this.disposeArr)
    this.on('fund_open', this.tweenExit, this)
    this.refresh()
  }

  protected open(): Promise<void> {
    return OpenModule.openRecharge(RechargeTabType.fund)
  }

  private get end(): number {
    // Without the block the end is 0.
    return getBlock('Fund.getList')?.[fundType]?.buyTime ?? 0
  }

  private refresh(): void {
    const isBought = !!getBlock('Fund.getList')?.[fundType]?.buy
    // The negated comparison also catches a missing field: undefined > 0 is false, so the bubble
    // closes.
    if (isBought || isOver(this.end) || !(getUserField('fund')?.[fundType] > 0)) this.tweenExit()
  }
}
