/*
 * Runs the yard in which a cart arrives, waits and departs while players take or fight for its
 * seats. The cart follows from `timer`, the second of its next departure: a look ten times a
 * second turns it into a phase, and a change of phase moves the cart and shows or hides riders and
 * texts. `seat`, above 0 once the player sits, switches the geometry, the background and the
 * meaning of taps. Free seats are shown as made-up fighters whose `maxHp` is `SEAT_HP`, and
 * `selectTarget` knows them by that.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import { tr } from '../../../../framework/data/locale'
import { setInterval } from '../../../../framework/runtime/timers'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import type { Tap } from '../../../battle/panel/fightPanel'
import { screens } from '../../../core/session/screens'
import { leftSeconds } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { CREAM, RED } from '../../../core/view/colours'
import { setHtmlText } from '../../../core/view/richText'
import { SEAT_HP } from '../../../scenes/event/eventFightPanel'
import { PalaceDeed, PalaceStage, SEATS } from '../../../shared/events/palace'
import { FightHeadType, type FightSnapshot, type FightTimerPush, type FightType } from '../../../shared/fight'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { VisitCapitalStageView } from '../stage/visitCapitalStageView'
import { CarriageShow } from './carriageShow'
import { Phase, phaseAt, STAY } from './phases'

/** Hundredths of a second. */
const FINE = 100
const LOOK_MS = 100
/** The last seconds are red. */
const LAST = 5
const colours = { last: RED, usual: CREAM }

/** Seats from the skin's upper group on, seen from the yard and from within: the first one, and steps to the next. */
const outside = { x: -450, y: -280, dx: 150, dy: 130 }
const inside = { x: 105, y: -290, dx: 200, dy: 150 }
/** Below this seat the player's own head stands on the screen. */
const OWN = 5
const RAISED = 2
const ABOVE_CART = 350

/** A yard where a cart comes and leaves; players fight for its seats. */
export class VisitCapitalCartScene extends VisitCapitalStageView {
  declare lbl_tip: Label
  declare lbl_tip_car: Label
  declare pto_time: ProgressBar & { lbl_time: Label }
  declare btn_quit: Button

