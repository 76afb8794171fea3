import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { singleton } from '../../../framework/runtime/singleton'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { UserInfoService } from '../../core/player/userInfoService'
import { lockTouch } from '../views/touchLock'
import { addMovieTo } from '../widgets/movies'

/** By then a movie has ended, or never will. */
const longest = 4000

interface Promotion {
  /** How long what was stands there, in milliseconds. */
  before?: number
  /** From the movie's start to the end of it all; else it ends with the movie. */
  lasts?: number
  /** At the movie's mark. */
  marked?: () => void
}

/**
 * A new tier: what was stands there for a moment, a movie sweeps over it, and what is now stays. Nothing else can be
 * tapped until then, and the levels and power that came with the tier are told afterwards.
 */
export abstract class PromotionBox extends UIComponent {
  declare mv: DisplayContainer
  private unlock: (() => void) | null = null
  private movie: MoviePlayer | null = null

  /** Shows the new tier. */
  protected abstract reveal(): void

  protected promote(movie: string, { before = 1000, lasts, marked }: Promotion = {}): void {
    this.unlock = lockTouch()
    void this.delayFun(() => {
      this.movie = addMovieTo(movie, this.mv)
      if (marked) this.movie.once(MovieEvent.FRAME_LABEL, marked)
      if (!lasts) this.movie.once(MovieEvent.COMPLETE, this.finish, this)
      this.movie.play('1', 1)
      void this.delayFun(() => this.finish(), lasts ?? longest)
    }, before)
  }

  override onExit(): void {
    this.release()
  }

  private finish(): void {
    if (!this.unlock) return
    this.reveal()
    this.release()
  }

  private release(): void {
    const { unlock, movie } = this
    if (!unlock) return
    this.unlock = this.movie = null
    unlock()
    movie?.dispose()
    singleton(UserInfoService).lockChange(false)
  }
}
