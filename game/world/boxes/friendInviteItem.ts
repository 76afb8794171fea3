/*
 * Shows one person in the invite box and handles a tap on his button. A tap either calls him
 * through the server or, in a cook scene, stores him in the static fields of FriendInvitePanel and
 * closes the box. After a call the button counts down to the time that calledUntil gives, and bus
 * events bring the rows up to date. This module and the panel's import each other, which works
 * because each uses the other only inside methods.
 */
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import { isReply, socketRequest } from '../../core/net/requests'
import { Countdown } from '../../core/time/countdown'
import type { HeadView } from '../../core/view/heads'
import { type FriendRecord, type FriendRow, fillFriendRow } from '../../ui/people/friendRows'
import { setEnabled } from '../../ui/widgets/greyed'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { FriendInvitePanel, InviteTab } from './friendInvitePanel'
import { calledUntil, noteCall } from './invitations'

/** Somebody who may be called; his button rests after a call. */
export class FriendInviteItem extends Item implements FriendRow {
  declare img_on_off_line: Image
  declare lbl_time: Label
  declare lbl_name: Label
  declare lbl_zhanli: Label
  declare lbl_level: Label
  declare player: HeadView
  declare btn_invite: Button

  private rest: Disposable | null = null

  override onReady(): void {
    this.tap('btn_invite', this.onInvite, this)
    this.on('friend_invite_update', this.updateTime, this)
    // Wrapped so that nothing reaches updateTime as a uId and every row refreshes, whoever it
    // shows.
    this.on('friend_invite_all', () => this.updateTime())
  }

  override onDataUpdate(friend: FriendRecord | null): void {
    if (!friend) return
    fillFriendRow(this, friend)
    this.updateTime()
  }

  /**
   * Without a uId the row always refreshes; with one, only if it shows that person.
   */
  updateTime(uId?: number): void {
    const friend: FriendRecord | null = this.data
    if (!friend || (uId && uId !== friend.uId)) return
    // The row may have been given another person, and the old countdown would go on writing to the
    // same button.
    this.rest?.dispose()
    const endTime = calledUntil(friend.uId)
    setEnabled(this.btn_invite, !endTime)
    // At its end the countdown calls this method again, and once calledUntil gives nothing the
    // button is enabled and gets its usual label back.
    if (endTime)
      this.rest = new Countdown({ component: this.btn_invite, endTime, complete: () => this.updateTime() })
    else this.btn_invite.label = tr('main@invite')
  }

  async onInvite(): Promise<void> {
    const friend: FriendRecord | null = this.data
    if (!friend) return
    const { scene, tab } = FriendInvitePanel
    if (scene.includes('cook')) {
      FriendInvitePanel.friendData = friend
      FriendInvitePanel.isFriend = tab === InviteTab.friends
      UI.remove('FriendInvitePanel')
      return
    }
    const { uId } = friend
    if (calledUntil(uId)) {
      tooltipTR('main@inviteOften')
      return
    }
    // Noted before the request, so a second tap during the wait already ends at the check above.
    noteCall(uId)
    if (!isReply(await socketRequest('f.p', { fIds: [uId], scene }))) return
    noteCall(uId)
    tellSuccess('main@invited')
    // Refreshes every row that shows this person, including this one, which starts its countdown
    // that way.
    put('friend_invite_update', uId)
  }

  override onExit(): void {
    this.rest?.dispose()
    super.onExit()
  }
}
