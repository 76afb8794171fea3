/*
 * Runs the escort office: the player picks an order, sees its cost and awards, sends a cart and
 * watches it travel. Changes of data lead to refresh, which fills the list, settles the selection
 * and calls showOrder; a choice in the list calls showOrder directly. It writes the chosen id to
 * the shared EscortCarList, from which cost, start and the list items read it. One timer moves the
 * cart each second while its own order is shown, another makes the host speak, and both end when
 * the panel closes.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { numbers } from '../../../framework/runtime/numbers'
import { time } from '../../../framework/runtime/time'
import { setInterval } from '../../../framework/runtime/timers'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { playSound } from '../../core/audio/sounds'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { serverBadge } from '../../core/net/serverBadge'
import { openerPorts } from '../../core/openers/openerPorts'
import { isGuideStepPending, showFunGuideOnce } from '../../core/player/guides'
import { serverNow } from '../../core/time/serverClock'
import { formatBigNumber } from '../../core/util/bigNumber'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { setNightColor, setStatusColor } from '../../core/view/format'
import { isVisibleOnStage } from '../../core/view/layout'
import type { EscortOrder } from '../../shared/escort'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { PaperPropItem } from '../../ui/items/propItem'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { CommonBuyCountPanel } from '../../ui/shop/commonBuyCountPanel'
import { followPossessions } from '../../ui/views/followPossessions'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { playMovie } from '../../ui/widgets/playMovie'
import { bindScrollerArrows, type ScrollerArrows } from '../../ui/widgets/scrollerHelpers'
import { isCrossMap } from '../../world/bosses/crossHosting'
import { EscortCarItem } from './escortCarItem'
import { EscortCarList, orderOf, ownCart } from './escortCarList'
import { EscortRecordBox } from './escortRecordBox'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The player looks at another order. */
    Escort_list_sel: true
  }
}

const master = 234
/** Pixels from one order to the next. */
const pitch = 138
/** He speaks by himself, and to whoever touches him, but not at every touch. */
const [talkEvery, talkPause] = [15_000, 5000]
/** The order that new players are shown. */
const firstMap = 13
const firstOrder = 'guide_escort_tzb'
const longest = 4000
/** From the office's gate to the place: two ends, and between them what bends the way. */
const road = [
  [85, 226],
  [230, 69],
  [192, 240],
  [321, 118],
] as const

/** The escort office: where carts may be sent, and where the own one is. */
export class EscortFullPanel extends UIComponent {
  declare list_biaodan: List
  declare scr: Scroller
  declare list_rect: DisplayObject
  declare img_arrow_left: Button
  declare img_arrow_right: Button
  declare btn_record: BadgeButton
  declare btn_quick: Button
  declare btn_goto: Button
  declare btn_start: Button
  declare role: CommonRoleComp
  declare coins: Group
  declare shengwangtishi: Group
  declare img_typename: Image
  declare img_end: Image
  declare lbl_endname: Label
  declare img_cost: Image
  declare lbl_num: Label
  declare pro: ProgressBar
  declare lbl_time_1: Label
  declare lbl_time_2: Label
  declare img_mache: Image
  declare list_award: List
  declare motai: Image
  declare mv: Group

  private readonly orders = EscortCarList.Instance
  private arrows!: ScrollerArrows
  private trip: Disposable | null = null
  private talking: Disposable | null = null
  private talkedAt = Number.NEGATIVE_INFINITY

  static show(): EscortFullPanel {
    return UIOpen.openBox(new EscortFullPanel())
  }

  constructor() {
    super()
    this.skinName = 'EscortFullSkinSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.motai.visible = this.shengwangtishi.visible = false
    this.list_biaodan.itemRenderer = EscortCarItem
    this.list_award.itemRenderer = PaperPropItem
    this.pro.labelFunction = () => ''
    this.arrows = bindScrollerArrows(this.scr, this.img_arrow_left, this.img_arrow_right)
    this.disposeArr.push(
      this.arrows,
      addDisposableListener(this.list_biaodan, Event.CHANGE, this.select, this),
      addDisposableListener(this, TouchEvent.TAP, this.hint, this),
    )
    this.bindTaps()
    followPossessions(this, this.refresh, ['Escort.getInfo', 'RedDot.getInfo'], 'main_task_id_change')
    // An order is paid with either of these two, so a change in either redraws the cost line
    // alone, not the whole order.
    this.disposeArr.push(
      PropModel.watchNum(PropId.escortCost, this.showCost, this),
      PropModel.watchNum(PropId.respect, this.showCost, this),
      callLaterTwice(() => this.refresh()),
    )
    this.role.setRoleData(getConfig('npc_json', master)!)
    this.talk()
    this.on('get_comp_by_name', this.getComp, this)
    if (isGuideStepPending(FunKey.escort)) showFunGuideOnce(FunKey.escort)
  }

