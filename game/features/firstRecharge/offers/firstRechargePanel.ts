/*
 * Shows the offers for first payments as tabs of one page and lets the player pay or claim. The
 * field page decides what is seen: choosing a tab, a claim or a change of the activities sets or
 * keeps it and then redraws everything through refreshView. The state of the days comes from the
 * helper each time it is needed and is not stored here. Countdowns are rebuilt with each redraw,
 * while movies are made once and frozen when their tab is left.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { Movie } from '../../../../framework/movie/movie'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { RadioButton } from '../../../../framework/ui/widgets/toggles'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { putActivityOver } from '../../../core/gates/activityWindow'
import { funOpen } from '../../../core/gates/funOpen'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { SpotStatEvent as spot } from '../../../core/report/statEvents'
import { spotStat, statClick } from '../../../core/report/statReport'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { timeHourFormat } from '../../../core/time/timeTexts'
import {
  dayOpens,
  FirstRechargeHelper as helper,
  type PageChoice,
  RechargeDayType,
  rechargeDays,
} from '../../../models/offers/firstRecharge'
import { RewardState } from '../../../models/rewardState'
import { firstRecharges } from '../../../shared/offers/firstRecharge'
import type { AwardRow } from '../../../shared/tables'
import { PaperPropItem } from '../../../ui/items/propItem'
import { PropItemSource } from '../../../ui/items/propItemData'
import { withLoading } from '../../../ui/loading/withLoading'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { closeOnSwitchOff } from '../../../ui/views/closeOnSwitchOff'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { addMovieTo, freezeMovie, unfreezeMovie } from '../../../ui/widgets/movies'
import { FIRE, movies, type OfferPage, pages } from './pages'

/**
 * Days count from 1, and the number is also the end of part names such as list_reward_2.
 */
type Day = (typeof rechargeDays)[number]

/** Who has not paid yet sees when the other days would open if he did now. */
const SOON = 2

type Face = [label: string, isGrey: boolean]
/**
 * Only the two states in which a tap leads on, to the shop or to the award, are coloured.
 */
const faces: Record<RewardState, Face> = {
  [RewardState.DEFAULT]: ['', true],
  [RewardState.EXPIRE]: ['main@timePast', true],
  [RewardState.UNSATISIFIED]: ['main@goRecharge', false],
  [RewardState.LOCK]: ['main@unlockGet', true],
  [RewardState.UNCLAIMED]: ['main@awds', false],
  [RewardState.RECEIVED]: ['main@awded', true],
}

/** Four offers for first payments. Each pays on three days in a row. */
export class FirstRechargePanel extends UIComponent {
  declare rbtn_first: RadioButton
  declare rbtn_second: RadioButton
  declare rbtn_third: RadioButton
  declare rbtn_fourth: RadioButton
  declare list_reward_1: List
  declare list_reward_2: List
  declare list_reward_3: List
  declare btn_buy_1: Button & { tip: RedPointView }
  declare lbl_tips: Label
  declare img_get_1: DisplayObject
  declare img_get_2: DisplayObject
  declare img_get_3: DisplayObject
  declare lbl_time_1: Label
  declare lbl_time_2: Label
  declare lbl_time_3: Label
  declare g_renwu_ani: Group
  declare img_mask: DisplayObject
  declare g_third_ani: Group
  declare g_fire_ani: Group
  private page!: OfferPage
  /**
   * The countdowns of the page in view, at most one each for the second and third day.
   */
  private clocks: Disposable[] = []
  /**
   * Movies by name, made when a tab first needs them and kept until the panel closes.
   */
  private readonly players = new Map<string, MoviePlayer>()

  /**
   * Opens on the given choice, or else on the page the helper proposes while the feature is open.
   * With neither, the player just gets a hint that all is finished.
   */
  static async show(choice?: PageChoice): Promise<void> {
    const shown = choice ?? (funOpen.isOpen('firstRecharge') ? helper.getDefaultRechargeType() : undefined)
    if (!shown) {
      tooltipTR('frecharge@firstRechargeFinished')
      return
    }
    // Each preload catches its own failure, so a movie that can't be loaded doesn't keep the panel
    // from opening.
    const loading = movies.map((movie) => Movie.preload(`${movie}_ske_json`).catch(console.warn))
    await withLoading([...loading, checkRes('activity_json')])
    UIOpen.openBox(new FirstRechargePanel(shown))
  }

