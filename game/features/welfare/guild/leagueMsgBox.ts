/*
 * Lets a short note be typed and sends it to the server. Each change of the input runs the cut to
 * PREFIX_NOTE_MAX and redraws the counter; the second button encodes the text and sends it as
 * `ac.al`. After sending, the box closes only on a proper reply, so a failed request leaves the
 * typed text in place.
 */
import { Event } from '../../../../engine/events/event'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { TextInput } from '../../../../framework/ui/widgets/textInput'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { addDisposableListener } from '../../../core/util/disposables'
import { PREFIX_NOTE_MAX } from '../../../shared/names'
import { UIOpen } from '../../../ui/views/uiOpen'
import { encodeText } from '../../../ui/widgets/inputCheck'

/** What a leader tells his members about the name that they may take. */
export class LeagueMsgBox extends UIComponent {
  declare editor: TextInput
  declare lb_limit: Label
  /** What was sent last. */
  msg = ''

  static show(): LeagueMsgBox {
    return UIOpen.openBox(new LeagueMsgBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelGuildMsgSkin'
  }

  override onReady(): void {
    this.disposeArr.push(addDisposableListener(this.editor, Event.CHANGE, this.count, this))
    this.tap('btn_1', () => UI.remove(this))
    this.tap(
      'btn_2',
      singly(() => this.send()),
    )
    // CHANGE has not fired yet, so the counter needs this first run to show the starting length.
    this.count()
  }

  private count(): void {
    const { text } = this.editor
    // With a limit of 20, a pasted text of 23 characters is cut to its first 20.
    if (text.length > PREFIX_NOTE_MAX) this.editor.text = text.slice(0, PREFIX_NOTE_MAX)
    this.lb_limit.text = `${this.editor.text.length}/${PREFIX_NOTE_MAX}`
  }

  private async send(): Promise<void> {
    const { text } = this.editor
    const msg = encodeText(text)
    // Only undefined counts as refused, so an encoded empty string would be sent.
    if (msg === undefined) tooltipTR('main@chatInvalid')
    else if (isReply(await socketRequest('ac.al', { msg }))) {
      this.msg = text
      UI.remove(this)
    }
  }
}
