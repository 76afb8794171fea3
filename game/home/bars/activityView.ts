/*
 * Runs the bar of offer and event buttons: which of them show, what they open, and which icons and
 * bubbles they carry. Each button is tied to its switches and to its tap at the start; later
 * changes of switch, level, quest or day run the same tests again. Some work is put off: the limit
 * icons wait for activity_json, and the first-recharge icon waits until the bar is visible. The
 * bar also offers the first recharge to players of a certain level who have not made it.
 */
import type { Point } from '../../../engine/display/geometry'
import type { Label } from '../../../engine/text/label'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { checkRes } from '../../core/activity/activityConfigs'
import { findRunningActivity } from '../../core/activity/activityList'
import { getActivityConf } from '../../core/activity/activityTables'
import type { SwitchName } from '../../core/const/switches'
import { wasOfferMissed } from '../../core/flow/missedOffers'
import { funOpen } from '../../core/gates/funOpen'
import { singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { RechargeTabType } from '../../core/openers/viewTypes'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { getUserField } from '../../core/player/userField'
import { registerGlobal } from '../../core/util/registerGlobal'
import { callLaterTwice } from '../../core/view/delays'
import {
  FirstRechargeHelper,
  type FirstRechargeType,
  type RechargeDayType,
  rechargeDays,
  rechargePages,
} from '../../models/offers/firstRecharge'
import { RewardState } from '../../models/rewardState'
import { packSellers } from '../../shared/packLimit'
import { withLoading } from '../../ui/loading/withLoading'
import { offerLater } from '../../ui/offers/offerLater'
import { SideToolBar, type ToolButton } from './sideToolBar'
import { TimedGifts } from './timedGifts'
import { FreeBuyBubble, FundBubble } from './tipBubble'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    GET_TIMEPUSHGIFT_BUTTON_POS: true
    repos_activity: true
  }
}

const firstRechargeIcons = ['first_benefit', 'second_recharge', 'third_recharge', 'fourth_recharge']
/** Where bubbles point from a button's middle, so that none lies over the next button. */
const BESIDE = { x: -63, y: -60 }
/** Who has come so far without a recharge is asked once. */
const ASK_AT = 45
/**
 * One name serves the stored mark, the record of missed offers and the queued offer, so the three
 * must change together.
 */
const asked = 'push_firstRecharge_gift'

/** Offers and events, at the right edge. */
export class ActivityView extends SideToolBar {
  /** The latest one. */
  static II: ActivityView | null = null

  declare btn_firstRecharge: ToolButton
  declare btn_rechange: ToolButton
  declare btn_welfare: ToolButton
  declare btn_dailyRecharge: ToolButton
  declare btn_dailyWelfare: ToolButton
  declare btn_dxzl: ToolButton
  declare btn_sevenday: ToolButton
  declare btn_limitRecharge: ToolButton
  declare btn_limitCost: ToolButton
  declare btn_timepush1: ToolButton & { lbl_time: Label }
  protected readonly side = 'right'
  private isBelowStrip = false
  private isIconOld = false

  constructor() {
    super()
    ActivityView.II = this
    this.touchEnabled = false
    this.name = 'activityComp'
    this.skinName = 'CommonActivityBtnSkin'
  }

  override get hideHeight(): number {
    return 303
  }

  protected get offset(): number {
    return this.isBelowStrip ? 185 : 85
  }

  override onReady(): void {
    this.watchSwitches()
    this.bindTaps()
    super.onReady()
    this.disposeArr.push(new TimedGifts(this))
    this.on('repos_activity', (hasStrip: boolean) => {
      // The flag is set before the layout runs, so that offset already gives 185 with the strip or
      // 85 without it.
      this.isBelowStrip = hasStrip
      this.dynamicSize()
    })
    this.on('GET_TIMEPUSHGIFT_BUTTON_POS', this.giftPoint, this)
    this.on('user_lv_change', this.askForFirstRecharge, this)
    // An offer that was missed is tried again at once, without waiting for the next level.
    if (wasOfferMissed(asked)) this.askForFirstRecharge()
    this.disposeArr.push(callLaterTwice(this.recommend, this))
    this.on('next_day_change', this.recommend, this)
    const lights = RedPointManager.getRule('活动栏')
    lights?.addCallback(this.onHide, this)
    // The rule outlives this bar, so the callback has to be taken off with the same function and
    // context it was added with.
    this.disposeArr.push({ dispose: () => lights?.removeCallback(this.onHide, this) })
  }

