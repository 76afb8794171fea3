import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import { MovieEvent } from '../../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { addMovieTo } from '../../../ui/widgets/movies'

/** Light over a bar: it runs as long as the bar is full, and sweeps once when what was in it is spent. */
export class BarFullEffect implements Disposable {
  private isFull = false
  private shown: 'nothing' | 'full' | 'up' = 'nothing'
  private done: (() => unknown) | undefined
  private movie: MoviePlayer | null = null

  constructor(
    private readonly name: string,
    private readonly group: DisplayContainer,
    owner: Disposable[],
  ) {
    owner.push(this)
  }

  /** `done` comes after the sweep. Until then only another sweep changes what shows. */
  play(full: boolean, up = false, done?: () => unknown): void {
    this.isFull = full
    if (up) {
      this.done = done
      this.show('up').once(MovieEvent.COMPLETE, this.swept, this)
      this.movie!.play('2', 1)
    } else if (this.shown === 'up') return
    else if (!full) this.dispose()
    // Begun anew with each change of the bag it would only flicker.
    else if (this.shown !== 'full') this.show('full').play('1')
  }

  dispose(): void {
    this.movie?.dispose()
    this.movie = null
    this.shown = 'nothing'
    this.done = undefined
  }

  private show(what: 'full' | 'up'): MoviePlayer {
    this.movie ??= addMovieTo(this.name, this.group)
    this.movie.atLast = what === 'up'
    this.shown = what
    return this.movie
  }

  private swept(): void {
    const { done } = this
    this.shown = 'nothing'
    this.done = undefined
    done?.()
    this.play(this.isFull)
  }
}
