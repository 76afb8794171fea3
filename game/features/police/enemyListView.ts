/*
 * Lists those who killed the player and lets him set out after them. The rows are drawn from the
 * cached block, which the panel fetches before it makes this view, and `refresh` draws them anew
 * when the block or the number of tokens changes. Each row fills itself from its record and starts
 * its own chase.
 */
import type { Group } from '../../../engine/ui/group'
import { cache } from '../../../framework/data/cache'
import { Component } from '../../../framework/ui/component'
import type { Button } from '../../../framework/ui/widgets/button'
import type { List } from '../../../framework/ui/widgets/lists'
import { PropModel } from '../../core/items/propModel'
import { getBlock } from '../../core/net/getBlock'
import { ChaseKind } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import { canPayBack, type EnemyRecord, fillEnemyRow } from '../../ui/feuds/enemyRow'
import { HuntRow } from '../../ui/feuds/huntRow'
import { KillRecordBox } from '../../ui/feuds/killRecordBox'
import { AddFriendBox } from '../../ui/people/addFriendBox'
import { sortFriendList } from '../../ui/people/friendRows'
import { CommonLookBox } from '../../ui/people/lookBox'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { chaseTarget } from '../../world/router/chaseTarget'

const enemies = 'Enemy.getList'

/** Who killed the player, and may be paid back for it. */
export class EnemyListView extends Component {
  declare list: List
  declare btn_add_friend: Button
  declare btn_kill: Button
  declare grp_no_one: Group

  constructor() {
    super()
    this.skinName = 'FullEnemySkin'
  }

  override onReady(): void {
    this.list.itemRenderer = EnemyListItem
    this.tap(this.btn_add_friend, () => UIOpen.openBox(new AddFriendBox()))
    this.tap(this.btn_kill, () => KillRecordBox.show('police'))
    cache.onCache(enemies, this.refresh, this, this.disposeArr)
    cache.onChange(enemies, this.refresh, this, this.disposeArr)
    // Nobody is followed without a token.
    this.disposeArr.push(PropModel.watchNum(PropId.zhuibuLing, this.refresh, this))
    // Draws what the cache holds already, without waiting for a change.
    this.refresh()
  }

  private refresh(): void {
    // While the block is missing, an empty list takes its place and `grp_no_one` is shown.
    const rows = sortFriendList(getBlock(enemies)?.l ?? [])
    // This runs while the player may be looking through the list, so the list is asked not to
    // start over with each change.
    setListData(this.list, rows, { donotReset: true })
    this.grp_no_one.visible = !rows.length
  }
}

class EnemyListItem extends HuntRow {
  override onReady(): void {
    this.tap('player', () => CommonLookBox.show(this.data, 'enemy', this.player))
    this.tap(this.btn_kill, this.payBack, this)
  }

  override onDataUpdate(enemy: EnemyRecord | null): void {
    // Without a record nothing is filled in, and the row keeps what it had.
    if (enemy) fillEnemyRow(this, enemy, 'police')
  }

  private payBack(): void {
    const enemy = this.data as EnemyRecord
    const { stage = '', uId, name } = enemy
    // Whether he may be paid back is decided at the tap, from the record the row holds then; if
    // not, no chase begins.
    if (canPayBack(enemy, 'police')) void chaseTarget(stage, uId, ChaseKind.revenge, name)
  }
}
