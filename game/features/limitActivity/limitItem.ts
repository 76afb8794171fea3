/*
 * Holds what the rows of both limited-time panels share. Subclasses call showAwards and
 * showProgress when data arrives and say through ask what a claim sends. A tap on the button goes
 * from the day check to ask, then to the paid request and, on a proper reply, to the reward panel.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getItemRow } from '../../core/items/itemTables'
import { paidRequest } from '../../core/net/payments'
import type { RewardRoute } from '../../core/net/replies'
import { isReply, singly } from '../../core/net/requests'
import { checkDayChange } from '../../core/player/dayChange'
import { statusHtml } from '../../core/view/format'
import { parseLabelHtml } from '../../core/view/richText'
import type { ShownAward } from '../../shared/offers/rows/activity'
import { PaperPropItem } from '../../ui/items/propItem'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { setListData } from '../../ui/widgets/listData'

/** A reward and how far the player is from it. */
export abstract class LimitItem<Row extends { awards: ShownAward[]; desc: string }> extends Item {
  declare lbl_name: Label
  declare list: List
  declare grp_special: DisplayObject
  declare btn_lingqu: Button & { labelDisplay: Label; g_view: Group }
  declare pro_data: ProgressBar
  declare lbl_count: Label

  override onReady(): void {
    this.list.itemRenderer = PaperPropItem
    // The row is read at the moment of the tap, because the list may have given this item other
    // data since.
    this.tap(
      this.btn_lingqu,
      singly(() => this.awd(this.data as Row)),
    )
  }

  /** What the server is asked, or nothing where the player has not done his part. */
  protected abstract ask(row: Row): Promise<[route: RewardRoute, params: Record<string, unknown>] | undefined>

  /**
   * The row is named after its first award; without one, or without a table entry for it, the name
   * stays empty.
   */
  protected showAwards({ awards }: Row, isSpecial: boolean): void {
    this.lbl_name.text = getItemRow(awards[0]?.propId ?? 0)?.name ?? ''
    setListData(this.list, awards)
    this.grp_special.visible = isSpecial
  }

  protected showProgress({ desc }: Row, goal: number, value: number): void {
    // No sliding, so a bar that gets another row's data does not run from the old value to the new
    // one.
    this.pro_data.slideDuration = 0
    // The text takes the value handed in and not the bar's own, so 70 spent for a goal of 60 reads
    // 70/60.
    this.pro_data.labelFunction = (_, most) => (goal ? `${value}/${most}` : tr('main@free'))
    // Without a goal the bar is set to 1 of 1, which fills it and avoids a maximum of zero.
    this.pro_data.maximum = goal || 1
    this.pro_data.value = goal ? value : 1
    // With 8 of 30 the text names the missing 22; once the goal is reached it is hidden.
    this.lbl_count.visible = value < goal
    this.lbl_count.text = tr(desc, { num: statusHtml(goal - value) })
    parseLabelHtml(this.lbl_count)
  }

  private async awd(row: Row): Promise<void> {
    // Comes before ask, so that no advert starts and nothing is sent when this check stops the
    // claim.
    if (checkDayChange()) return
    const request = await this.ask(row)
    if (!request) return
    const reply = await paidRequest(...request)
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }
}
