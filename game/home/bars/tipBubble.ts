import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Point } from '../../../engine/display/geometry'
import type { Event } from '../../../engine/events/event'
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
import { getBlock } from '../../core/net/getBlock'
import { isReply, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { Countdown } from '../../core/time/countdown'
import { isOver, isToday } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { store, storedRecord } from '../../core/util/stored'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { isDescendantOf } from '../../core/view/layout'
import { DAY, HOUR } from '../../shared/time'
import { withLoading } from '../../ui/loading/withLoading'
import { floatBob } from '../../ui/widgets/tweenEffects'
import { ActivityView } from './activityView'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    open_free_buy: true
  }
}

/** Where it points, and what it lies on. */
interface BubbleOptions {
  position: Pick<Point, 'x' | 'y'>
  parent: Group
}

/** How long it was seen today, and since when that counts. */
interface Shown {
  pass: number
  start: number
}

const ALL_SHOW_TIME = 10
const TWEEN_Y_DIS = 20
const FADE_MS = 200
const MINUTE = 60

/** The largest unit only; the last minute counts as one. */
function roughTime(seconds: number): string {
  if (seconds >= DAY) return `${Math.floor(seconds / DAY)}${tr('main@day')}`
  if (seconds >= HOUR) return `${Math.floor(seconds / HOUR)}${tr('main@hour')}`
  return seconds > 0 ? `${Math.max(1, Math.floor(seconds / MINUTE))}${tr('main@min')}` : ''
}

/** Recommends an offer beside its button for ten seconds a day. */
abstract class TipBubble extends UIComponent {
  declare lbl_time: Label
  declare img_title: Image
  protected abstract readonly storageKey: string
  private counting: Disposable | null = null
  private isClosing = false

  constructor(protected readonly options: BubbleOptions) {
    super()
    this.visible = false
    this.skinName = 'ItemBubbleSkin'
  }

  override onReady(): void {
    this.disposeArr.push(callLaterTwice(this.place, this))
    this.tweenShow()
    this.counting = setInterval(this.count, this, 1000)
    this.begin()
  }

  override onExit(): void {
    removeTweens(this)
    this.counting = disposeNull(this.counting)
    super.onExit()
  }

  protected abstract begin(): void

  private place(): void {
    const { position } = this.options
    this.x = position.x - this.width + 25
    this.y = position.y + this.height / 2 + 5
    this.visible = true
  }

  tweenShow(): void {
    this.alpha = 0
    const bob = () => this.disposeArr.push(floatBob(this, { offsetY: TWEEN_Y_DIS, duration: 1000 }))
    tween(this).to({ alpha: 1 }, FADE_MS).call(bob)
  }

  private count(): void {
    let shown = this.read()
    if (ActivityView.II?.visible && !UI.hasUIComponent(ComponentType.Box)) {
      if (!shown.start || !isToday(shown.start)) shown = { start: serverNow(), pass: 0 }
      shown.pass++
      this.write(shown)
    }
    if (shown.pass >= ALL_SHOW_TIME) this.tweenExit()
  }

  tweenExit(): void {
    this.counting = disposeNull(this.counting)
    this.write({ ...this.read(), pass: ALL_SHOW_TIME })
    if (this.isClosing) return
    this.isClosing = true
    removeTweens(this)
    tween(this)
      .to({ alpha: 0 }, FADE_MS)
      .call(() => display.removeFromParent(this))
  }

  /** A tap anywhere else closes it. */
  onTap({ target }: Event): void {
    if (!isDescendantOf(target as DisplayObject, this)) display.removeFromParent(this)
  }

  private read(): Shown {
    return { pass: 0, start: 0, ...storedRecord<Shown>(this.storageKey) }
  }

  private write(shown: Shown): void {
    store(this.storageKey, shown)
  }
}

export class FreeBuyBubble extends TipBubble {
  static async show(options: BubbleOptions): Promise<FreeBuyBubble> {
    const bubble = new FreeBuyBubble(options)
    await withLoading(checkRes('free_buy_json'))
    return options.parent.addChild(bubble)
  }

  protected readonly storageKey = 'freeBuyTipInfo'

  protected begin(): void {
    this.img_title.source = 'tip_lingyuangou_bubble_png'
    const endTime = ActivityManager.getActivity('freeBuy')?.end
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime, trKey: roughTime }))
    this.on('open_free_buy', this.tweenExit, this)
  }
}

/** The kind of fund that is recommended. */
const fundType = 'ingotFund'

export class FundBubble extends TipBubble {
  static async show(options: BubbleOptions): Promise<FundBubble | undefined> {
    const [reply] = await Promise.all([socketRequest('fd.a'), checkRes('fund_json')])
    if (!isReply(reply)) return undefined
    cache.set('Fund.getList', reply)
    return options.parent.addChild(new FundBubble(options))
  }

  protected readonly storageKey = 'fundTipInfo'

  protected begin(): void {
    this.name = 'fundTip'
    this.img_title.source = 'tip_fund_ingotFund_bubble_png'
    const trKey = (left: number) => tr('main@remainTime', { time: roughTime(left) })
    const complete = () => this.refresh()
    const { end: endTime } = this
    this.disposeArr.push(new Countdown({ component: this.lbl_time, endTime, trKey, complete }))
    cache.onChange('Fund.getList', this.refresh, this, this.disposeArr)
    this.on('fund_open', this.tweenExit, this)
    this.refresh()
  }

  private get end(): number {
    return getBlock('Fund.getList')?.[fundType]?.buyTime ?? 0
  }

  private refresh(): void {
    if (isOver(this.end) || !(getUserField('fund')?.[fundType] > 0)) this.tweenExit()
  }
}
