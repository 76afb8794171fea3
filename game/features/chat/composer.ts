/*
 * Checks and sends the line the player has typed, and keeps the send button in step with the
 * waiting time. send() reads text and addressee before it waits, asks whyNot for a refusal and
 * then hands the cleaned text to the proxy. Whether it went through is read from nextChatTime,
 * which both methods share through the proxy. update() turns that time into a countdown, a ready
 * button or a disabled one.
 */
import type { EditableText } from '../../../engine/text/editableText'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { singleton } from '../../../framework/runtime/singleton'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { UserInfoService } from '../../core/player/userInfoService'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { Countdown } from '../../core/time/countdown'
import { serverNow } from '../../core/time/serverClock'
import { disposeNull } from '../../core/view/delays'
import { ChatProxy } from '../../models/chat/chatProxy'
import type { ChatChannel } from '../../models/chat/chatRecord'
import { FunKey } from '../../shared/funKey'
import { setGrey } from '../../ui/widgets/greyed'
import { checkInputText, cleanInputText } from '../../ui/widgets/inputCheck'

interface Host {
  readonly lbl_chat: EditableText
  readonly btn_yes: Button
  readonly addressee: { channel: ChatChannel; friend: number }
  readonly isEnter: boolean
  goToEnd(): void
}

const isResting = () => ChatProxy.INSTANCE.nextChatTime > serverNow()

/** The line that the player writes, and the button that sends it. */
export class Composer implements Disposable {
  private rest: Disposable | null = null
  private isSending = false

  constructor(private readonly host: Host) {}

  /** After a message the button counts the seconds until the next one; a tap then says why it must wait. */
  update(): void {
    const { btn_yes: button, addressee } = this.host
    // The former countdown goes first, so repeated calls do not leave two of them writing on one
    // button.
    this.rest = disposeNull(this.rest)
    setGrey(button, !isResting())
    if (isResting()) {
      button.enabled = true
      const endTime = ChatProxy.INSTANCE.nextChatTime
      this.rest = new Countdown({ component: button, endTime, complete: () => this.update() })
      return
    }
    button.label = tr('chat@btnChat')
    // A private line needs a friend id other than 0; the other channels are ready without one.
    const isReady = addressee.channel !== 'FRIEND' || !!addressee.friend
    setGrey(button, isReady)
    button.enabled = isReady
  }

  async send(): Promise<void> {
    const { host } = this
    const proxy = ChatProxy.INSTANCE
    const { channel, friend } = host.addressee
    const written = host.lbl_chat.text
    const text = cleanInputText(written)
    const refusal = whyNot(channel, written, text)
    if (refusal) tooltipTR(refusal)
    // An empty refusal shows no tooltip above but must still stop the sending, hence the
    // comparison with undefined.
    if (refusal !== undefined || this.isSending) return
    host.goToEnd()
    if (!FunUnlockManager.i.isOpen(FunKey.chat, true)) return
    // Set before the wait, so that a second tap during a pending request is turned away above.
    this.isSending = true
    // With 100 here, 110 after the request means the line was accepted; still 100 means it was
    // refused.
    const before = proxy.nextChatTime
    await proxy.send(text, channel, friend ? { fId: friend } : {})
    this.isSending = false
    // What was refused stays, to be sent again.
    if (proxy.nextChatTime <= before) return
    spotStat({ type: SpotStatEvent.chat, name: 'Worldchat' })
    if (!host.isEnter) return
    // What the player has typed while the request was under way differs from what was sent, and is
    // kept.
    if (host.lbl_chat.text === written) host.lbl_chat.text = ''
    this.update()
  }

  dispose(): void {
    this.rest = disposeNull(this.rest)
  }
}

/** The key of what to say; empty when that has been said. */
function whyNot(channel: ChatChannel, written: string, text: string): string | undefined {
  if (!funOpen.isOpen('chat')) return 'chat@baned'
  if (isResting()) return 'main@sendSlowlyPlease'
  // The raw text is checked here, while emptiness and length below are judged by the cleaned text,
  // which is what gets sent.
  if (!checkInputText(written)) return ''
  if (!text) return 'chat@inputPlease'
  if (text.length > ChatProxy.INSTANCE.maxChars) return 'chat@beyondTheChatsLimit'
  if (channel === 'CROSS' && !singleton(UserInfoService).isOpenCross) return 'chat@actEnd'
  return undefined
}
