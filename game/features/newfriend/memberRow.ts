/*
 * Fills and serves one row of the member list. The tab in FriendTabState, read at the moment of
 * filling or tapping, decides how the row looks and what the look box is told, so it must already
 * match the list on display.
 */
import { OpenModule } from '../../core/openers/openModule'
import { ChatProxy } from '../../models/chat/chatProxy'
import { ChaseKind } from '../../shared/fight'
import { canPayBack, type EnemyRecord, fillEnemyRow } from '../../ui/feuds/enemyRow'
import { HuntRow } from '../../ui/feuds/huntRow'
import { type FriendRecord, fillFriendRow } from '../../ui/people/friendRows'
import { CommonLookBox } from '../../ui/people/lookBox'
import { chaseTarget } from '../../world/router/chaseTarget'
import { FriendTabState } from './tabs'

/** A friend, an enemy or somebody blocked, as the tab says. */
export class NewFriendMemberRow extends HuntRow {
  override onReady(): void {
    this.tap('player', () => CommonLookBox.show(this.data, FriendTabState.curSelTab, this.player))
    this.tap(this.btn_chat, () => this.data && talkTo(this.data))
    this.tap(this.btn_kill, () => this.data && payBack(this.data))
  }

  override onDataUpdate(player: FriendRecord | null): void {
    if (!player) return
    const { curSelTab: tab } = FriendTabState
    if (tab === 'enemy') {
      fillEnemyRow(this, player as EnemyRecord, 'newfriend')
      return
    }
    // A row can be filled again for another tab, so these settings are made afresh: 'friend' gives
    // box_friend_1_png with the chat button, 'blacklist' gives box_blacklist_1_png without it.
    this.currentState = 'state_1'
    this.endWith(null)
    fillFriendRow(this, player)
    this.img_bg.source = `box_${tab}_1_png`
    this.btn_chat.visible = tab === 'friend'
  }
}

async function talkTo({ uId, name }: FriendRecord): Promise<void> {
  // The chat opens only once the talk partner is set; otherwise nothing is opened.
  if (await ChatProxy.INSTANCE.setAsCurrentTalk({ uId, name }))
    await OpenModule.openChat('FRIEND', { talkNow: true })
}

function payBack(enemy: EnemyRecord): void {
  const { stage = '', uId, name } = enemy
  if (canPayBack(enemy, 'newfriend')) void chaseTarget(stage, uId, ChaseKind.revenge, name)
}