  show(button: ToolButton, shown: boolean): void {
    this.showButton(button, shown)
  }

  // Which buttons there are

  private watchSwitches(): void {
    const open = (name: SwitchName) => funOpen.isOpen(name)
    const rows: [ToolButton, SwitchName[], isShown: () => boolean][] = [
      [
        this.btn_firstRecharge,
        ['firstRecharge', 'firstRechargeOnoff', 'rechargeOnoff'],
        () => funOpen.isOpen1('firstRecharge') && open('rechargeOnoff'),
      ],
      [
        this.btn_rechange,
        ['yuanbaopu', 'rechargeOnoff'],
        () => open('rechargeMain') && open('rechargeOnoff'),
      ],
      [this.btn_welfare, ['welfare'], () => open('welfare')],
      [this.btn_dailyRecharge, ['dailyWelfare'], () => open('dailyWelfare')],
      [this.btn_dailyWelfare, ['rechargeWelfare'], () => open('rechargeWelfare')],
      [this.btn_dxzl, ['sevenDayTaskAgain'], () => open('sevenDayTaskAgain')],
      [this.btn_sevenday, ['sevenDayTask', 'sevenDayTaskOnoff'], () => funOpen.isOpen1('sevenDayTask')],
      [this.btn_limitRecharge, ['limitRecharge'], () => open('limitRecharge')],
      [this.btn_limitCost, ['limitCost'], () => open('limitCost')],
    ]
    // A button with several switches gets one watch for each, and whichever changes, the whole
    // condition is tested again.
    for (const [button, names, isShown] of rows) {
      const test = () => this.showButton(button, isShown())
      for (const name of names) this.disposeArr.push(funOpen.watch(name, test))
    }
    // Picked by position, with the gap skipping btn_rechange. Moving a row in the table above
    // changes which buttons are tested again below.
    const [firstRecharge, , welfare, dailyRecharge, dailyWelfare] = rows
    const retest = (...some: typeof rows) => {
      for (const [button, , isShown] of some) this.showButton(button, isShown())
    }
    for (const event of ['next_day_change', 'server_time_change'])
      this.on(event, () => retest(dailyRecharge!, dailyWelfare!))
    // Entrances open with levels and quests, of which no switch tells.
    for (const event of ['user_lv_change', 'main_task_id_change'])
      this.on(event, () => retest(firstRecharge!, welfare!))
    for (const name of ['limitRecharge', 'limitCost'] as const)
      this.disposeArr.push(funOpen.watch1(name, () => void this.refreshLimitIcons()))
    // The watches tell of later changes; rounds that are already running get their icons here.
    void this.refreshLimitIcons()
  }

  private bindTaps(): void {
    const taps: [ToolButton, () => unknown][] = [
      [this.btn_firstRecharge, () => OpenModule.openFirstRecharge()],
      [this.btn_rechange, openRecharge],
      [this.btn_welfare, openWelfare],
      [this.btn_dailyRecharge, () => OpenModule.openDailyWelfare()],
      [this.btn_dailyWelfare, () => OpenModule.openDailyWelfare()],
      [this.btn_dxzl, () => OpenModule.openDxzl()],
      [this.btn_sevenday, () => OpenModule.openSevenDayTask()],
      [this.btn_limitRecharge, () => OpenModule.openLimitActivity()],
      [this.btn_limitCost, () => OpenModule.openLimitActivity('cost')],
      [this.btn_timepush1, () => OpenModule.openTimePushGift()],
    ]
    for (const [button, open] of taps) this.tap(button, () => void open())
  }

  // What they look like

  override onVisible(): void {
    super.onVisible()
    // An icon change that was put off while the bar was hidden is made up for now.
    if (this.visible && this.isIconOld) this.refreshFirstRecharge()
    for (const { mv } of this.buttons) {
      if (this.visible) mv?.resume()
      else mv?.pause()
    }
  }

  /** It promises the next recharge's reward; while the bar is away it can wait. */
  refreshFirstRecharge(): void {
    // Noted before the return below, so that a call on a hidden bar leaves the mark for onVisible,
    // and a call on a visible one clears it.
    this.isIconOld = !this.visible
    if (this.isIconOld || !funOpen.isOpen('firstRecharge')) return
    const icon = firstRechargeIcons[FirstRechargeHelper.getNextRechargeType()]
    this.btn_firstRecharge.icon = `icon_${icon}_png`
  }