  private phase = Phase.away
  /**
   * The departure that the bar already runs for. 0 equals a missing `timer`, so no bar starts
   * before one is known.
   */
  private barFor = 0
  private cart: CarriageShow | null = null

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'VisitCapitalFightScene1Skin')
  }

  override get isNeedMs(): boolean {
    return false
  }

  private get timer(): number {
    return this._data.timer ?? 0
  }

  override onReady(): void {
    super.onReady()
    this.tap(this.btn_quit, () => void this._delegate.selectTarget(PalaceDeed.leaveCart, false))
    // The tween in `showTime` moves the bar; a slide of its own would lag behind each step.
    this.pto_time.slideDuration = 0
    this.pto_time.maximum = STAY * FINE
    this.cart = new CarriageShow(this)
    const phase = phaseAt(serverNow(false) / 1000, this.timer)
    // Nobody has seen the last one leave.
    this.changePhase(phase === Phase.leaving ? Phase.away : phase)
    this.placeCart()
    setInterval(this.follow, this, LOOK_MS, this.disposeArr)
    setInterval(this.showTime, this, 1000, this.disposeArr)
    this.showTime()
  }

  override onExit(): void {
    // Otherwise the tween would go on changing the bar after the scene is left.
    removeTweens(this.pto_time)
    this.cart?.dispose()
    this.cart = null
    super.onExit()
  }

  protected override followProgress(): void {
    if (this.isAhead) this.goOn()
  }

  // The cart

  private follow(): void {
    const phase = phaseAt(serverNow(false) / 1000, this.timer)
    if (phase !== this.phase) this.changePhase(phase)
  }

  private changePhase(phase: Phase): void {
    this.phase = phase
    const { x, y } = this.getBossPos({ status: 1 } as Fighter)
    this.cart?.show(phase, this.grp_up?.x ?? 0, { x: x - 100, y: y - 100 }, this.riders)
    // Must follow `show`, which hides the riders unless the cart stands: from within, they stay in
    // view through every phase.
    if (this.seat) for (const rider of this.riders) rider.visible = true
    this.showTexts()
  }

  private get riders(): FightHeadBase[] {
    return this.playerList.filter((head) => head.getUserInfo?.status)
  }

  private showTexts(): void {
    const isHere = this.phase === Phase.standing
    const map = tr(this.palace.stage(PalaceStage.guards)?.name ?? '')
    const isComing = this.phase === Phase.away
    setHtmlText(this.lbl_tip, isComing ? tr('visitCapital@info1') : tr('visitCapital@info2', { map }))
    this.pto_time.visible = isHere
    this.lbl_tip_car.visible = isHere && !this.seat
  }

  private showTime(): void {
    const left = leftSeconds(this.timer)
    const { pto_time: bar, timer } = this
    // Starts once per departure, when the wait begins or when the player comes in the midst of it.
    // With 10 seconds left the bar goes from 1000 to 0 in 10000 ms.
    if (this.barFor !== timer && left <= STAY) {
      this.barFor = timer
      removeTweens(bar)
      bar.value = left * FINE
      tween(bar).to({ value: 0 }, left * 1000)
    }
    bar.lbl_time.text = `${Math.min(left, STAY)}${tr('main@sec')}`
    bar.lbl_time.textColor = left <= LAST ? colours.last : colours.usual
  }

  override onFightDataChange(push: FightTimerPush): void {
    // Compared before `super` takes the push, since `timer` reads data that may then be replaced.
    // A first `timer` after 0 is no departure, and neither is one of another scene.
    const isDeparture = push.sceneId === this._delegate.sceneId() && this.timer > 0 && push.timer > this.timer
    super.onFightDataChange(push)
    if (isDeparture && this.seat) this.goOn()
  }

  // Seats

  override playerShowList(): Fighter[] {
    const shown = super.playerShowList()
    // The own seat counts as taken even if the list has no head for it, so no free seat is drawn
    // there.
    const taken = new Set([this.seat, ...shown.map(({ status }) => status)])
    const free = Array.from({ length: SEATS }, (_, at) => at + 1).filter((seat) => !taken.has(seat))
    const iconUrl = this.seat ? '' : 'tip_visitcapit_on_png'
    const seats = free.map((status, at): Fighter => {
      // Numbered among the free seats, so an id can pass to another seat when one is taken;
      // `status` is what tells the seat.
      const id = `djrz_${at}`
      return { id, type: FightHeadType.Player, uId: 0, iconUrl, status, hp: SEAT_HP, maxHp: SEAT_HP }
    })
    return [...shown, ...seats]
  }

  override isTopBoss({ status = 0 }: Fighter): boolean {
    return status > 0
  }

  override getBossPos({ status = 1 }: Fighter): HeadPlace {
    const { x, y, dx, dy } = this.seat ? inside : outside
    // From within the own seat is the one before the screen.
    const shownAt = this.seat && status === OWN ? this.seat : status
    // Three seats to a row. From the yard, seat 5 is slot 4, column 1 of row 1: x -300, y -150.
    // From within, if the own seat is 2, the rider of seat 5 is shown in slot 1 and raised: x 305,
    // y -330.
    const slot = shownAt - 1
    const raised = this.seat && shownAt === RAISED ? 40 : 0
    return this.from(this.grp_up, x + (slot % 3) * dx, y + Math.floor(slot / 3) * dy - raised)
  }

  override onSpecialMapFun(former: FightHeadBase | null, role: Fighter, place: HeadPlace): FightHeadBase {
    const head = super.onSpecialMapFun(former, role, place)
    // A head made while the cart is away or moving must stay hidden from the yard, or it would
    // hang in the air or beside the picture. Fighters without a seat are not concerned.
    head.visible = !role.status || !!this.seat || this.phase === Phase.standing
    return head
  }

  override onUpDatePos(): void {
    super.onUpDatePos()
    this.placeCart()
  }

  private placeCart(): void {
    if (this.grp_up) this.cart?.place(this.grp_up, this.seat > 0)
  }

  override async selectTarget(...tap: Tap): Promise<void> {
    const [id, sceneId, role] = tap
    const { status: seat = 0, maxHp } = role ?? {}
    if (!seat || id === this._myId || sceneId !== this._delegate.sceneId()) return super.selectTarget(...tap)
    // Somebody sits there: from the yard the tap goes on as usual, from within it only brings a
    // tip.
    if (maxHp !== SEAT_HP)
      return this.seat ? screens.tooltip(tr('visitCapital@tip3')) : super.selectTarget(...tap)
    // A free seat is asked for by its negated number, 4 as -4, and only by a player in the yard
    // whose `seatTime` has passed.
    const wait = leftSeconds(this.seatTime)
    if (this.seat) screens.tooltip(tr('visitCapital@tip2'))
    else if (wait > 0) screens.tooltip(tr('visitCapital@tip7', { s: wait }))
    else await super.selectTarget(-seat, sceneId)
  }

  protected override showSeat(): void {
    // Comes first, since `place` leaves x alone while a picture is moving, and the view is about
    // to turn round.
    this.cart?.settle()
    this.arrangeForSeat()
    this.placeCart()
    this.showTexts()
    // From within, the last seat stands where the worn things are told.
    const bottom = this.seat ? ABOVE_CART : 0
    if (this.wornThings) Object.assign(this.wornThings, { top: -bottom, bottom })
  }

  protected override tellSeat(): void {
    if (this.seat) screens.tellSuccess(tr('visitCapital@tip8'))
  }

  override refreshBg(): void {
    super.refreshBg()
    // Set after `super`, so that the view from within wins.
    if (this.bg_fight && this.seat) this.bg_fight.source = 'bg_visitcapital_fight_1_1_jpg'
  }
}
