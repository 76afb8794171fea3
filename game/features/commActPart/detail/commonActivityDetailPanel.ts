/*
 * Shows one event's page and lets the player claim the reward of the chosen tab. A tab change runs
 * showTab, which fills in the texts and reward list at once and the player's rank when the server
 * answers. Rank, badges, changes to the event and finished countdowns all end in showPhase, which
 * redraws the button and both time lines from the server clock and closes the page once the event
 * is gone. The event and the tab come in through CommActContext, so these must be set before the
 * page or showTab reads them.
 */
import type { Group } from '../../../../engine/ui/group'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { screens } from '../../../core/session/screens'
import { Countdown } from '../../../core/time/countdown'
import { serverNow } from '../../../core/time/serverClock'
import { timeStamp } from '../../../core/time/timeTexts'
import { BROWN, DEEP_GREEN, DEEP_RED } from '../../../core/view/colours'
import { setShownInLayout } from '../../../core/view/layout'
import { RankDataCache } from '../../../models/rankDataCache'
import { hasRankReward } from '../../../models/rushTop/rushTopModel'
import type { ActivityRecord } from '../../../shared/userRecord'
import { isGuildKind, type RankKind } from '../../../ui/rankBar/activityRankRow'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setEnabled } from '../../../ui/widgets/greyed'
import { CommActContext } from '../context'
import { showTabs, tabsOf, wordsOf } from '../tabs'
import { badgeOf, claimRefusal, isTaken, phaseOf } from './claims'
import { CommonActivityGuildRewardView, CommonActivityRewardView } from './rewardViews'

/** As many rows as the strip on the event's map asks for: they come from the same answer. */
const ROWS = 4
/** The first line begins beneath its caption. */
const INDENT = '\u3000'.repeat(5)
const colours = { plain: BROWN, over: DEEP_RED, running: DEEP_GREEN }

/** An event's own page: when it is, what it is about, what its places bring, and the claim of that. */
export class CommonActivityDetailPanel extends UIComponent {
  declare lbl_name: Label
  declare lbl_day: Label
  declare lbl_time: Label
  declare lbl_des: Label
  declare tab2: TabBar
  declare img_red_0: UIElement
  declare img_red_1: UIElement
  declare grp_reward: Group
  declare lbl_reward_title: Label
  declare btn_help: Button
  declare btn_rank: Button
  declare btn_reward: Button & { tip: UIElement }
  declare lbl_rank: Label
  declare lbl_rank_jiesuan: Label

  /**
   * Read once, while the page is constructed, so show has to set actType first. Later changes of
   * the context leave this field alone.
   */
  private readonly activity = CommActContext.actType
  /**
   * Each view is made when a tab first needs it, then kept and only hidden.
   */
  private ofPlayers: CommonActivityRewardView | null = null
  private ofGuilds: CommonActivityGuildRewardView | null = null
  private tab: RankKind = 'personal'
  /**
   * Both belong to the current tab. A rank of 0 means no place, or that the answer is still on its
   * way.
   */
  private rank = 0
  private lastRank = 0
  /** An older answer does not win. */
  private asked = 0
  private clocks: Countdown[] = []

  static show(type: string): void {
    CommActContext.actType = type
    UIOpen.openBox(new CommonActivityDetailPanel())
  }

  constructor() {
    super()
    this.name = 'CommonActivityDetailPanel'
    this.skinName = 'PanelCommonActivityDetailAndRewardSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { activity, disposeArr } = this
    this.on('get_comm_act_rank_show', () => true)
    this.tap(this.btn_rank, () => void OpenModule.openCommActPart('rank', activity, this.tab))
    this.tap(
      this.btn_reward,
      singly(() => this.claim()),
    )
    disposeArr.push(cache.onChange('RedDot.getInfo', this.showMarks, this))
    disposeArr.push(cache.onCache('RedDot.getInfo', this.showMarks, this))
    ActivityManager.onActivityModify(activity, null, this.showPhase, this, disposeArr)
    // When this fires at awardEnd, showPhase finds the phase gone and removes the page.
    ActivityManager.onActivityTimer(activity, ['awardEnd'], this.showPhase, this, disposeArr)
    // The callback gets no tab from here: showTab reads it from CommActContext.actTab.
    disposeArr.push(showTabs(this.tab2, 'tabDetail', 0, () => void this.showTab()))
    this.showDays()
    this.showMarks()
  }

