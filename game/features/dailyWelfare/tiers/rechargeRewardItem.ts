/*
 * The common part of all recharge reward rows: it lists the awards, sets the state from the
 * activity's progress and claims the reward. New data fills the list and sets the state at once,
 * while updateView, where subclasses fill their own parts, runs later with the progress value read
 * at that time. Subclasses name their activity and may replace the route of the claim.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Item } from '../../../../framework/ui/widgets/item'
import type { List } from '../../../../framework/ui/widgets/lists'
import { paidRequest } from '../../../core/net/payments'
import type { RewardRoute } from '../../../core/net/replies'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { checkDayChange } from '../../../core/player/dayChange'
import { callLaterTwice } from '../../../core/view/delays'
import type { TierActivity, TierRow } from '../../../shared/offers/rows/activity'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { PaperPropItem } from '../../../ui/items/propItem'
import { progressOf, tierState } from '../../../ui/offers/tiers'
import { setListData } from '../../../ui/widgets/listData'

/** A reward for having paid enough: what it takes, or the button that takes it. */
export abstract class RechargeRewardItem extends Item {
  declare list: List
  declare btn_lingqu: DisplayObject
  declare btn_rechange: DisplayObject
  protected abstract readonly actName: TierActivity
  protected readonly route: RewardRoute = 'ac.g'

  override onReady(): void {
    this.list.itemRenderer = PaperPropItem
    this.tap(
      this.btn_lingqu,
      singly(() => this.awd(this.row)),
    )
    this.tap(this.btn_rechange, () => void OpenModule.openRecharge())
  }

  override onDataUpdate(row: TierRow | null): void {
    if (!row) return
    setListData(this.list, row.awards)
    const progress = progressOf(this.actName)
    // Without progress the awards still show, but the state stays as it was and updateView is not
    // called.
    if (!progress) return
    this.currentState = tierState(progress, row.value1)
    // The state's own parts come first.
    this.disposeArr.push(callLaterTwice(() => this.updateView(progress.value)))
  }

  /**
   * Reads the item's data, not the argument of onDataUpdate. A subclass can therefore hand an
   * altered copy up while updateView and the claim still work with the full row.
   */
  protected get row(): TierRow {
    return this.data
  }

  protected updateView(_progress: number): void {}

  /** The row under the finger when it came down: others take its place as soon as it is taken. */
  private async awd({ value1 }: TierRow): Promise<void> {
    // When the day has just changed the claim stops before a request is sent.
    if (checkDayChange()) return
    const reply = await paidRequest(this.route, { awardExp: Number(value1) })
    // A failed request shows nothing here. The row does not change its own state either; that
    // comes with the next data.
    if (isReply(reply)) FlyPropItem.show(reply.awards)
  }
}
