/*
 * Shows a competition's leaders, the player's rank, the time left and a button that claims or
 * votes, above a list of rewards or goals. `show` must be called with a model; it draws what is
 * known at once and again when the full data has come. Which ranking counts, `local`, `cross` or
 * `server`, is kept outside the view by `setRankingKind`, and the rank's caption, state and claim
 * all read it. Choosing another ranking reloads the data, and steps after a wait first check that
 * the page is still open.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { time } from '../../../../framework/runtime/time'
import { Component } from '../../../../framework/ui/component'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { Countdown } from '../../../core/time/countdown'
import { timeMask } from '../../../core/time/timeTexts'
import { addDisposableListener } from '../../../core/util/disposables'
import { disposeNull } from '../../../core/view/delays'
import { isDescendantOf } from '../../../core/view/layout'
import { type RushTopModel, RushTopState } from '../../../models/rushTop/rushTopModel'
import { isCrossId } from '../../../shared/entrances'
import type { PodiumView } from '../../../ui/people/podium'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { ViewState } from '../../../ui/views/tabHost'
import { setEnabled } from '../../../ui/widgets/greyed'
import { RushTopAchievementListView } from '../goals/rushTopAchievementListView'
import { getRankingKind, isGuildId, type RankingKind, setRankingKind } from '../kinds'
import { canVote } from '../panel/tabs'
import { phaseOf } from '../phases'
import { lookAt } from '../ranking/rows'
import { RushTopRankListPanel } from '../ranking/rushTopRankListPanel'
import { BestMemberVotePanel } from '../vote/bestMemberVotePanel'
import { claimFace, claimRefusal } from './claimButton'
import { RushTopRewardListView } from './rushTopRewardListView'
import { fillTopCell } from './topCell'

/**
 * Merged into the bus's own interface, so that `put` accepts the name with its type checked.
 */
declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The other ranking of a competition is about to be shown, with rewards of its own. */
    rushTopAward_change: true
  }
}

export type TopCell = PodiumView & { btn_tip: Image }
type Mode = 'award' | 'task'

/**
 * As many rows as there are cells for leaders; `choose` asks for this number.
 */
const PODIUM = 3

/** Where a competition stands, and what its places bring; its goals are listed on the same page. */
export class RushTopRewardAndAchievementView extends Component {
  declare grp_desc: Group
  declare img_num: Image
  declare img_type: Image
  declare img_type2: Image
  declare lbl_des: Label
  declare lbl_des_2: Label
  declare lbl_time: Label
  declare lbl_time_2: Label
  declare cop_role_rank_1: TopCell
  declare cop_role_rank_2: TopCell
  declare cop_role_rank_3: TopCell
  declare tab_crossrushtop: TabBar
  declare red_1: Image
  declare red_2: Image
  declare rankTit: Label
  declare lbl_rank: Label
  declare btn_awd: Button & { tip: RedPointView }
  declare btn_personage: Button
  declare grp_container: Group
  /**
   * Unset until `show`, while listeners are bound from `onReady` on; `refreshClaim` therefore
   * checks for it.
   */
  private model!: RushTopModel
  /**
   * Both lists are created when first needed, then only hidden and shown again.
   */
  private rewards: RushTopRewardListView | null = null
  private goals: RushTopAchievementListView | null = null
  private kinds: ViewState | null = null
  private countdown: Countdown | null = null

  constructor() {
    super()
    this.skinName = 'CrossRushtopRewardAndAchievementSkin'
  }

  override onReady(): void {
    this.left = this.right = this.top = this.bottom = 0
    this.disposeArr.push(cache.onChange('RedDot.getInfo', this.refreshClaim, this))
    this.on('rushtop_vote_update', this.refreshClaim, this)
    this.on('ON_ENTER_GROUP_CHANNEL', this.refreshClaim, this)
    this.on('rank_data_change', this.showPhase, this)
    this.tap(
      this.btn_awd,
      singly(() => this.claim()),
    )
    this.tap(this.btn_personage, () => RushTopRankListPanel.show(this.model))
    for (const [at, cell] of this.cells.entries())
      this.disposeArr.push(
        addDisposableListener(cell, TouchEvent.TAP, ({ target }: TouchEvent) => this.look(cell, at, target)),
      )
  }

