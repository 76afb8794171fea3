/*
 * Supplies the chat's channel tabs and the tabs of private talks. The channel list is worked out
 * on each call, with CROSS in front while isOpenCross holds, so the position of WORLD is 1 then
 * and 0 otherwise. A channel tab turns its entry into pictures and the name its red point watches.
 * A talk tab leaves closing to ChatProxy and hides its dot once its own index is announced as
 * selected.
 */
import type { Image } from '../../../engine/ui/image'
import { singleton } from '../../../framework/runtime/singleton'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item, TabItem } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { UserInfoService } from '../../core/player/userInfoService'
import { setForeignText } from '../../core/view/richText'
import { ChatProxy } from '../../models/chat/chatProxy'
import type { ChatChannel } from '../../models/chat/chatRecord'
import type { Talk } from '../../models/chat/talks'
import type { ViewStateEntry } from '../../ui/views/tabHost'

interface ChannelEntry extends ViewStateEntry {
  name: ChatChannel
  picture: string
  badge?: string
}

const everyday: ChannelEntry[] = [
  { name: 'WORLD', picture: 'world' },
  { name: 'GROUP', picture: 'jinlan' },
  { name: 'FRIEND', picture: 'friend', badge: '好友聊天' },
]

/** Several servers talk together only while they meet in an event. */
export const channels = (): ChannelEntry[] =>
  singleton(UserInfoService).isOpenCross ? [{ name: 'CROSS', picture: 'kuafu' }, ...everyday] : everyday

export class ChannelTab extends TabItem {
  declare img_up: Image
  declare img_down: Image
  declare red: RedPointView

  override onDataUpdate(entry: ChannelEntry | null, key: string): void {
    super.onDataUpdate(entry, key)
    if (!entry) return
    this.img_up.source = `tip_chat_${entry.picture}_up_png`
    this.img_down.source = `tip_chat_${entry.picture}_down_png`
    // An entry without a badge still overwrites the name, so a tab that is given another entry
    // does not keep the former one.
    this.red.funName = entry.badge ?? ''
  }
}

/** Somebody with whom the player talks in private. */
export class TalkTab extends Item {
  declare lbl_name: Label
  declare btn_close: Button
  declare red: RedPointView

  override onReady(): void {
    this.tap(this.btn_close, () => this.data && ChatProxy.INSTANCE.removeTalk(this.data))
    this.on('ON_CHAT_SELECTD_THIS', (index: number) => {
      if (index === this.itemIndex) this.red.visible = false
    })
  }

  override onDataUpdate(talk: Talk | null): void {
    if (!talk) return
    setForeignText(this.lbl_name, talk.name)
    // Either source is enough to light the dot: the talk's own mark, or what the proxy holds for
    // that player's uId.
    this.red.visible = !!talk.unread || ChatProxy.INSTANCE.hasUnread(talk.uId)
  }
}