  constructor(choice: PageChoice) {
    super()
    this.skinName = 'NewFirstRechargeSkin'
    this.addBehavior(new BGMoHuBehavior())
    this.page = pageOf(choice.pageType)
  }

  override onReady(): void {
    spotStat({ type: spot.shouchong })
    for (const list of [this.list_reward_1, this.list_reward_2, this.list_reward_3])
      list.itemRenderer = PaperPropItem
    for (const page of pages) this.tap(this.tabOf(page), () => this.choose(page))
    // A second tap during a running claim must not send another request.
    this.tap(
      this.btn_buy_1,
      singly(async () => this.onBuy()),
    )
    // A change in the rounds redraws the page in view without switching the tab.
    ActivityManager.onActivityModify(firstRecharges, null, this.refreshView, this, this.disposeArr)
    this.disposeArr.push(closeOnSwitchOff('firstRechargeOnoff', this))
    this.refreshView()
  }

  override onExit(): void {
    // The clocks have to stop here, since their end would redraw a panel that is closed.
    this.clocks = dispose(this.clocks)
    for (const player of this.players.values()) player.dispose()
    this.players.clear()
    // Comes after the players are disposed, as they show these very movies.
    releaseFeatureRes('firstRecharge', [], movies)
  }

  private tabOf({ state }: OfferPage): RadioButton {
    return this[`rbtn_${state}`]
  }

  private choose(page: OfferPage): void {
    // Tapping the open tab again neither counts as a click nor redraws.
    if (page === this.page) return
    this.page = page
    if (page.clickStat) statClick(page.clickStat)
    this.refreshView()
  }

  /**
   * After a claim the player is led to the page the helper names next, or to the first one when it
   * names none.
   */
  private selectDefaultRechargeType(): void {
    this.page = pageOf(helper.getDefaultRechargeType()?.pageType ?? pages[0]!.type)
    this.refreshView()
  }

  // The page

  private refreshView(): void {
    const { page } = this
    const record = helper.getRecharge(page.type)
    this.currentState = page.state
    this.btn_buy_1.tip.funName = page.redName
    // Set for every tab, so that a page chosen by code is marked as well as one that was tapped.
    for (const each of pages) this.tabOf(each).selected = each === page
    // With 98 needed and 6 there, 92 are missing. Without a record nothing counts as paid.
    const missing = helper.getRechargeExpConf(page.type) - (record?.vipExp ?? 0)
    // The tip goes once enough is paid, or once all days are taken.
    this.lbl_tips.visible = missing > 0 && rechargeDays.some((day) => !record?.days?.includes(day))
    this.lbl_tips.text = page === pages[0] ? 'frecharge@tip1' : tr('frecharge@tip2', { num: missing })
    this.refreshDayBtn()
    for (const day of rechargeDays) setListData(this[`list_reward_${day}`], awardsOf(page, day))
    this.playAni()
  }

  /** The first day that can be claimed, else how the last one stands. */
  private chosen(): { day: Day; state: RewardState } {
    const stateOf = (day: Day) => helper.getRechargeStates(this.page.type, day)
    // If days 1 and 2 are both open, day 1 is found first. If day 1 is taken and day 2 still
    // locked, none is found and the third day speaks for the page: locked as well, so the button
    // says to wait.
    const day = rechargeDays.find((each) => stateOf(each) === RewardState.UNCLAIMED) ?? RechargeDayType.THIRD
    return { day, state: stateOf(day) }
  }

  private refreshDayBtn(): void {
    const [label, isGrey] = faces[this.chosen().state]
    this.btn_buy_1.label = label && tr(label)
    // Grey ones still say why.
    setGrey(this.btn_buy_1, !isGrey)
    // Follows here rather than in refreshView alone, so that the end of a countdown also renews
    // the marks and the clocks.
    this.refreshTime()
  }

