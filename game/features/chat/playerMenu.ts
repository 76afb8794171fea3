/*
 * Runs the menu about the sender of a chat line. open() keeps the record, picks the buttons that
 * suit him and places the menu; a tap passes that record to its act and then closes. Acts that ask
 * the server go on after the menu has closed, so they work with the record they were given and not
 * with the field, which close() clears. The panel around it is reached through Host, to draw
 * itself again or to begin a private talk.
 */
import type { Group } from '../../../engine/ui/group'
import type { SkinComponent } from '../../../engine/ui/skinComponent'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { isReply, socketRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { isInFriendList } from '../../core/player/players'
import { isBlacklisted } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { callLaterTwice } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { ChatProxy } from '../../models/chat/chatProxy'
import type { ChatRecord } from '../../models/chat/chatRecord'
import { FunKey } from '../../shared/funKey'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { setEnabled } from '../../ui/widgets/greyed'
import { tellSuccess } from '../../ui/widgets/tellSuccess'

type Name = 'look' | 'chat' | 'add' | 'delete' | 'add_blacklist' | 'report'
export type LookView = SkinComponent & { rect: Group; detail: Group } & Record<`btn_${Name}`, Button>

/** Reports name private talks so. */
const PRIVATE = 3
/** The input and the tabs lie there. */
const BOTTOM = 185

/** What a menu about somebody asks of the panel around it. */
interface Host {
  readonly height: number
  readonly isPrivate: boolean
  refresh(): void
  talkTo(record: ChatRecord): void
}

/**
 * Marks one line rather than its sender: uId 7 at time 500 gives 7_500. Lines that share both
 * count as the same.
 */
const keyOf = ({ uId, time }: ChatRecord) => `${uId}_${time}`

/** What can be done with somebody who has said something. */
export class PlayerMenu {
  /**
   * Null while the menu is closed; a tap on a button then does nothing.
   */
  private record: ChatRecord | null = null

  constructor(
    private readonly view: LookView,
    private readonly host: Host,
    tap: (part: Button | Group, act: () => unknown) => unknown,
  ) {
    tap(view.rect, () => this.close())
    const acts: Record<Name, (record: ChatRecord) => unknown> = {
      look: ({ uId }) => {
        lockTouchBriefly()
        void OpenModule.openMyInfo(uId)
      },
      chat: (record) => this.chat(record),
      add: (record) => this.add(record),
      delete: (record) => this.part(record),
      add_blacklist: (record) => this.block(record),
      report: (record) => this.report(record),
    }
    for (const [name, act] of Object.entries(acts))
      tap(view[`btn_${name as Name}`], () => {
        const { record } = this
        // Just false keeps the menu open, as block() returns for somebody already blacklisted. A
        // pending promise is not false, so the menu closes without waiting for the answer.
        if (record && act(record) !== false) this.close()
      })
  }

  open(record: ChatRecord, y: number, isAbove: boolean): void {
    const { view } = this
    this.record = record
    // A record without a server id, or with 0, counts as coming from the player's own server.
    const isFar = !!record.sId && record.sId !== getUserField('sId')
    const isFriend = isInFriendList(record.uId)
    const isNear = !isFar && FunUnlockManager.i.isOpen(FunKey.friend)
    // A friend from another server can still be deleted, but adding, talking and blacklisting need
    // the same server and the unlocked friend function.
    setShownInLayout(view.btn_add, !isFriend && isNear)
    setShownInLayout(view.btn_chat, isFriend && isNear)
    setShownInLayout(view.btn_delete, isFriend)
    setShownInLayout(view.btn_add_blacklist, isNear)
    setEnabled(view.btn_report, !ChatProxy.INSTANCE.chatReport[keyOf(record)])
    view.visible = true
    // Hidden but still laid out: its height depends on the buttons chosen above, and it would
    // otherwise be seen at its former place.
    view.detail.visible = false
    // How high it is shows once it has been laid out.
    callLaterTwice(() => {
      const { height } = view.detail
      // In a panel 900 high, a menu of 200 at y 600 would reach 800, beyond 900 - 185 = 715, so it
      // goes up to 400. Near the top it stops at 0.
      view.detail.y = isAbove || y + height > this.host.height - BOTTOM ? Math.max(0, y - height) : y
      view.detail.visible = true
    })
  }

  close(): void {
    this.view.visible = false
    this.record = null
  }

  private chat(record: ChatRecord): void {
    // The blacklist is asked first, so somebody who is on both lists is refused for that reason.
    if (isBlacklisted(record.uId)) tooltipTR('chat@hasInYourBlacklist')
    else if (!isInFriendList(record.uId)) tooltipTR('chat@notYourFriend')
    else this.host.talkTo(record)
  }

  private async add({ uId }: ChatRecord): Promise<void> {
    if (isInFriendList(uId)) tooltipTR('chat@isFriendShip')
    else if (isReply(await socketRequest('f.e', { fId: uId }))) tellSuccess('main@friendReq')
  }

  private async part({ uId }: ChatRecord): Promise<void> {
    if (!isInFriendList(uId)) {
      tooltipTR('chat@notYourFriend')
      return
    }
    if (!isReply(await socketRequest('f.g', { fIds: [uId] }))) return
    // The history is brought up to date before the panel is drawn again, and neither happens
    // without a valid reply.
    ChatProxy.INSTANCE.refreshFriendTalkHistory(uId)
    this.host.refresh()
  }

  /** False: nothing was done, and the menu stays. */
  private block({ uId }: ChatRecord): false | undefined {
    if (isBlacklisted(uId)) {
      tooltipTR('chat@hasInYourBlacklist')
      return false
    }
    // Not awaited, so that undefined is returned at once and the menu closes; the panel follows
    // when the reply has come.
    void socketRequest('f.h', { fId: uId }).then((reply) => isReply(reply) && this.host.refresh())
    return undefined
  }

  private async report(record: ChatRecord): Promise<void> {
    const { uId: tId, msg, time: ts } = record
    const type = this.host.isPrivate ? PRIVATE : record.type
    if (!isReply(await socketRequest('cm.c', { tId, msg, type, ts }))) return
    // Entered after a valid reply only, so a report that failed can be tried again. open() reads
    // this entry to disable the button.
    ChatProxy.INSTANCE.chatReport[keyOf(record)] = record
    tellSuccess('chat@reportTip')
  }
}
