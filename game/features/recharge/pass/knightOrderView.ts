/*
 * Draws the season page: the great reward, the progress bar, the list of levels with the highest
 * on top, and a preview row for the next full ten. KnightOrderModel holds the state; the page
 * sends requests and redraws when activity events report a change. Experience alone leads to
 * showProgress, while a purchase or a claim goes through passChanged, which also scrolls to the
 * next level of interest. Scrolling feeds back into the preview and into the static direction flag
 * that the list's rows read.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { PropertyEvent } from '../../../../engine/events/event'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { Component } from '../../../../framework/ui/component'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { BitmapLabel, Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getItemRow } from '../../../core/items/itemTables'
import { mergeRewards } from '../../../core/items/rewards'
import { paidRequest } from '../../../core/net/payments'
import type { RewardRoute } from '../../../core/net/replies'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { countToEnd } from '../../../core/time/countdown'
import { addDisposableListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { setQualityColor } from '../../../core/view/format'
import { KnightOrderModel } from '../../../models/offers/knightOrderModel'
import type { KnightLevelRow } from '../../../shared/growth/rows/knightOrder'
import { unlockedAtOnce } from '../../../shared/offers/pass'
import type { ArmView } from '../../../ui/items/armView'
import { fillKnightOrderRow, type KnightOrderRowView } from '../../../ui/items/knightOrderRow'
import { type PrizeKind, PrizeShow } from '../../../ui/offers/prizeShow'
import type { FigureView } from '../../../ui/people/avatarFigure'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { followRed } from '../../../ui/views/followRed'
import { TabPage } from '../../../ui/views/tabHost'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { GetWayJump } from '../../../world/getWayJump'
import { KnightOrderLevelBuyBox } from './knightOrderLevelBuyBox'
import { KnightOrderLevelItem } from './knightOrderLevelItem'
import { KnightOrderUnlockBox } from './knightOrderUnlockBox'

const PASS = 'knightOrder'
/**
 * Height of one list row in the units of scrollV; scrolling and the preview both convert between
 * levels and positions with it, so it must match the row's real height.
 */
const ROW = 145
/** The way to the world's map, where stamina is spent. */
const TO_MAP = 31
/**
 * The number goes into the name of the caption picture: an arm gives tip_xiashiling_2_png.
 */
const captions: Record<PrizeKind, number> = { role: 1, arm: 2, miji: 3 }

/** The chivalry order: a season of levels, with more at each for those who bought it. */
export class KnightOrderView extends TabPage {
  declare img_quality: Image
  declare role: FigureView
  declare arm: ArmView
  declare img_miji: Image
  declare img_caption: Image
  declare lbl_big: BitmapLabel
  declare lbl_name: Label
  declare btn_unlock: Button
  declare btn_big: Button & { tip: RedPointView }
  declare img_got: DisplayObject
  declare lbl_time: Label
  declare scr: Scroller
  declare list: List
  declare preview: Component & KnightOrderRowView
  declare pro_exp: ProgressBar
  declare lbl_level: BitmapLabel
  declare btn_exp: Button
  declare btn_all: Button & { tip: RedPointView }
  declare btn_level: Button
  declare g_tip: Group
  declare btn_go: DisplayObject
  private prize: PrizeShow | null = null
  private clock: Disposable[] = []
  /**
   * Level for which the list was last filled; -1 matches no level and so forces a new filling.
   */
  private drawnLevel = -1
  private shownMilestone = 0
  /**
   * Makes the next preview start from order.startIndex instead of the scroll position;
   * showMilestone clears it after one use.
   */
  private isForced = true
  private wasBought = false
  private lastScroll = 0

  constructor() {
    super()
    this.skinName = 'XiashilingMainSkin'
  }

  private get order(): KnightOrderModel {
    return KnightOrderModel.Inst
  }