  private refreshTime(): void {
    // Must come first: otherwise each redraw would leave older countdowns writing to the same
    // labels.
    this.clocks = dispose(this.clocks)
    const { type } = this.page
    // 0 stands for not paid yet.
    const paidAt = helper.getRecharge(type)?.ts ?? 0
    this.lbl_time_1.visible = !paidAt
    for (const day of rechargeDays)
      this[`img_get_${day}`].visible = helper.getRechargeStates(type, day) === RewardState.RECEIVED
    for (const day of [RechargeDayType.SECOND, RechargeDayType.THIRD] as const) {
      const label = this[`lbl_time_${day}`]
      // Without a payment the days are reckoned from two seconds ahead. At 23:59:59 that is
      // already the next day, so the second day is counted from there.
      const endTime = dayOpens(paidAt || serverNow() + SOON, day)
      label.visible = !isOver(endTime)
      // A day that has opened needs neither label nor clock.
      if (!label.visible) continue
      const trKey = (left: number) => tr('main@firstRechargeTime', { time: timeHourFormat(left) })
      // Redrawing the button calls refreshTime, which throws away all clocks, this one included,
      // and starts those still needed. The event tells listeners elsewhere that a day may now be
      // claimed.
      const complete = () => {
        this.refreshDayBtn()
        put('first_recharge_red_update')
      }
      this.clocks.push(new Countdown({ component: label, endTime, trKey, complete }))
    }
  }

  /**
   * The first page has a movie of its own behind a mask; the others add the fire, which they
   * share. What the page doesn't show is hidden and frozen rather than disposed, so going back to
   * a tab needs no new player.
   */
  private playAni(): void {
    const { movie } = this.page
    const isFirst = this.page === pages[0]
    const shown = isFirst ? [movie] : [movie, FIRE]
    const parent = isFirst ? this.g_renwu_ani : this.g_third_ani
    for (const name of shown)
      if (!this.players.has(name))
        this.players.set(name, playing(name, name === FIRE ? this.g_fire_ani : parent))
    if (isFirst) {
      this.img_mask.visible = true
      this.players.get(movie)!.mask = this.img_mask
    }
    for (const [name, player] of this.players) {
      player.visible = shown.includes(name)
      if (player.visible) unfreezeMovie(player)
      else freezeMovie(player)
    }
  }

  // The button

  private async onBuy(): Promise<void> {
    // Worked out at the tap, not read from the label, so the action fits the state at this moment.
    const { day, state } = this.chosen()
    if (state === RewardState.UNCLAIMED) await this.claim(day)
    else if (state === RewardState.UNSATISIFIED) {
      spotStat({ type: spot.shouchongRecharge })
      await OpenModule.openRecharge()
    } else if (state === RewardState.EXPIRE) tooltipTR('frecharge@firstRechargeFinished')
    else if (state === RewardState.LOCK) tooltipTR('main@towerTit3')
    else if (state === RewardState.RECEIVED) {
      tooltipTR('main@awded')
      // Nothing is left on this page, so the player is taken to one where something may be.
      this.selectDefaultRechargeType()
    }
  }

  private async claim(day: Day): Promise<void> {
    const reply = await paidRequest(this.page.route, { day })
    // Without a proper reply nothing has changed here, and the button can be tapped again.
    if (!isReply(reply)) return
    CommonRewardPanel.show2(reply.awards)
    putActivityOver()
    // The awards are shown even if the panel was closed in the meantime; the page is redrawn only
    // while it is open.
    if (this.isEnter) this.selectDefaultRechargeType()
  }
}

/**
 * An unknown type falls back to the first page.
 */
const pageOf = (type: number): OfferPage => pages.find((page) => page.type === type) ?? pages[0]!

function awardsOf({ type }: OfferPage, day: Day) {
  // The page type serves as the index into the activity ids, and the first round of that activity
  // supplies the awards. Day 2 is at detail[1]; a missing row, round or day gives an empty list.
  const round = getConfig('first_recharge_json', firstRecharges[type])?.list[0]
  const awards: AwardRow[] = round?.detail[day - 1]?.awards ?? []
  return awards.map((award) => ({ ...award, source: PropItemSource.FIRST_RECHARGE_PANEL }))
}

/**
 * Starts the movie at once; mask, visibility and freezing are left to playAni.
 */
function playing(movie: string, parent: Group): MoviePlayer {
  const player = addMovieTo(`${movie}_ske_json`, parent)
  player.atLast = false
  player.play('1', 0)
  return player
}