  override onExit(): void {
    super.onExit()
    this.countdown = disposeNull(this.countdown)
    this.kinds = disposeNull(this.kinds)
    this.grp_container.removeChildren()
    // The kind outlives this view, so it is put back for whatever reads it next.
    setRankingKind('local')
  }

  show(model: RushTopModel, mode: Mode = 'award'): void {
    this.model = model
    const { id, conf, rankNum } = model
    this.grp_desc.visible = id !== 'palace'
    this.img_num.source = `rushtop_tip_${rankNum}_png`
    if (conf?.rule) this.img_type.source = `rushtop_tip_${conf.rule}_png`
    // Guild competitions get the picture for group rewards, with `guildBossCrossRank` as the one
    // exception.
    const isShared = isGuildId(id) && id !== 'guildBossCrossRank'
    this.img_type2.source = `rushtop_tip_${isShared ? 'groupreward' : 'reward'}_png`
    // Whichever list is wanted makes itself visible again just below.
    for (const list of this.grp_container.children) list.visible = false
    if (mode === 'award') this.showRewards()
    else this.showGoals()
    this.refreshRank()
    void model.getAllData().then(() => {
      // The page may have been closed while the data was on its way.
      if (!this.isEnter) return
      this.refreshRank()
      this.showPhase()
      this.refreshClaim()
    })
  }

  private get cells(): TopCell[] {
    return [this.cop_role_rank_1, this.cop_role_rank_2, this.cop_role_rank_3]
  }

  private showRewards(): void {
    const isCross = isCrossId(this.model.id)
    this.currentState = isCross ? 'state_cross' : 'state_local'
    // A kind left over from a shared competition would make `state` and `canClaim` read the
    // servers' side of a local one.
    if (!isCross) setRankingKind('local')
    this.rewards ??= this.grp_container.addChild(new RushTopRewardListView())
    this.rewards.visible = true
    this.rewards.show(this.model)
    if (!isCross) return
    // The tabs are built once; later calls only select the current kind in them.
    if (this.kinds) this.kinds.selectByName(getRankingKind())
    else this.addKinds()
  }

  private showGoals(): void {
    this.currentState = 'state_achievement'
    this.goals ??= this.grp_container.addChild(new RushTopAchievementListView())
    this.goals.visible = true
    this.goals.show(this.model)
  }

  /** Several servers compete as players, or guilds, and as servers. */
  private addKinds(): void {
    const entry = (name: RankingKind, picture: string) => ({
      name,
      icon_up: `tip_cross_rushtop_${picture}_up_png`,
      icon_down: `tip_cross_rushtop_${picture}_down_png`,
    })
    this.kinds = new ViewState({
      tab: this.tab_crossrushtop,
      array: [entry('cross', isGuildId(this.model.id) ? 'guild' : 'personal'), entry('server', 'server')],
      customSwitchView: true,
      defaultSelectName: getRankingKind(),
      onSelect: (name) => void this.choose(name as RankingKind),
    })
  }

  private async choose(kind: RankingKind): Promise<void> {
    // Sent before the kind changes, so listeners still find the former one.
    put('rushTopAward_change')
    setRankingKind(kind)
    await this.model.refreshData(PODIUM)
    // Another tab may have been tapped during the wait. If `server` is followed quickly by
    // `cross`, the first call stops here and cannot draw over the second.
    if (!this.isEnter || getRankingKind() !== kind) return
    this.refreshClaim()
    this.refreshRank()
    this.showTop()
    this.rewards?.show(this.model)
  }

  private refreshRank(): void {
    const { myRank: rank } = this.model
    // A rank of 0 reads as none.
    this.lbl_rank.text = rank ? tr('main@rankStr', { rank }) : tr('main@none')
    this.rankTit.text = tr(getRankingKind() === 'server' ? 'activity@rankTit1' : 'activity@rankTit')
  }