  override onExit(): void {
    this.trip = disposeNull(this.trip)
    this.talking = disposeNull(this.talking)
    // The selection outlives the panel because the list object is shared. With 0 the next opening
    // finds no earlier choice and falls back to the cart or the furthest way.
    this.orders.curSelId = 0
    releaseFeatureRes('escort')
  }

  private bindTaps(): void {
    this.tap(this.btn_start, singly(this.start.bind(this)))
    this.tap(this.btn_record, singly(EscortRecordBox.show))
    this.tap(this.btn_quick, () => CommonBuyCountPanel.show({ type: 'escort', val: this.orders.curSelId }))
    this.tap(this.btn_goto, this.goToCart, this)
    this.tap(this.role, () => {
      // serverNow counts seconds and the pause is in milliseconds. If he spoke at second 100, a
      // touch at 103 gives 3000 and is ignored, while one at 105 gives 5000 and makes him speak.
      if (serverNow() * 1000 - this.talkedAt >= talkPause) this.talk()
    })
  }

  /**
   * Turns a name from the bus into the object on this panel. A name it does not know goes back
   * unchanged, and so does any name while the panel is not visible on the stage.
   */
  private getComp(name: string | DisplayObject): string | DisplayObject {
    if (!isVisibleOnStage(this)) return name
    if (name === 'guide_escort_list') return this.list_rect
    if (name !== firstOrder) return name
    // If that order is not in the list the index is -1, there is no such child, and the name
    // itself is returned.
    const at = this.ids.findIndex((id) => orderOf(id)?.mapid === firstMap)
    return this.list_biaodan.children[at] ?? name
  }

  /** One after the other, and none twice in a row by a touch. */
  private talk(): void {
    this.talkedAt = serverNow() * 1000
    const lines = tr('escort@talkInfo').split('&')
    this.role.talkMotion(lines[numbers.getRandomInt(0, lines.length - 1)], false)
    // Starting the interval anew puts his next words a full 15 seconds after these, even if a
    // touch brought them.
    this.talking?.dispose()
    this.talking = setInterval(this.talk, this, talkEvery)
  }

  // The orders

  private ids: number[] = []

  private refresh(): void {
    const { list_biaodan: list } = this
    const ids = this.orders.getList()
    // Compares the ids as text, such as "3,5,8", order included. While they stay the same the list
    // is not filled again, so a mere change of the cart's record leaves selection and scrolling
    // alone.
    const isNew = ids.join() !== this.ids.join()
    this.ids = ids
    if (isNew) setListData(list, ids)
    if (isNew || list.selectedIndex < 0) this.chooseFirst()
    this.btn_record.tip.visible = serverBadge('escort.state') > 0
    this.showOrder()
    // A finished cart's award is fetched without a tap, as soon as a refresh finds it in the
    // record.
    if (ownCart().award) void this.claim()
  }

  /** The cart on the road, or the furthest way. */
  private chooseFirst(): void {
    const { ids, scr } = this
    const { status, carId = 0 } = ownCart()
    const chosen = ids.indexOf(this.orders.curSelId)
    // An order already looked at stays chosen if it is still in the list; after that comes the
    // cart's order, then the last one. The list is sorted by rising level, so the last is the
    // furthest: index 4 of five orders.
    const at = chosen >= 0 ? chosen : status ? ids.indexOf(carId) : ids.length - 1
    this.list_biaodan.selectedIndex = at
    const place = () => {
      const { viewport, width } = scr
      // Keeps the scroll within the content. For index 4 the wish is 4 * 138 = 552, but with
      // content 966 wide and a view of 600 it stops at 366. Content narrower than the view gives 0
      // instead of a negative value.
      if (viewport) viewport.scrollH = Math.max(0, Math.min(pitch * at, viewport.contentWidth - width))
      this.arrows.updateBtn()
    }
    this.disposeArr.push(callLaterTwice(place))
  }

  private select(): void {
    this.showOrder()
    // The bus hears of the guide's order under the same name that getComp resolves. Only this
    // handler puts it; refresh goes to showOrder directly.
    if (orderOf(this.orders.curSelId)?.mapid === firstMap) put('btn_click', { name: firstOrder })
  }

  private showOrder(): void {
    const order = orderOf(this.ids[this.list_biaodan.selectedIndex] ?? 0)
    if (!order) return
    // Must be set before showCost and before 'Escort_list_sel' goes out, since both the cost line
    // and the list items read the selection from here.
    this.orders.curSelId = order.id
    this.img_typename.source = `tip_escort_title_${order.type}_png`
    this.img_end.source = `icon_escort_end_${order.id}_png`
    this.lbl_endname.text = getConfig('map_json', order.mapid)?.name ?? ''
    setNightColor(this.lbl_endname, order.quality)
    this.showCost()
    // Has to come before the cart is placed, because place multiplies its share by this maximum.
    this.pro.maximum = order.time
    setListData(this.list_award, order.awards)
    // This method runs at every refresh and choice, so the old timer must go first; otherwise
    // several would move the cart, each for its own order.
    this.trip = disposeNull(this.trip)
    const { status, carId } = ownCart()
    // Three views: no cart at all, the cart on this order, or a cart that is busy with another
    // order.
    this.currentState = !status ? 'uning' : carId === order.id ? 'ing' : 'noting'
    if (this.currentState === 'ing') {
      this.trip = setInterval(() => this.drive(order), null, 1000)
      // Drawn once by hand so that the time and the cart are right at once, not only after the
      // first second.
      this.drive(order)
    } else {
      this.lbl_time_1.text = time.leftCountdown(order.time, 'hh:mm:ss')
      this.place(0)
    }
    put('Escort_list_sel')
  }