  override onReady(): void {
    // Remembered from the start, so that somebody who bought the order earlier is not
    // congratulated at the next change.
    this.wasBought = this.isBought
    this.list.itemRenderer = KnightOrderLevelItem
    this.g_tip.visible = false
    this.tap(this.btn_exp, () => {
      this.g_tip.visible = !this.g_tip.visible
    })
    this.tap(this.g_tip, () => {
      this.g_tip.visible = false
    })
    this.tap(this.btn_go, () => this.leaveForMap())
    this.tap(this.btn_unlock, () => this.isBought || KnightOrderUnlockBox.show())
    this.tap(this.btn_level, () => this.buyLevels())
    // Each button gets a singly of its own: a second tap during a running claim sends nothing, yet
    // the other button stays usable.
    for (const [button, route] of [
      [this.btn_all, 'ac.ag'],
      [this.btn_big, 'ac.ax'],
    ] as const)
      this.tap(
        button,
        singly(() => claim(route)),
      )
    this.on('ON_PAY_DONE', this.refresh, this)
    this.on('Activity_Over', (id) => id === PASS && this.passChanged())
    // Changes of the activity redraw the bar; the heavier passChanged is tied to the three fields
    // below, since they alter what can be taken.
    ActivityManager.onActivityModify(PASS, null, this.showProgress, this, this.disposeArr)
    const fields = ['awardIndexes', 'big', 'isBuy']
    ActivityManager.onActivityModify(PASS, fields, this.passChanged, this, this.disposeArr)
    this.disposeArr.push(followRed('新侠士令', () => this.showButtons()))
    this.showPrize()
    const follow = ({ property }: PropertyEvent) => property === 'scrollV' && this.listScrolled()
    this.disposeArr.push(addDisposableListener(this.list, PropertyEvent.PROPERTY_CHANGE, follow))
    this.refresh()
    // Put off rather than called directly, because it works with the heights of the list and the
    // scroller, and the list has only just been filled.
    this.disposeArr.push(callLaterTwice(() => this.scrollToNext()))
  }

  override onExit(): void {
    // The countdown is not part of disposeArr, since refresh keeps replacing it, so it has to be
    // stopped here.
    this.clock = dispose(this.clock)
    this.prize?.dispose()
    this.prize = null
  }

  private get isBought(): boolean {
    return this.order.getProxy('isBuy') === 1
  }

  private passChanged(): void {
    this.isForced = true
    // The row stays the same, what was taken of it does not.
    this.shownMilestone = 0
    this.refresh()
    this.disposeArr.push(callLaterTwice(() => this.scrollToNext()))
    // Only the step from not bought to bought celebrates; the flag is updated afterwards, so later
    // claims pass through here quietly.
    if (this.isBought && !this.wasBought) this.celebrate()
    this.wasBought = this.isBought
  }

  /** What came with it has been handed over already. */
  private celebrate(): void {
    const conf = this.order.getConf()
    const { activity = [], big = [] } = conf ?? {}
    // The empty record takes the place of what has been taken, so nothing is held back from the
    // list. A missing configuration gives two empty lists.
    const given = unlockedAtOnce({ activity, big }, this.order.getLv(), {})
    void OpenModule.openXSLUnlock(mergeRewards(given).map(({ propId, num }) => ({ propId, num })))
  }

  private refresh(): void {
    // The old countdown must stop first, or two of them would write to the same label. When the
    // time runs out, the countdown calls refresh again.
    dispose(this.clock)
    this.clock = countToEnd(this.lbl_time, this.order.getProxy('end') ?? 0, () => this.refresh())
    // What was taken can change while the level stays the same; without this reset showProgress
    // would leave the rows as they were.
    this.drawnLevel = -1
    this.showProgress()
    this.showButtons()
  }

  // The great reward

  private showPrize(): void {
    const big = this.order.specialData
    const row = big && getItemRow(big.award.propId)
    if (!row) return
    // One character per line makes the name run downwards.
    this.lbl_name.text = [...tr(row.name)].join('\n')
    setQualityColor(this.lbl_name, row.quality)
    this.lbl_big.text = String(big.level)
    // There are two frames only: quality 8 and above uses picture 10, everything below uses
    // picture 4.
    this.img_quality.source = `box_xiashiling_quality_${row.quality >= 8 ? 10 : 4}_png`
    this.prize = new PrizeShow({ role: this.role, arm: this.arm, picture: this.img_miji })
    const kind = this.prize.show(row.id)
    if (kind) this.img_caption.source = `tip_xiashiling_${captions[kind]}_png`
  }

  // Progress

  private showProgress(): void {
    const { order } = this
    const exp = order.getProxy('exp') ?? 0
    const lv = order.getLv()
    // Takes the first row above the present experience, which relies on XSLdata rising by level.
    // No such row means that the last level is reached.
    const next = order.XSLdata.find((row) => row.exp > exp)
    // The bar counts within one level: with 1760 experience and level 17 starting at 1700 it
    // stands at 60. Below the first level no earlier row is found and the count starts at 0.
    const from = order.XSLdata.find(({ id }) => id === (next?.id ?? 0) - 1)?.exp ?? 0
    this.pro_exp.labelFunction = (value, maximum) => (next ? `${value}/${maximum}` : 'MAX')
    // At the top both numbers are 1, which gives a full bar under the label MAX.
    this.pro_exp.maximum = next ? next.exp - from : 1
    this.pro_exp.value = next ? exp - from : 1
    this.lbl_level.text = String(lv)
    // Experience gained within a level moves the bar but leaves the list alone.
    if (lv !== this.drawnLevel) {
      this.drawnLevel = lv
      // toReversed makes a copy, so the model's ascending order, on which the searches above
      // depend, is kept.
      setListData(this.list, order.XSLdata.toReversed(), { donotReset: true })
    }
    const isBought = this.isBought
    const isTaken = order.getProxy('big') === 1
    // Without a great reward the needed level is infinite, so it never counts as reached.
    const isReached = lv >= (order.specialData?.level ?? Number.POSITIVE_INFINITY)
    this.btn_unlock.visible = !isBought
    this.img_got.visible = isBought && isTaken
    this.btn_big.visible = isBought && !isTaken
    setEnabled(this.btn_big, isReached)
    this.btn_big.whyNot = 'main@awdEarly'
    this.btn_big.tip.visible = isBought && !isTaken && isReached
    // Once a day, and only while there is something left above.
    this.btn_level.visible = isBought && lv < order.maxNum
  }