  private async refreshLimitIcons(): Promise<void> {
    const running = ['limitRecharge', 'limitCost'].filter((id) => findRunningActivity(id))
    if (!running.length) return
    // A failed load is logged and the work goes on; a table that is not there then counts as type
    // 0.
    await checkRes('activity_json').catch(console.error)
    // The bar may have been left during the wait.
    if (!this.isEnter) return
    const typeOf = (id: string) => {
      const round = findRunningActivity(id)?.cId
      // The row must be of the round that is running now: with cId 3, the row of round 3 gives its
      // type, and no match or no type gives 0.
      return Number(getActivityConf(id)?.list.find((row) => row.round === round)?.type) || 0
    }
    if (running.includes('limitRecharge'))
      this.btn_limitRecharge.icon = `icon_limit_recharge_${typeOf('limitRecharge')}_png`
    // Type 0 becomes icon 1 here, whereas the recharge icon above keeps the 0.
    if (running.includes('limitCost'))
      this.btn_limitCost.icon = `icon_limit_cost_${typeOf('limitCost') || 1}_png`
  }

  /** Where there is something to take among the buttons that are folded away, the switch says so. */
  override onHide(): void {
    const { red } = this.btn_switch
    // The red-point rule calls this too, also while the bar is unfolded, when the lit buttons can
    // be seen for themselves. Folded, buttons from 303 downwards count: one at y 310 can light the
    // switch, one at 290 cannot.
    if (!red || this.isExpanded) return
    red.visible = this.buttons.some(
      (button) => button.visible && button.y >= this.hideHeight && this.isLit(button),
    )
  }

  override onShow(): void {
    if (this.btn_switch.red) this.btn_switch.red.visible = false
  }

  private giftPoint(): Point {
    return centreOf(this.btn_timepush1)
  }

  /** Offers of which the player was not told enough today have a bubble beside the button that leads there. */
  private readonly recommend = singly(async () => {
    const tips = [
      [this.btn_welfare, FreeBuyBubble],
      [this.btn_rechange, FundBubble],
    ] as const
    // One after the other: the second bubble is not looked at until the first has been shown or
    // has failed, and a failure does not keep the second away.
    for (const [button, Bubble] of tips) {
      const isThere = this.children.some((child) => child instanceof Bubble)
      // A bubble of the same kind that is still there is not doubled, and a hidden button gets
      // none to point at it.
      if (isThere || !button.visible || !Bubble.isDue()) continue
      const { x, y } = centreOf(button)
      // The shift is made in global coordinates and then turned into the bar's own, as the bar is
      // the bubble's parent. A centre at 600, 400 gives the global point 537, 340.
      const position = this.toLocal(x + BESIDE.x, y + BESIDE.y)
      await Bubble.show({ parent: this, position }).catch(console.error)
    }
  })

  private askForFirstRecharge(): void {
    if (getUserField('lv') < ASK_AT || !funOpen.isOpen('firstRecharge')) return
    // The stored mark ends the asking unless the offer was missed, in which case it may be made
    // again.
    if (getGameSetValue(asked) && !wasOfferMissed(asked)) return
    // Set before the states are looked at, so a player with nothing open is marked as well and
    // later levels stop at the line above.
    setGameSetValue(asked, true)
    const isOpen = (page: FirstRechargeType, day: RechargeDayType) =>
      FirstRechargeHelper.getRechargeStates(page, day) === RewardState.UNSATISIFIED
    // One day on one page that is still unsatisfied is enough to make the offer.
    if (!rechargePages.some((page) => rechargeDays.some((day) => isOpen(page, day)))) return
    // A new level has boxes of its own.
    offerLater(asked, () => OpenModule.openFirstRecharge())
  }
}

const centreOf = (button: ToolButton): Point => button.toGlobal(button.width / 2, button.height / 2)

function openRecharge(): Promise<void> {
  // One seller of packs that is open is enough to land on the gift tab; otherwise the page chooses
  // its own.
  const hasGifts = packSellers.some((name) => funOpen.isOpen1(name))
  return hasGifts ? OpenModule.openRecharge(RechargeTabType.giftPack) : OpenModule.openRecharge()
}

async function openWelfare(): Promise<void> {
  // The activity table is waited for before the panel is opened, with the loading display around
  // the wait.
  await withLoading(checkRes('activity_json'))
  await OpenModule.openWelfare()
}

registerGlobal('ActivityView', ActivityView)
