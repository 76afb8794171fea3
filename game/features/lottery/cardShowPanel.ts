/*
 * Plays the dealing of drawn cards and then offers to close or to draw again. After a short intro,
 * timers send one star per card from the middle to its cell, while a RewardReveal runs on matching
 * times. The buttons appear when the last star leaves, or at once when the player taps during the
 * intro. Timers and flying stars are kept in fields, so that skipping and leaving can end them
 * through the same method. The price and the repeated draw both rely on the parameters stored for
 * the last draw.
 */
import { TouchEvent } from '../../../engine/display/touch'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Disposable } from '../../../framework/runtime/disposable'
import { dispose } from '../../../framework/runtime/disposable'
import { pull } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { HomingMotion } from '../../battle/effects/homingMotion'
import { getItemIcon } from '../../core/items/itemIcons'
import { showAutoBreakTip } from '../../core/items/rewards'
import { singly } from '../../core/net/requests'
import { reachEdges } from '../../core/view/layout'
import { PropId } from '../../shared/propIds'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { type RevealTimes, RewardReveal } from '../../ui/rewards/rewardReveal'
import { setListData } from '../../ui/widgets/listData'
import { addMovieTo } from '../../ui/widgets/movies'
import { DrawnCard } from './drawnCard'
import { drawnCards } from './drawnCards'
import type { LotteryParams } from './lotteryEvents'
import type { LotteryService } from './lotteryService'

const COLUMNS = 3
/** So far below its middle the picture keeps its place when it grows. */
const RISE = 270
/** Milliseconds: the first card leaves the middle, the next one follows, it is there. */
const [intro, pitch, flight] = [1000, 150, 150]
/** After the last card has left. */
const pause = 200

/**
 * A card is due when its star arrives: at 150 for the first, 300 for the second and 1500 for the
 * tenth. The whole of ten cards takes 150 * 9 + 200 = 1550, which is when deal ends the intro.
 */
const dealt = (cells: readonly object[]): RevealTimes => ({
  starts: cells.map((_, at) => pitch * at + flight),
  all: pitch * (cells.length - 1) + pause,
})

/** Deals what was drawn, one card after the other, and offers the same again. */
export class CardShowPanel extends UIComponent {
  declare img_bg: Image
  declare list_item: List
  declare ani: Group
  declare lbl_tishi: Label
  declare btn_ok: Button
  declare btn_again: Button
  declare bottom_node: Group
  declare costNode: Group
  declare img_prop: Image
  declare card_num: Label

  /**
   * As long as this holds, a tap anywhere on the panel skips ahead; afterwards such taps do
   * nothing.
   */
  private isIntro = true
  private timers: Disposable[] = []
  /**
   * Stars still on their way; a star that arrives takes itself out.
   */
  private flying = new Set<HomingMotion>()
  private reveal!: RewardReveal

  constructor(private readonly lottery: LotteryService) {
    super()
    this.skinName = 'CardShowSkin'
  }

  override onReady(): void {
    const { awds } = this.lottery
    reachEdges(this.img_bg)
    // Enlarged for wide pages, the old man would sink behind the buttons.
    this.img_bg.verticalCenter = RISE * (1 - this.img_bg.scaleY)
    this.btn_again.throttle = 2000
    this.tap(this.btn_ok, this.finish, this)
    this.tap(this.btn_again, singly(this.drawAgain.bind(this)))
    this.addEventListener(TouchEvent.TAP, this.skip, this)
    this.bottom_node.visible = this.costNode.visible = false
    const cells = drawnCards(awds)
    this.list_item.itemRenderer = DrawnCard
    // The list ignores touches until the reveal reports that it is done.
    this.setListTouch(false)
    setListData(this.list_item, cells, { maxNum: COLUMNS })
    // Few cards lie where the light is.
    if (cells.length <= COLUMNS) this.list_item.y = this.list_item.y + 240
    showAutoBreakTip(awds)
    const light = addMovieTo('draw_1_ske_json', this.ani)
    light.play('1', 1)
    this.disposeArr.push(light)
    // Created before the deal is scheduled, because deal, skip and exit all use it.
    this.reveal = new RewardReveal([this.list_item], { timesOf: dealt, done: () => this.setListTouch(true) })
    this.later(intro, () => this.deal(cells.length))
  }

