/*
 * Shows the rewards for days with a payment, and one button that either takes the next one or
 * leads to the shop. The state of the activity decides everything: onUpDateInfo works out the next
 * row from it and keeps its id, and the button acts on that id. Taking a reward does not touch the
 * page itself, which is drawn anew when the activity changes.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { checkDayChange } from '../../../core/player/dayChange'
import type { TierRow } from '../../../shared/offers/rows/activity'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { TabPage } from '../../../ui/views/tabHost'
import { setEnabled } from '../../../ui/widgets/greyed'

const ACTIVITY = 'dailyWelfare'

/** A reward for each of three days on which something is paid. */
export class DailyFirstRechargeView extends TabPage {
  declare lbl_num: Label
  declare btn_buy: Button & { tip: RedPointView }
  /** The row that the button takes; 0 for none. */
  private receiveId = 0

  constructor() {
    super()
    this.skinName = 'DailyRechargeSkin'
  }

  override onReady(): void {
    this.tap(
      this.btn_buy,
      singly(() => this.onBtnBuyHandler()),
    )
    ActivityManager.onActivityModify(ACTIVITY, null, this.onUpDateInfo, this, this.disposeArr)
    for (const [at, { id, awards }] of rows().entries()) {
      const icon = this.part<PropItemComp & { showMv?(): void }>('prop', id)
      // An id without a part in the skin, or a row without awards, is passed over.
      if (awards[0]) icon?.setProp({ ...awards[0], opts: { nameVisible: true } })
      if (at === 1) icon?.showMv?.()
    }
    this.onUpDateInfo()
  }

  override onExit(): void {
    releaseFeatureRes('', ['img_daily_recharge_1_png', 'bg_daily_recharge_2_jpg'])
  }

  private part<Part>(name: 'prop' | 'img_get', id: number): Part | undefined {
    // Parts of the skin are found by name and row id, such as prop_2 or img_get_2, so ids in the
    // table and names in the skin have to agree.
    return this[`${name}_${id}` as keyof this] as Part | undefined
  }

  private onUpDateInfo(): void {
    // Without a round or its state nothing counts as paid or taken, and the button leads to the
    // shop.
    const { times = 0, awardNum = [] } = ActivityManager.getActivity(ACTIVITY)?.state ?? {}
    for (const { id } of rows()) {
      const stamp = this.part<DisplayObject>('img_get', id)
      if (stamp) stamp.visible = awardNum.includes(id)
    }
    // The first row in the order of the table that is reached and not taken yet. With times 2 and
    // awardNum [1], a row 2 whose value1 is 2 comes next; after [1, 2], a row asking for 3 days
    // has to wait.
    const next = rows().find(
      ({ id, value1 }) => Math.trunc(Number(value1)) <= times && !awardNum.includes(id),
    )
    // As 0 means none, no row may have that id.
    this.receiveId = next?.id ?? 0
    this.lbl_num.text = `${awardNum.length}/${rows().length}`
    this.btn_buy.tip.visible = this.receiveId > 0
    const isDone = awardNum.length >= rows().length
    // Everything taken comes first, then a reward that waits, and else the way to the shop.
    this.btn_buy.label = tr(isDone ? 'main@awded' : this.receiveId ? 'main@awds' : 'main@goRecharge')
    setEnabled(this.btn_buy, !isDone)
  }

  private async onBtnBuyHandler(): Promise<void> {
    if (!this.receiveId) {
      await OpenModule.openRecharge()
      return
    }
    // When the day has changed, no request goes out, since the id was worked out for the day
    // before.
    if (checkDayChange()) return
    // What is sent is the id of the row, not the number of days.
    const reply = await paidRequest('ac.r', { value: this.receiveId })
    // After a failure nothing is shown, and receiveId stays as it was for another tap.
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }
}

/**
 * Read anew at each call, so a change of round brings its own rows.
 */
const rows = () => getActivityRoundDetail(ACTIVITY) as TierRow[]
