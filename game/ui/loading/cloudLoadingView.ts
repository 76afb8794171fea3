import { removeTweens, type Tween, tween } from '../../../engine/time/tween'
import { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { fitBackground } from '../../core/util/backgrounds'

interface CloudOptions {
  dur?: number
  /** Where the clouds stop, from the screen's edges. */
  left?: number
  right?: number
}

/** Two banks of cloud that close over the screen while the scene behind them changes, and open again. */
export class CloudLoadingView extends UIComponent {
  /** Settles when the clouds have closed, or have gone before that. */
  readonly promise: Promise<void>
  private closed!: () => void
  private readonly start: { left: number; right: number }
  private readonly end: { left: number; right: number }
  private readonly dur: number
  private clouds: { left: Image; right: Image } | null = null

  static show(): CloudLoadingView {
    return UI.addTooltip(CloudLoadingView)
  }

  constructor(options?: CloudOptions) {
    super()
    this.promise = new Promise((resolve) => {
      this.closed = resolve
    })
    this.start = { left: -1000, right: options ? -1600 : -800 }
    this.end = { left: options?.left || 0, right: options?.right || 0 }
    this.dur = options?.dur || 500
  }

  override onEnter(): void {
    this.clouds ??= { left: this.newCloud(), right: this.newCloud() }
    const { left, right } = this.clouds
    right.scaleX = -1
    left.left = this.start.left
    right.right = this.start.right
    this.disposeArr.push(onSessionEnd(() => UI.remove(this)))
    this.move(this.end).call(this.closed)
  }

  /** Opens the clouds and goes. */
  hide(): void {
    if (this.clouds && this.stage) this.move(this.start).call(() => UI.remove(this))
    else UI.remove(this)
  }

  override onExit(): void {
    this.stop()
    this.closed()
  }

  private newCloud(): Image {
    const cloud = this.addChild(new Image('img_cloud_transition_1_png'))
    cloud.top = cloud.bottom = 0
    fitBackground(cloud)
    return cloud
  }

  /** Gives the motion of the right one, which ends last. */
  private move({ left, right }: { left: number; right: number }): Tween {
    this.stop()
    tween(this.clouds!.left).to({ left }, this.dur)
    return tween(this.clouds!.right).to({ right }, this.dur)
  }

  private stop(): void {
    for (const cloud of Object.values(this.clouds ?? {})) removeTweens(cloud)
  }
}