  /** One ticket goes for any way; without any it takes respect. */
  private showCost(): void {
    const order = orderOf(this.orders.curSelId)
    if (!order) return
    // A ticket comes first even if there is respect enough. With no ticket, 150 respect and a cost
    // of 200, the line reads 150/200 in the colour for too little.
    const [propId, need] = PropModel.hasEnough(PropId.escortCost, 1)
      ? [PropId.escortCost, 1]
      : [PropId.respect, order.cost]
    this.img_cost.source = getItemIcon(propId)
    this.lbl_num.text = `${formatBigNumber(PropModel.getNum(propId))}/${need}`
    setStatusColor(this.lbl_num, PropModel.hasEnough(propId, need), true)
  }

  // The cart

  private drive({ time: whole }: EscortOrder): void {
    // The record holds the moment of arrival in server seconds. A moment already past, or none at
    // all, leaves 0, which puts the cart at the end of the road.
    const left = Math.max(0, (ownCart().escortTime ?? 0) - serverNow())
    this.lbl_time_2.text = time.leftCountdown(left, 'hh:mm:ss')
    // The share of the way already done: of 600 seconds with 150 left it is 0.75. The limits keep
    // the cart on the road if more time is left than the order takes.
    this.place(Math.min(1, Math.max(0, (whole - left) / whole)))
  }

  private place(part: number): void {
    this.pro.value = part * this.pro.maximum
    const rest = 1 - part
    // Weights of a cubic Bézier curve over the four points of the road; they add up to 1. At part
    // 0 only the first point counts and at part 1 only the last, so the cart begins and ends
    // exactly there. Halfway they are 0.125, 0.375, 0.375 and 0.125, which puts the cart at x 209
    // and y 158.875.
    const weights = [rest ** 3, 3 * rest ** 2 * part, 3 * rest * part ** 2, part ** 3]
    const along = (axis: 0 | 1) => road.reduce((sum, point, at) => sum + weights[at]! * point[axis], 0)
    this.img_mache.x = along(0)
    this.img_mache.y = along(1)
  }

  private async start(): Promise<void> {
    // Read before the request, so the order sent is the one chosen at the tap, even if the choice
    // changes while waiting.
    const { curSelId: id } = this.orders
    const order = orderOf(id)
    if (!order) return
    if (!PropModel.hasEnough(PropId.escortCost, 1) && !PropModel.hasEnough(PropId.respect, order.cost, true))
      return
    // The panel may have been closed while the answer was on its way; then there is neither sound
    // nor movie.
    if (!isReply(await paidRequest('m.j', { id })) || !this.isEnter) return
    this.motai.visible = true
    playSound('escort_mp3')
    // Called by the movie's end and again by the delay below. It only hides the cover, so a second
    // call changes nothing.
    const done = () => {
      this.motai.visible = false
    }
    const options = { pool: false, autoDestroy: true, onceAutoDispose: true, context: this }
    playMovie({ movie: 'escort_start_ske_json', parent: this.mv, completeFunc: done, ...options })
    // A movie that cannot be had must not keep anybody from the office.
    void this.delayFun(done, longest)
  }

  /**
   * Wrapped once and kept in a field, not wrapped at each call: refresh can run again before the
   * answer is there, and both calls must meet the same wrapper.
   */
  private readonly claim = singly(async () => {
    const reply = await paidRequest('m.r')
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  })

  /**
   * Opens the region of the order's map. A cross-server map only gets a hint, and a map without a
   * region row does nothing.
   */
  private goToCart(): void {
    const { mapid = 0 } = orderOf(this.orders.curSelId) ?? {}
    const region = getConfig('mission_region_json', mapid)
    if (isCrossMap(mapid)) tooltipTR('escort@tip1')
    else if (region) void openerPorts.showRegion(region)
  }

  /** Whoever touches what he owns is told where respect comes from. */
  private hint({ target }: TouchEvent): void {
    // The listener sits on the whole panel: a touch on the coins turns the hint on or off, and a
    // touch anywhere else hides it.
    const isCoin = (target as DisplayObject).isInside(this.coins)
    this.shengwangtishi.visible = isCoin && !this.shengwangtishi.visible
  }
}