  /**
   * The claim button and the one for gaining experience share a place: exactly one of them is
   * visible after this method.
   */
  private showButtons(): void {
    const lines = this.isBought ? (['awards1', 'awards2'] as const) : (['awards1'] as const)
    const exp = this.order.getProxy('exp') ?? 0
    const isWaiting = (row: KnightLevelRow) => {
      const taken = this.order.getAwds()[row.id] ?? []
      // A row waits when its experience is reached and a line open to this player is not yet
      // taken. With only awards1 taken, a buyer still has awards2 waiting, while others have
      // nothing.
      return (
        row.exp > 0 && exp >= row.exp && row.awards1.length > 0 && lines.some((line) => !taken.includes(line))
      )
    }
    // The dot can stay lit, because the button itself appears only when something is waiting.
    this.btn_all.tip.visible = true
    this.btn_all.visible = this.order.XSLdata.some(isWaiting)
    this.btn_exp.visible = !this.btn_all.visible
  }

  // The list

  private scrollToNext(): void {
    // The number of rows that fit into the view: a height of 580 gives 4.
    this.order.dir = this.scr.height / ROW
    const most = Math.max(0, this.list.contentHeight - this.scr.height)
    // Levels run downwards from the highest, so positions are counted from the bottom. With 30
    // rows the content is 4350 high, and level 18 lies at 4350 - 2610 = 1740, below twelve higher
    // rows. The next line keeps the result within the scrollable range.
    const wanted = this.list.contentHeight - ROW * this.order.startIndex
    this.list.scrollV = Math.max(0, Math.min(most, wanted))
    this.showMilestone()
  }

  private listScrolled(): void {
    // A shrinking scrollV means that the list moves towards higher levels. The flag is static
    // because rows read it while they are filled, to decide whether to go beneath their
    // neighbours.
    KnightOrderLevelItem.isGoingUp = this.list.scrollV < this.lastScroll
    this.lastScroll = this.list.scrollV
    this.showMilestone()
  }

  /** The next full ten above what is seen. */
  private showMilestone(): void {
    const { order } = this
    // Level of the topmost visible row: with 30 levels and scrollV 1740, twelve rows are passed
    // and 18 is on top.
    const highest = order.maxNum - Math.floor(this.list.scrollV / ROW)
    const from = this.isForced ? order.startIndex : Math.max(1, highest)
    this.isForced = false
    // Rounds up to a full ten: 18 gives 20, and 20 stays 20. The result is at least 10 unless the
    // season has fewer levels.
    const milestone = Math.min(order.maxNum, 10 * Math.max(1, Math.ceil(from / 10)))
    const row = order.XSLdata.find(({ id }) => id === milestone)
    // Scrolling calls this very often, so an unchanged milestone is not drawn again unless the
    // preview is still empty.
    if (!row || (milestone === this.shownMilestone && this.preview.lbl_level?.text)) return
    this.shownMilestone = milestone
    fillKnightOrderRow(this.preview, row)
  }

  private buyLevels(): void {
    if (!this.isBought) return
    // The day's purchase is used up once buyExp is 1, so a hint takes the place of the box.
    if (this.order.getProxy('buyExp') === 1) tooltipTR('main@xslTodayBuy')
    else KnightOrderLevelBuyBox.show()
  }

  private leaveForMap(): void {
    GetWayJump(TO_MAP)
    // RechargePanel listens to this event and removes itself, so the shop does not stay open over
    // the map.
    put('QUIT_RECHAGE')
  }
}

async function claim(route: RewardRoute): Promise<void> {
  const reply = await paidRequest(route)
  // A failed request shows no rewards; the page itself changes through activity events, not here.
  if (isReply(reply)) CommonRewardPanel.show2(reply.awards)
}
