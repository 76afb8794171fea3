import type { SkinComponent } from '../../../engine/ui/skinComponent'
import { tr } from '../../../framework/data/locale'
import { pull, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { isSelf } from '../../core/player/players'
import { timestampFormat } from '../../core/time/timeTexts'
import { eventLinkHtml } from '../../core/view/format'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { escapeMarkup, setForeignText, setHtmlText } from '../../core/view/richText'
import type { ChatRecord } from '../../models/chat/chatRecord'
import { JinLanRoom, joinRoom } from '../../models/guild/guildRoom'
import { FunKey } from '../../shared/funKey'
import type { TitleComp } from '../../ui/widgets/titleComp'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Somebody's head was tapped: his line, where the menu goes, and whether it ends or begins there. */
    ON_TAP_CHAT_HEAD: true
    GET_CHAT_SCRL_INFO: true
    REMOVE_CHAT_PANEL: true
  }
}

/** Where the list stands in which a line lies. */
export interface ScrollerPlace {
  y: number
  height: number
  scrollV: number
}

const CROSS = 5
/** From the middle of the head to the menu. */
const BESIDE = 20

type ChatHead = SkinComponent & { head: HeadView; chenghao: TitleComp; lbl_level: Label }

/** What somebody has said, with his head beside it. */
export class MessageRow extends Item {
  declare head: ChatHead
  declare lbl_name: Label
  declare lbl_text: Label
  declare lbl_time: Label

  override onReady(): void {
    this.tap(this.head, this.openMenu, this)
    this.tap(this.lbl_text, this.enterRoom, this)
  }

  override onDataUpdate(record: ChatRecord | null): void {
    if (!record) return
    this.currentState = isSelf(record) ? 'me' : 'he'
    setHtmlText(this.lbl_name, escapeMarkup(record.name) + origin(record))
    if (record.roomId) setHtmlText(this.lbl_text, invitation(record.roomId))
    else setForeignText(this.lbl_text, String(record.msg))
    this.lbl_time.text = timestampFormat(record.time)
    const { head, chenghao, lbl_level: level } = this.head
    setHeadView(head, record)
    level.text = record.sId ? tr('main@serverShow1', { v: record.sId }) : String(record.lv ?? '')
    chenghao.group = record.group
    chenghao.sex = record.sex
    chenghao.titleId = record.title ?? 0
    record.unread = false
  }

  private openMenu(): void {
    const record: ChatRecord | null = this.data
    if (!record || isSelf(record)) return
    const { y, height, scrollV } = pull<ScrollerPlace>('GET_CHAT_SCRL_INFO', { y: 0, height: 0, scrollV: 0 })
    const middle = this.y - scrollV + y + this.height / 2
    const isAbove = middle > y + height / 2
    put('ON_TAP_CHAT_HEAD', record, isAbove ? middle - BESIDE : middle + BESIDE, isAbove)
  }

  /** The line invites others to swear brotherhood. All of it answers: the link alone is small under a finger. */
  private async enterRoom(): Promise<void> {
    const { roomId } = (this.data ?? {}) as Partial<ChatRecord>
    if (!roomId || !FunUnlockManager.i.isOpen(FunKey.guild, true)) return
    if (singleton(JinLanRoom).roomId === roomId || !(await joinRoom(roomId))) return
    put('goto_module', 'guild', true, 'join', roomId)
    put('REMOVE_CHAT_PANEL')
  }
}

const invitation = (roomId: number) =>
  tr('main@jinlanInvate') + eventLinkHtml(tr('main@linkGoto'), `roomId_${roomId}`)

/** His server where several meet, else his guild. */
function origin({ type, sId = 0, guildName }: ChatRecord): string {
  const from = type === CROSS && sId > 0 ? `S${sId}` : guildName && escapeMarkup(guildName)
  return from ? `<font color='#455763' size='22'>（${from}）</font>` : ''
}
