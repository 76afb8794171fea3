/*
 * Shows the daily recharge tiers together with a gift that is claimed apart from them. The base
 * page fills the list and follows the activity; this one adds the case for the gift, whose state
 * is set again at every refresh. The gift is the first row of the same table, and its claim is
 * recorded in the same taken list as the tiers.
 */
import { tr } from '../../../../framework/data/locale'
import type { Component } from '../../../../framework/ui/component'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { checkDayChange } from '../../../core/player/dayChange'
import type { TierRow } from '../../../shared/offers/rows/activity'
import { progressOf } from '../../../ui/offers/tiers'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { RechargeRewardItem } from './rechargeRewardItem'
import { TierPage } from './tierPage'

const ACTIVITY = 'dailyRecharge'

class DailyRechargeItem extends RechargeRewardItem {
  declare lbl_tip: Label
  protected readonly actName = ACTIVITY

  protected override updateView(progress: number): void {
    // The label is filled in state1 only, with what is still missing: a tier of 30 with 12 paid
    // says 18.
    if (this.currentState === 'state1')
      this.lbl_tip.text = tr(this.row.desc, { num: Number(this.row.value1) - progress })
  }
}

/** What is paid today counts, and a gift for nothing. */
export class DailyRechargeView extends TierPage {
  declare comp_case: Component
  protected readonly actName = ACTIVITY

  constructor() {
    super()
    this.skinName = 'ReachangeactivityMainSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = DailyRechargeItem
    this.tap(
      this.comp_case,
      singly(() => this.onDailyGift()),
    )
    // Comes last, because the base class fills the list right away and the renderer has to be set
    // by then.
    super.onReady()
  }

  protected heading = (num: number): string => tr('main@vipExp', { num })

  /** The gift is no row. */
  protected override lists(row: TierRow, value: number): boolean {
    // A threshold of zero is left out whatever was paid; the other rows still have to pass the
    // base class's unlock check.
    return Number(row.value1) !== 0 && super.lists(row, value)
  }

  protected override refreshView(): void {
    super.refreshView()
    // Runs even when the base class found no progress and returned early; the gift then counts as
    // not taken.
    this.comp_case.currentState = isTaken() ? 'state2' : 'state1'
  }

  private async onDailyGift(): Promise<void> {
    if (checkDayChange()) return
    const row = gift()
    if (!row) return
    // A gift already taken gives a tooltip and sends no request.
    if (isTaken()) {
      tooltipTR('main@dailyGiftDone')
      return
    }
    const reply = await paidRequest('ac.g', { awardExp: Number(row.value1) })
    // The case is not switched here: its state follows when the activity's change calls
    // refreshView.
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }
}

/**
 * Read at each call, so the gift comes from the table as it stands at that moment.
 */
const gift = () => (getActivityRoundDetail(ACTIVITY) as TierRow[])[0]
/**
 * Without progress the answer is false. Without a gift the threshold becomes NaN, which no real
 * entry of the taken list matches.
 */
const isTaken = () => !!progressOf(ACTIVITY)?.taken.includes(Number(gift()?.value1))
