/*
 * Opens a small menu next to a member's head, for looking at him, chatting, asking for friendship,
 * appointing or dismissing. onReady decides once which buttons are shown, from the player's
 * relations and the canManage given by the caller. Later changes of roles or members do not redraw
 * the menu but close it when the right to manage this member is gone. Looking and chatting close
 * it at once, while appointing opens JinLanAppointBox above it.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { isInFriendList } from '../../../core/player/players'
import { isBlacklisted } from '../../../core/player/relations'
import { screens } from '../../../core/session/screens'
import { setShownInLayout } from '../../../core/view/layout'
import { escapeMarkup } from '../../../core/view/richText'
import { ChatProxy } from '../../../models/chat/chatProxy'
import { type GuildMember, JinLanModel } from '../../../models/guild/jinLanModel'
import { isGuildAtWar, JinLanProxy } from '../../../models/guild/jinLanProxy'
import { UIOpen } from '../../../ui/views/uiOpen'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { JinLanAppointBox } from './appointBox'

/** How much room the menu needs below what was tapped. */
const room = 600
/**
 * Distance from the corner of the tapped head to the menu, the same to the right and downwards.
 */
const beside = 60

/** What can be done with a member, beside the head that was tapped. */
export class JinLanMemberMenu extends UIComponent {
  declare detail: Group
  declare btn_look: Button
  declare btn_chat: Button
  declare btn_add: Button
  declare btn_rise: Button
  declare btn_kick: Button

  static show(member: GuildMember, anchor: DisplayObject, canManage: boolean): void {
    UIOpen.openBox(new JinLanMemberMenu(), member, anchor, canManage)
  }

  constructor() {
    super()
    this.skinName = 'ViewJinlanpuMamberBtnSkin'
  }

  override onReady(member: GuildMember, anchor: DisplayObject, canManage: boolean): void {
    const { uId, name } = member
    this.btn_kick.label = tr('jinlan@btnLabel1')
    const isFriend = isInFriendList(uId)
    // A friend gets the chat button and anybody else the one for asking, except a blacklisted
    // player, who gets neither.
    setShownInLayout(this.btn_add, !isFriend && !isBlacklisted(uId))
    setShownInLayout(this.btn_chat, isFriend)
    for (const button of [this.btn_rise, this.btn_kick]) setShownInLayout(button, canManage)
    this.place(anchor)
    // The player has handed the guild over, or the member has left it.
    const check = () => canManage && !singleton(JinLanModel).canManage(uId) && UI.remove(this)
    // A menu opened without the right to manage has nothing to lose, so these events leave it
    // open.
    for (const event of ['g_role_change', 'g_users_change'] as const) this.on(event, check)

    this.tap(this.btn_look, () => {
      UI.remove(this)
      void OpenModule.openMyInfo(uId)
    })
    this.tap(this.btn_chat, async () => {
      UI.remove(this)
      // The chat opens on the current talk, so it is opened only once this member has been set as
      // such. The menu is gone by then, even if that failed.
      if (await ChatProxy.INSTANCE.setAsCurrentTalk({ uId, name }))
        void OpenModule.openChat('FRIEND', { talkNow: true, reqFriend: true })
    })
    this.tap(
      this.btn_add,
      singly(async () => {
        if (isReply(await socketRequest('f.e', { fId: uId }))) tellSuccess('main@friendReq')
      }),
    )
    this.tap(this.btn_rise, () => UIOpen.openBox(new JinLanAppointBox(), member))
    this.tap(
      this.btn_kick,
      singly(() => this.kick(member)),
    )
  }

  private place(anchor: DisplayObject): void {
    // The head's position is taken on the stage, where the height can be limited, and then turned
    // into the menu's own coordinates, in which detail is placed.
    const { x, y } = anchor.toGlobal(0, 0)
    // On a stage 1280 high a head at y 900 gives min(900, 680) = 680, so the menu moves up and
    // keeps its room; one at y 300 stays at 300. Only the height is limited, not x.
    const place = this.toLocal(x, Math.min(y, display.stageH - room))
    this.detail.x = place.x + beside
    this.detail.y = place.y + beside
  }

  private async kick({ uId, name }: GuildMember): Promise<void> {
    if (isGuildAtWar()) return
    // The name is the member's own choice and the question may read markup, so it is escaped
    // first.
    const text = tr('jinlan@confirm1', { name: escapeMarkup(name) })
    if ((await screens.confirm({ title: 'common@tip', text })) !== 'yes') return
    // A failed request leaves the menu open, so that the player can try again.
    if (await JinLanProxy.kickUser({ tId: uId })) UI.remove(this)
  }
}
