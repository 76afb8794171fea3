import { Event } from '../../../engine/events/event'
import type { Group } from '../../../engine/ui/group'
import { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../framework/ui/widgets/toggles'
import { addDisposableListener } from '../../core/util/disposables'
import { setShownInLayout } from '../../core/view/layout'
import { RankDataCache, type RankReply } from '../../models/rankDataCache'
import { setListData } from '../widgets/listData'
import { ActivityRankRow, fillRankRow, type RankKind, type RankRowView } from './activityRankRow'

/** So many rows there are, with the player's own. */
export const BAR_ROWS = 4

/** The first places of a ranking on an event's own screen, and where the player stands. It folds away. */
export abstract class RankBar extends Component {
  declare list_rank: List
  declare grp_1: Group
  declare grp_2: Group
  declare g_personal_locale: Group
  declare lbl_4: Label
  declare lbl_5: Label
  declare lbl_6: Label
  declare g_personal: Group
  declare g_server: Group
  declare cop_my: RankRowView
  declare lbl_none: Label
  declare grp_no: Group
  declare lbl_des: Label
  declare lbl_time: Label
  declare btn_check: CheckBox
  declare g_rank: Group
  declare btn_rank: Button

  protected abstract refresh(force?: boolean): Promise<void>

  override onReady(): void {
    this.touchEnabled = false
    this.list_rank.itemRenderer = ActivityRankRow
    this.on('update_common_activity_rank', () => void this.refresh(true))
    this.disposeArr.push(addDisposableListener(this.btn_check, Event.CHANGE, this.fold, this))
    this.fold()
  }

  private fold(): void {
    const isFolded = this.btn_check.selected
    this.currentState = isFolded ? 'state_up' : 'state_down'
    this.g_rank.touchEnabled = this.g_rank.touchChildren = !isFolded
  }

  /** Whoever is not among the first has a row of his own below them, if he can have one at all. */
  protected showRows({ l, self }: RankReply, kind: RankKind, canHaveOwn = true): void {
    const first = l.slice(0, BAR_ROWS)
    // Marks the own row, too.
    const isAmong = first.filter((row) => RankDataCache.getIsMe(row)).length > 0
    const rows = isAmong ? first : first.slice(0, BAR_ROWS - 1)
    const hasOwn = !isAmong && canHaveOwn
    setListData(
      this.list_rank,
      rows.map((row) => ({ row, kind })),
    )
    setShownInLayout(this.grp_no, !rows.length)
    setShownInLayout(this.cop_my, hasOwn)
    if (hasOwn) fillRankRow(this.cop_my, self, kind)
  }
}
