/*
 * Shows chat records as a line of text that crosses the screen, one record at a time. An
 * UPDATE_CHAT_VIEW event reaches updateChat, which queues the record and calls broadcast. That
 * takes the oldest record, fades the view in if it is hidden, and passes the record to run; the
 * end of the crossing calls broadcast again, until an empty queue fades the view out. When a
 * session ends, disposeGame drops the queue and stops the tweens.
 */
import { removeTweens, type Tween, tween } from '../../../engine/time/tween'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import type { Label } from '../../../framework/ui/widgets/labels'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { getSafeArea } from '../../core/util/safeArea'
import type { ChatRecord } from '../../models/chat/chatRecord'
import { formatSystemMessage, getSystemInfoConfig } from '../../models/chat/systemMessage'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'

const CROSSING_MS = 8000
const FADE_MS = 1000
/** Values of a template's `show` that bring it here. */
const kinds = [1, 3]

/** Lets great news run across the screen, one after the other. It lives as long as the page. */
export class SystemInfoView extends FullScreenComponent {
  static view: SystemInfoView | null = null

  static get Inst(): SystemInfoView {
    let { view } = SystemInfoView
    // A view that has left the stage is replaced by a new one, so callers should ask here again
    // rather than keep a reference.
    if (!view?.stage) {
      view = SystemInfoView.view = new SystemInfoView()
      UI.addTooltip(view)
    }
    return view
  }

  declare lbl_sys: Label

  private queue: ChatRecord[] = []
  private isShown = false
  private isRunning = false

  constructor() {
    super()
    this.alpha = 0
    // The view spans the whole width, so it must let touches through to what lies beneath.
    this.touchEnabled = this.touchChildren = false
    this.skinName = 'SystemInfoSkin'
  }

  override onResize(): void {
    super.onResize()
    this.top = getSafeArea().top + 200 * this.scaleX
    this.horizontalCenter = 0
    // Dividing by the scale makes the scaled view fill the stage: a stage of 750 at scale 0.5
    // needs a width of 1500.
    this.width = display.stageW / this.scaleX
  }

  override onReady(): void {
    this.on('UPDATE_CHAT_VIEW', this.updateChat, this)
  }

  updateChat(_channel: unknown, record: ChatRecord): void {
    const row = record?.mtype ? getSystemInfoConfig(record) : null
    if (!row || !kinds.includes(row.show)) return
    this.queue.push(record)
    this.broadcast()
  }

  broadcast(): void {
    // While a record crosses, new ones only wait in the queue; the running one calls back here at
    // its end.
    if (this.isRunning) return
    const next = this.queue.shift()
    if (!next) {
      this.doHide()
      return
    }
    this.isRunning = true
    if (this.isShown) this.run(next)
    else {
      // The last text would otherwise be seen again during the fade-in.
      this.lbl_sys.text = ''
      this.doShow().call(() => this.run(next))
    }
  }

  private run(record: ChatRecord): void {
    const { lbl_sys: label } = this
    label.textFlow = formatSystemMessage(record)
    label.x = this.width
    // Starts just beyond the right edge and ends when the tail has left on the left: at width 750
    // and a text of 400, x goes from 750 to -400.
    tween(label)
      .to({ x: -label.textWidth }, CROSSING_MS)
      .call(() => {
        this.isRunning = false
        this.broadcast()
      })
  }

  doShow(): Tween {
    return this.fade(1, true)
  }

  doHide(): Tween {
    return this.fade(0, false)
  }

  private fade(alpha: number, shown: boolean): Tween {
    // Dropping the fade under way also drops its callback, so an older fade cannot set isShown
    // after a newer one.
    removeTweens(this)
    return tween(this)
      .to({ alpha }, FADE_MS)
      .call(() => {
        this.isShown = shown
      })
  }

  /** The next player has not missed anything. */
  disposeGame(): void {
    this.queue = []
    this.isRunning = this.isShown = false
    removeTweens(this)
    if (this.lbl_sys) removeTweens(this.lbl_sys)
    this.alpha = 0
  }
}

onSessionEnd(() => SystemInfoView.view?.disposeGame())
