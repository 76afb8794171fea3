import type { Group } from '../../../engine/ui/group'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { setTimeout } from '../../../framework/runtime/timers'
import { RotationBehavior } from '../../../framework/ui/behaviors/rotationBehavior'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { session } from '../../core/session/currentSession'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import { turnLoadingWheel } from './loadingWheel'

const patienceMs = 30_000

/** Stands over the screen while something loads that the player has to wait for, but not for ever. */
export class ManualLoadingView extends UIComponent {
  declare shapeGroup: Group
  private movie: MoviePlayer | null = null

  /** Without a delay it is never seen, and only ends a wait that is too long. */
  static show(period = 1000, delay = 0): ManualLoadingView {
    return UI.addTooltip(ManualLoadingView, period, delay)
  }

  constructor() {
    super()
    this.skinName = 'LoadingLockSkin'
  }

  hide(): void {
    UI.remove(this)
  }

  override onReady(period: number, delay: number): void {
    this.visible = false
    if (delay > 0) setTimeout(this.appear, this, delay, this.disposeArr)
    this.addBehavior(new RotationBehavior('loadingShape', period))
    setTimeout(() => session.showDisconnect(), null, patienceMs, this.disposeArr)
    this.on('remove_manualLoadingView', this.hide, this)
    // Whoever would have hidden it may have stopped with its player.
    this.disposeArr.push(onSessionEnd(() => this.hide()))
  }

  override onExit(): void {
    this.movie?.dispose()
    this.movie = null
  }

  private appear(): void {
    this.visible = true
    this.movie = turnLoadingWheel(this.shapeGroup)
  }
}

registerGlobal('ManualLoadingView', ManualLoadingView)
