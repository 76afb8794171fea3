/*
 * Plays a short notice when the player's power rises: the number rolls up, rests and fades out.
 * The getter i creates the view and sets its starting power; after that user_fp_change drives
 * show, ScoreRoller calls showBack at the end of the roll, and a timer leads on to hide. The field
 * power holds the last known value, against which the next gain is measured. The end of a session
 * calls rest, which stops whatever is still under way.
 */
import type { BitmapLabel } from '../../../engine/text/bitmapLabel'
import type { Label } from '../../../engine/text/label'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { getSafeArea } from '../../core/util/safeArea'
import { disposeNull } from '../../core/view/delays'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import { ScoreRoller } from './scoreRoller'

const ROLL_MS = 900
const REST_MS = 700
const FADE_MS = 400

/** Shows under the profile bar by how much the player has become stronger. It lives as long as the page. */
export class PowerChangeView extends FullScreenComponent {
  static view: PowerChangeView | null = null

  /** Each player begins with the power that he comes with. */
  static get i(): PowerChangeView {
    let { view } = PowerChangeView
    // A view that has left the stage is replaced, not shown again.
    if (!view?.stage) {
      view = PowerChangeView.view = new PowerChangeView()
      UI.addTooltip(view)
      view.visible = false
    }
    view.refresh()
    return view
  }

  declare powerLabel: BitmapLabel
  declare changeLabel: Label

  private power = 0
  private roller!: ScoreRoller
  private hiding: Disposable | null = null

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
    this.skinName = 'PowerChangeSkin'
  }

  override onResize(): void {
    super.onResize()
    this.top = getSafeArea().top + 200
    this.horizontalCenter = 0
  }

  override onReady(): void {
    this.roller = new ScoreRoller(this.powerLabel)
    this.roller.callback(this.showBack, this)
    this.refresh()
    this.on('user_fp_change', () => this.show(getUserField('fp')))
  }

  refresh(): void {
    // Before the view is entered there is nothing to write to; onReady then does its own refresh.
    if (this.isEnter) this.fpChange()
  }

  fpChange(): void {
    this.power = getUserField('fp') ?? 0
    this.powerLabel.text = String(this.power)
  }

  show(power: number): void {
    const gain = power - this.power
    // A loss or an unchanged value is only noted, so that the next gain is counted from it.
    if (!(gain > 0)) {
      this.power = power
      this.powerLabel.text = String(power)
      return
    }
    // A gain can arrive during the previous notice. Its roll, timer and tweens are all cancelled
    // first, or the old fade would hide the new number.
    this.roller.stop()
    this.hiding = disposeNull(this.hiding)
    // The roller takes its starting number from this text, so it must be set before start. From
    // 1000 to 1250 the label shows +250 and rolls for 900 ms, rests for 700 and fades for 400.
    this.powerLabel.text = String(this.power)
    removeTweens(this)
    this.visible = true
    this.alpha = 1
    this.onResize()
    this.roller.start(ROLL_MS, power)
    this.changeLabel.text = `+${gain}`
    const { scaleX: base } = this
    tween(this)
      .to({ scaleX: base * 1.3, scaleY: base * 1.3 }, 100)
      .to({ scaleX: base, scaleY: base }, 100)
    this.power = power
  }

  private showBack(): void {
    this.hiding = setTimeout(this.hide, this, REST_MS)
  }

  hide(): void {
    this.hiding = null
    tween(this).to({ alpha: 0 }, FADE_MS)
  }

  rest(): void {
    // The session may end before onReady has created the roller.
    this.roller?.stop()
    this.hiding = disposeNull(this.hiding)
    removeTweens(this)
    this.visible = false
  }
}

onSessionEnd(() => PowerChangeView.view?.rest())