  override onExit(): void {
    // Makes a rank answer still under way stale. Otherwise it would reach showPhase after the exit
    // and start new clocks that nobody stops.
    this.asked++
    this.stopClocks()
    super.onExit()
  }

  private get round(): ActivityRecord | undefined {
    return ActivityManager.getActivity(this.activity)
  }

  private async showTab(): Promise<void> {
    const turn = ++this.asked
    const { activity } = this
    const tab = (this.tab = CommActContext.actTab)
    this.showRewards(isGuildKind(tab))
    const { name, desc, helpName, rewards } = CommActContext.getRankReward()
    this.lbl_reward_title.text = wordsOf('tabDetail', tab) + tr('commActPart@rankDetail')
    this.lbl_name.text = tr(name)
    this.lbl_des.text = INDENT + tr(desc)
    this.btn_help.extra = tr(helpName)
    this.btn_rank.label = wordsOf('btn', tab)
    // Takes the last row as the lowest rewarded place, so the rows must be in rising order.
    // Without rows it is 0, and any place from 1 on is refused as too low.
    this.lastRank = Number(rewards.at(-1)?.rankMax ?? 0)
    // Clears the rank of the previous tab while the new one is fetched, so that a claim in between
    // is not judged by the wrong place.
    this.showRank(0)
    const { self } = await RankDataCache.getCommActRank(activity, tab, ROWS)
    // If the player went from tab A to B, turn is 1 for A's answer while asked is 2, and A's rank
    // is dropped.
    if (turn === this.asked) this.showRank(self.rank ?? 0)
  }

  private showRank(rank: number): void {
    this.rank = rank
    const place = rank > 0 ? tr('main@rankStr', { rank }) : tr('main@rankNo')
    this.lbl_rank.text = wordsOf('rank', this.tab) + place
    this.showPhase()
  }

  private showRewards(ofGuilds: boolean): void {
    const [shown, hidden] = ofGuilds
      ? [(this.ofGuilds ??= this.grp_reward.addChild(new CommonActivityGuildRewardView())), this.ofPlayers]
      : [(this.ofPlayers ??= this.grp_reward.addChild(new CommonActivityRewardView())), this.ofGuilds]
    shown.visible = true
    // A view whose skin is not set yet ignores this call and fills itself in its own onReady.
    shown.onUpDateTab()
    if (hidden) hidden.visible = false
  }

  private showDays(): void {
    const { start, end } = this.round ?? {}
    if (!start || !end) return
    // Compared as date texts, so an event that starts and ends on the same day shows one date
    // instead of a range.
    const isOneDay = timeStamp(start, 'DATE') === timeStamp(end, 'DATE')
    const days = isOneDay ? [start] : [start, end]
    this.lbl_day.text = days.map((time) => timeStamp(time, 'ACT_TIME1')).join('-')
  }

  /** The server has a reward for that tab, which can be claimed now. */
  private waits(tab: RankKind): boolean {
    const { round } = this
    const isTime = !!round && phaseOf(round, serverNow()) === 'awards'
    // The badge goes by the server's name for the tab: for practice, the tab sv asks for
    // svPractice.
    return isTime && hasRankReward(badgeOf(this.activity, tab))
  }

  private showMarks(): void {
    const tabs = tabsOf(this.activity)
    // An event with a single tab shows no mark at all, and the length check also keeps tabs[1]
    // from being read where it does not exist.
    for (const [at, mark] of [this.img_red_0, this.img_red_1].entries())
      mark.visible = tabs.length > 1 && this.waits(tabs[at]!)
    this.showPhase()
  }

