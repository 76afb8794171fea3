import { tr } from '../../../../framework/data/locale'
import { on, put } from '../../../../framework/runtime/events'
import { setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { playStoryVoice, stopStoryVoice } from '../../../core/audio/sounds'
import { spotStat } from '../../../core/report/statReport'
import { setSessionValue } from '../../../core/session/sessionValues'
import { callLaterTwice } from '../../../core/view/delays'
import { lockTouch, lockTouchFor } from '../../../ui/views/touchLock'
import { GuideClick1View } from '../overlay/guideClick1View'
import { GuideStep } from './guideStep'

const companion = 34

/** Leads the player to a control, until he taps it. */
export class ClickStep extends GuideStep {
  private isProxy = false
  private isBox = false
  private isRect = false
  private role = companion
  private sound = ''
  private stat = 0

  constructor(
    private readonly target: string,
    private readonly talk = '',
    /** Who has other plans may only leave a weak guide. */
    private readonly force = true,
  ) {
    super()
  }

  /** What the tap asks of the server must succeed, or the player begins anew. */
  setProxy(): this {
    this.isProxy = true
    return this
  }

  setRole(role: number): this {
    this.role = role
    return this
  }

  /** For controls in boxes, whose other parts stay usable. */
  setBox(): this {
    this.isBox = true
    return this
  }

  setSound(sound: string): this {
    this.sound = sound
    return this
  }

  /** Shows an area, not a control: a tap anywhere goes on. */
  setRect(): this {
    this.isRect = true
    return this
  }

  setStat(stat: number): this {
    this.stat = stat
    return this
  }

  protected override onExecute(): void {
    lockTouchFor(300)
    const { target, talk, force, role, isRect } = this
    const view = this.newView({ opacity: isRect ? 0.8 : 0.4, force, role, isRectMask: isRect })
    this.hold({ dispose: () => UI.remove(view) })
    view.leader = this.run
    if (this.isBox) {
      view.isNormal = false
      UI.openBox(view)
    } else UI.addTooltip(view)
    if (this.isProxy) {
      setSessionValue('need_guide_req', 1)
      // What the tap asks for is asked within its own turn.
      this.hold({ dispose: () => callLaterTwice(() => setSessionValue('need_guide_req', 0)) })
    }
    this.hold({ dispose: stopStoryVoice })
    if (!playStoryVoice(`${talk.slice(talk.indexOf('@') + 1)}_mp3`)) playStoryVoice(`${this.sound}_mp3`)
    view.show(target, talk && tr(talk))
    view.setCallBack(() => (isRect ? this.seen(view) : this.tapped()))
    this.hold(on('btn_click', ({ name }) => name === target && this.tapped()))
    this.hold(on('guide_force_close', this.dismissed, this))
  }

  protected newView(options: ConstructorParameters<typeof GuideClick1View>[0]): GuideClick1View {
    return new GuideClick1View(options)
  }

  private tapped(): void {
    if (!this.run.running.has(this)) return
    this.report()
    this.dispose()
  }

  private seen(view: GuideClick1View): void {
    this.report()
    stopStoryVoice()
    UI.remove(view)
    this.hold({ dispose: lockTouch() })
    this.hold(setTimeout(this.dispose, this, 200))
  }

  private report(): void {
    if (this.stat > 0) spotStat({ type: this.stat })
  }

  /** Nothing else of this guide comes. */
  private dismissed(): void {
    this.run.end()
    put('one_guide_over')
  }
}

/** The same where boxes may lie over the way: they are closed. Dialogs stay, since they may ask about the connection. */
export class CleanBoxClickStep extends ClickStep {
  protected override newView(options: ConstructorParameters<typeof GuideClick1View>[0]): GuideClick1View {
    const view = super.newView(options)
    view.onLayout(() => UI.clearBox((box) => box !== view && !UI.isTopBoxChild(box)))
    return view
  }
}