  private showPhase(): void {
    const { model } = this
    // Before the data has come there is no phase to show, and a closed competition keeps what it
    // last showed.
    if (!model.p || model.isClose) return
    // `rank_data_change` can bring this about repeatedly; without disposal an older countdown
    // would go on writing to the same label.
    this.countdown = disposeNull(this.countdown)
    const { caption, endTime, colour } = phaseOf(model.p)
    for (const label of [this.lbl_des, this.lbl_des_2]) label.text = caption
    // A phase without a colour leaves the label as it was.
    if (colour !== undefined) this.lbl_time.textColor = colour
    this.countdown = new Countdown({
      component: this.lbl_time,
      endTime,
      // One countdown serves two labels: the text is returned for its own component and written to
      // the second on the way.
      trKey: (left) => {
        const text = time.leftCountdown(left, timeMask())
        this.lbl_time_2.text = text
        return text
      },
      // The end of one phase starts the next: fresh data is loaded and `showPhase` sets up a new
      // countdown from it.
      complete: async () => {
        await model.getAllData()
        if (this.isEnter) this.showPhase()
      },
    })
    this.showTop()
  }

  private showTop(): void {
    const { id, conf, rankData } = this.model
    // Cells without a row are filled too, with an undefined one, so leaders of the former ranking
    // do not linger. Index 0 is place 1.
    for (const [at, cell] of this.cells.entries())
      fillTopCell(cell, {
        place: at + 1,
        row: rankData.l?.[at],
        id,
        title: conf?.title,
      })
  }

  private look(cell: TopCell, at: number, target: TouchEvent['target']): void {
    const row = this.model.rankData.l?.[at]
    // A tap on `btn_tip` is left alone when the row has an `lv`; elsewhere in the cell, or without
    // an `lv`, it opens the row. An empty place does nothing.
    const isTip = isDescendantOf(target as Group, cell.btn_tip)
    if (row && !(row.lv && isTip)) lookAt(row, this.model.id)
  }

  /**
   * The servers' ranking runs through states of its own, so one model can be claimable in one tab
   * and not in the other.
   */
  private get state(): RushTopState {
    const { state, svState } = this.model
    return getRankingKind() === 'server' ? svState : state
  }

  private get canClaim(): boolean {
    const { canAwd, svAwd } = this.model
    return getRankingKind() === 'server' ? svAwd : canAwd
  }

  /** A guild's members choose the best of them while it competes. */
  private get votes(): boolean {
    return isGuildId(this.model.id) && getRankingKind() !== 'server' && getUserField('guildId') > 0
  }

  private refreshClaim(): void {
    const { model, votes, canClaim } = this
    if (!model) return
    // The dots belong to the two tabs and read the model directly, not `canClaim`, because each
    // must show whichever tab is chosen.
    this.red_1.visible = isCrossId(model.id) && (model.canAwd || canVote(model))
    this.red_2.visible = isCrossId(model.id) && model.svAwd
    const { label, isOn, hasDot } = claimFace(this.state, { canClaim, votes, hasVoted: model.vote > 0 })
    this.btn_awd.label = label
    this.btn_awd.tip.visible = hasDot
    // Even a grey button has to answer taps, since `claim` then tells the reason.
    setEnabled(this.btn_awd, isOn, false)
  }

  private async claim(): Promise<void> {
    const { model, state } = this
    const { id } = model
    // Comes before the refusal, because `noReceive` has one and voters would get the tip in place
    // of the vote.
    if (state === RushTopState.noReceive && this.votes) {
      await BestMemberVotePanel.show(getUserField('guildId'), model)
      return
    }
    const refusal = claimRefusal(state)
    if (refusal) {
      tooltipTR(refusal)
      return
    }
    // The state may still allow a claim after the competition has closed; the player is told and
    // `rank_activity_list` is sent instead of a request.
    if (model.isClose) {
      await screens.confirm({ text: 'main@actIsEnd', showNo: false })
      put('rank_activity_list')
      return
    }
    // Reached when rewards are being given out but none waits for this player, a case for which
    // `claimRefusal` has no words.
    if (!this.canClaim) return
    // Read before the request, so that the choice of call and its `isSv` agree: `local` uses
    // `ac.l`, the others `ac.cl` with 1 for `server` and 0 for `cross`.
    const kind = getRankingKind()
    const reply = await (kind === 'local'
      ? paidRequest('ac.l', { type: id })
      : paidRequest('ac.cl', { type: id, isSv: kind === 'server' ? 1 : 0 }))
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awards ?? [])
    // The rewards are shown even if the page has been closed meanwhile; only the button needs it
    // open.
    if (this.isEnter) this.refreshClaim()
  }
}
