import { Event } from '../../../../engine/events/event'
import type { Group } from '../../../../engine/ui/group'
import { Component } from '../../../../framework/ui/component'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { singly } from '../../../core/net/requests'
import { addDisposableListener } from '../../../core/util/disposables'
import { registerGlobal } from '../../../core/util/registerGlobal'
import { setShownInLayout } from '../../../core/view/layout'
import { RankDataCache, type RankRow } from '../../../models/rankDataCache'
import { fillRankRow, type RankRowView } from '../../../ui/rankBar/activityRankRow'
import { setListData } from '../../../ui/widgets/listData'
import { getArenaRank, ownRankRow } from './arenaRank'
import { ArenaRankPanel } from './arenaRankPanel'

const ROWS = 4

class ArenaRankBarItem extends Item {
  override onDataUpdate(row: RankRow | null): void {
    if (row) fillRankRow(this as unknown as RankRowView, row, 'locale')
  }
}

/** The head of the ladder, and where the player stands. */
export class ArenaRankBar extends Component {
  declare lbl_time: Label
  declare g_personal_locale: Group
  declare g_personal: Group
  declare g_server: Group
  declare grp_1: Group
  declare grp_2: Group
  declare lbl_4: Label
  declare lbl_5: Label
  declare lbl_6: Label
  declare list_rank: List
  declare btn_check: CheckBox
  declare btn_rank: Button
  declare cop_my: RankRowView
  declare grp_no: Group
  declare lbl_des: Label
  declare lbl_none: Label
  declare g_rank: Group

  override onReady(): void {
    for (const part of [this.lbl_time, this.grp_2, this.lbl_none]) setShownInLayout(part, false)
    this.g_personal.visible = this.g_server.visible = false
    this.lbl_4.text = 'main@head'
    this.lbl_5.text = 'main@name'
    this.lbl_6.text = 'main@jifen'
    this.lbl_des.text = 'main@noPeople'
    this.list_rank.itemRenderer = ArenaRankBarItem
    this.touchEnabled = false
    this.on('update_common_activity_rank', () => void this.refresh(true))
    this.disposeArr.push(addDisposableListener(this.btn_check, Event.CHANGE, this.fold, this))
    this.tap(
      this.btn_rank,
      singly(() => this.openRanking()),
    )
    this.fold()
    void this.refresh()
  }

  /** The player's own points may have moved. */
  onTypeReady(): void {
    if (this.isEnter && this.isSetSkin) void this.refresh()
  }

  private fold(): void {
    const isFolded = this.btn_check.selected
    this.currentState = isFolded ? 'state_up' : 'state_down'
    this.g_rank.touchEnabled = this.g_rank.touchChildren = !isFolded
  }

  private async refresh(force = false): Promise<void> {
    const reply = await getArenaRank(ROWS, force).catch(() => undefined)
    if (!reply || !this.isEnter) return
    const first = reply.l.slice(0, ROWS)
    const isAmong = first.filter((row) => RankDataCache.getIsMe(row)).length > 0
    setListData(this.list_rank, isAmong ? first : first.slice(0, ROWS - 1))
    setShownInLayout(this.grp_no, !first.length)
    setShownInLayout(this.cop_my, !isAmong)
    if (!isAmong) fillRankRow(this.cop_my, ownRankRow(reply.self), 'locale')
  }

  private async openRanking(): Promise<void> {
    await ArenaRankPanel.show()
    if (this.isEnter) void this.refresh()
  }
}
registerGlobal('ArenaRankBar', ArenaRankBar)
