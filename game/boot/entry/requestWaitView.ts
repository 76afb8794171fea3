import { resources } from '../../../engine/resource/resourceManager'
import { now } from '../../../engine/time/clock'
import type { Group } from '../../../engine/ui/group'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { on } from '../../../framework/runtime/events'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { openScene } from '../../core/fight/fightScene'
import { session } from '../../core/session/currentSession'
import { FightType } from '../../shared/fight'
import { turnLoadingWheel } from '../../ui/loading/loadingWheel'
import { crossOfflinePrompt } from '../session/crossServer'

/** A wait this long tells of a bad connection; it counts as this long, however long it was. */
const longWait = 3000
/** So much of bad connection ends the session. */
const patience = 60_000

/** Shown over slow requests. */
export class RequestWaitView extends UIComponent {
  declare shapeGroup?: Group
  private waited = 0
  private shownAt = Number.NaN
  private movie: MoviePlayer | null = null

  constructor() {
    super()
    super.visible = false
    this.skinName = 'LoadingLockSkin'
    // Back from elsewhere, or as somebody else, the player may have another connection.
    for (const event of ['cross_offline', 'activate_change', 'game_resume', 'dispose_game'] as const)
      on(event, this.reset, this)
  }

  override get visible(): boolean {
    return super.visible
  }
  override set visible(value: boolean) {
    const before = super.visible
    super.visible = value
    if (value === before) return
    if (this.shapeGroup) this.shapeGroup.visible = value
    if (value) {
      this.showMv()
      this.shownAt = now()
    } else {
      // Unseen it would go on turning for the page's life.
      this.stopMv()
      this.countWait()
    }
  }

  reset(): void {
    this.waited = 0
  }

  override onReady(): void {
    if (this.visible) this.showMv()
  }

  override onExit(): void {
    this.stopMv()
  }

  private countWait(): void {
    const duration = now() - this.shownAt
    this.shownAt = Number.NaN
    if (duration >= longWait) this.waited += longWait
    if (this.waited >= patience) this.offLine()
  }

  /** The player is asked, in a fight against the boss of all servers only about that one. */
  private offLine(): void {
    this.reset()
    if (openScene()?.fightType() === FightType.worldbossServer) void crossOfflinePrompt()
    else session.showDisconnect(false)
  }

  private showMv(): void {
    if (this.movie || !this.shapeGroup || !resources.knows('Loading_ske_json')) return
    this.movie = turnLoadingWheel(this.shapeGroup)
  }

  private stopMv(): void {
    this.movie?.dispose()
    this.movie = null
  }
}