  private stopClocks(): void {
    for (const clock of this.clocks) clock.dispose()
    this.clocks = []
  }

  private showPhase(): void {
    // The old clocks go first, since each redraw starts new ones on the same labels and two would
    // write over each other.
    this.stopClocks()
    const { round, tab, btn_reward: button } = this
    const now = serverNow()
    const phase = round ? phaseOf(round, now) : 'gone'
    if (!round || phase === 'gone') {
      // Nothing below may run without a round, so this leaves before the button and the lines are
      // touched.
      UI.remove(this)
      return
    }
    const waits = this.waits(tab)
    const isDone = isTaken(round, tab)
    button.label = tr(isDone && phase === 'awards' ? 'main@awded' : 'main@awds')
    button.tip.visible = waits
    setEnabled(button, waits, false)
    this.showTime(round, now)
    const { lbl_rank_jiesuan: line } = this
    setShownInLayout(line, phase !== 'coming')
    // Three cases are left for the line. Awards with nothing taken or waiting say so in words;
    // other awards count down to awardEnd; a running or settling event counts down to awardStart,
    // or to end without one. With awards from 25 to 40, the line aims at 25 when it is 22 and at
    // 40 when it is 30.
    if (phase === 'awards' && !isDone && !waits) write(line, 'commActPart@noAward', colours.over)
    else if (phase === 'awards')
      this.countDown(line, round.awardEnd ?? round.end, 'commActPart@getAwardCountdown', colours.plain)
    else if (phase !== 'coming')
      this.countDown(
        line,
        Number(round.awardStart ?? round.end),
        'commActPart@settleAccountsCountdown',
        colours.plain,
      )
  }

  private showTime(round: ActivityRecord, now: number): void {
    const { lbl_time: label } = this
    const phase = phaseOf(round, now)
    // One past the start, so that phaseOf no longer says coming when the countdown completes and
    // the redraw moves on to the running phase.
    if (phase === 'coming') this.countDown(label, round.start + 1, 'main@eventing3', colours.over)
    else if (phase === 'running') this.countDown(label, round.end, undefined, colours.running)
    else write(label, 'main@actIsEnd', colours.over)
  }

  private countDown(label: Label, endTime: number, trKey: string | undefined, colour: number): void {
    label.textColor = colour
    // A finished countdown redraws everything, which is how the page steps from one phase to the
    // next without a message from the server.
    const complete = () => this.showPhase()
    this.clocks.push(new Countdown({ component: label, endTime, trKey, isAct: true, complete }))
  }

  private async claim(): Promise<void> {
    // Taken before the request, so the checks and the parameters belong to the tab that was
    // tapped, even if the player changes it while waiting.
    const { round, activity, tab, rank, lastRank } = this
    if (!round) return
    // Judged afresh at the tap, because the phase may have moved on since the button was last
    // drawn.
    const phase = phaseOf(round, serverNow())
    const refusal = claimRefusal({
      phase,
      isTaken: isTaken(round, tab),
      waits: this.waits(tab),
      rank,
      lastRank,
    })
    if (refusal) {
      screens.tooltip(tr(refusal))
      return
    }
    const params = RankDataCache.getCommActParam(activity, tab, { type: activity })
    const reply = await paidRequest(params.isCross ? 'ac.cl' : 'ac.l', params)
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards)
    // The reward is shown even if the page was closed during the request; only the redraw needs it
    // open.
    if (!this.isEnter) return
    // The whole ranking may have been open meanwhile, at another tab.
    CommActContext.actTab = this.tab
    void this.showTab()
  }
}

/**
 * The text is a translation key, not the words themselves.
 */
function write(label: Label, text: string, colour: number): void {
  label.text = tr(text)
  label.textColor = colour
}