  override onExit(): void {
    this.removeEventListener(TouchEvent.TAP, this.skip, this)
    // Ends the timers first, so that no late one can deal cards on a closed panel.
    this.land()
    this.reveal.dispose()
  }

  private setListTouch(isOn: boolean): void {
    this.list_item.touchEnabled = this.list_item.touchChildren = isOn
  }

  private later(ms: number, act: () => void): void {
    setTimeout(act, null, ms, this.timers)
  }

  /**
   * For ten cards the stars leave from 0 to 1350, the buttons come at 1350 with the last star, and
   * the intro ends at 1550.
   */
  private deal(count: number): void {
    for (let at = 0; at < count; at++) this.later(pitch * at, () => this.fly(at))
    this.later(pitch * (count - 1), () => this.showBottom())
    this.later(pitch * (count - 1) + pause, () => this.endIntro())
    this.reveal.start()
  }

  private fly(at: number): void {
    const cell = this.list_item.getVirtualElementAt(at)
    // The list may have no element for this position at the moment; that card then gets no star.
    if (!(cell instanceof DrawnCard)) return
    // The cell and the star have different parents, so the target goes through global coordinates
    // into those of ani.
    const middle = cell.toGlobal(cell.width / 2, cell.height / 2)
    const star = addMovieTo('draw_2_ske_json', this.ani)
    star.play('1', 0)
    const motion = new HomingMotion(star, this.ani.toLocal(middle.x, middle.y), { x: 0, y: 0 }, 360)
    this.flying.add(motion)
    const arrive = () => {
      this.flying.delete(motion)
      motion.dispose()
    }
    // The flight takes as long as the times of the reveal assume; a change to one alone would part
    // star and card.
    motion.arrive(arrive, null, flight, false)
  }

  /** Nothing is under way any more. */
  private land(): void {
    // Timers go first, so no further star can start while the flying ones are cleared away.
    this.timers = dispose(this.timers)
    for (const motion of this.flying) {
      motion.stop()
      motion.dispose()
    }
    this.flying.clear()
  }

  private endIntro(): void {
    this.isIntro = false
  }

  private skip(): void {
    if (!this.isIntro) return
    // This also drops the timers that would have shown the buttons and ended the intro, so both
    // are done by hand below. After a tap in the first second deal has not run, and hurry is
    // called on a reveal that was never started.
    this.land()
    this.endIntro()
    this.reveal.hurry()
    this.showBottom()
  }

  private showBottom(): void {
    // A tap in the last 200 milliseconds of the intro gets here after the timer did; without this
    // check the extra rewards would be shown twice.
    if (this.bottom_node.visible) return
    // It lies where the buttons come.
    this.lbl_tishi.visible = false
    const drawn = pull<LotteryParams | null>('FEEDBACK_LOTTERY_PARAMS', null)
    this.bottom_node.visible = true
    // The library may have closed meanwhile.
    this.costNode.visible = this.btn_again.visible = !!drawn
    if (drawn) this.showPrice(drawn)
    CommonRewardPanel.show(this.lottery.extraAwds)
  }

  private showPrice({ qlty, times }: LotteryParams): void {
    // Either the word free or an item with its amount, worked out anew for the same number of
    // draws and the same quality.
    const payment = this.lottery.payment(times, qlty)
    if (payment === 'free') {
      this.img_prop.visible = false
      this.card_num.text = 'main@thisTimeFree'
      return
    }
    const { propId, num } = payment
    this.img_prop.source = getItemIcon(propId)
    // Diamonds show just the cost; a ticket shows what is held against what is needed, such as
    // 3/10.
    this.card_num.text = propId === PropId.gc ? String(num) : `${this.lottery.getTicket(qlty).num}/${num}`
  }

  private finish(): void {
    // While the reveal is on, the button only ends it; it takes another tap to close the panel.
    if (this.reveal.isOn) this.reveal.dispose()
    else UI.remove(this)
  }

  private async drawAgain(): Promise<void> {
    const drawn = pull<LotteryParams | null>('FEEDBACK_LOTTERY_PARAMS', null)
    // Closes only after a draw that succeeded; otherwise the present cards stay on view.
    if (drawn && (await this.lottery.draw(drawn.times, drawn.qlty))) UI.remove(this)
  }
}
