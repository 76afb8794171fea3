/*
 * Plays one prebuilt movie, its data and image fetched from the resources by name. Play requests
 * wait in `whenReady` until loading is over; `getMC` then builds the movie on first need, passes
 * its events on and puts it on the shared clock. The clock holds it until `dispose` or `drop`
 * takes it off.
 */
import { Event } from '../../engine/events/event'
import { FastMovie } from '../../engine/movie/fastMovie'
import { resources } from '../../engine/resource/resourceManager'
import { normalRate } from './dbMovie'
import { MoviePlayer } from './moviePlayer'
import { loadMissing } from './skeletonSources'
import { skeletons } from './skeletons'

/** The engine counts passes otherwise: −1 without end, 0 as the file says. */
const passes = (times: number) => (times === 0 ? -1 : times === -1 ? 0 : times)

/** Plays movies whose frames were worked out beforehand. */
export class DBFaseMovie extends MoviePlayer {
  declare _mc: FastMovie | null

  override init(name: string): void {
    // Has to precede `super.init`, while `_dataPath` can still hold the earlier name; the same
    // name again keeps the built movie.
    if (name !== this._dataPath) this.drop()
    super.init(name)
  }

  play(animation: string, times = 0): void {
    void this.whenReady((movie) => movie.play(animation, passes(times)))
  }

  gotoAndStop(animation: string, position: number): void {
    void this.whenReady((movie) => movie.stopAt(animation, position))
  }

  gotoAndPlay(animation: string, frame: number, times = 0): void {
    // Frames turn into seconds at 24 a second: frame 48 starts at 2.
    void this.whenReady((movie) => movie.playFrom(animation, frame / normalRate, passes(times)))
  }

  getMC(): FastMovie | null {
    if (!this._mc) {
      const data = resources.get(this._dataPath)
      const image = resources.get(this.imageName)
      if (!data || !image) return null
      const movie = new FastMovie(data, image)
      movie.addEventListener(Event.LOOP_COMPLETE, this.reportLoop, this)
      movie.addEventListener(Event.COMPLETE, this.complete, this)
      movie.addEventListener(FastMovie.FRAME_EVENT, (event) => this.reportLabel(event.data))
      this._mc = this.addChild(movie)
      // `applyRate` needs `_mc`, so a rate wanted earlier is applied only after the assignment.
      if (this.frameRate) this.applyRate(this.frameRate)
    }
    // Also for a movie built earlier, since `dispose` takes it off the clock.
    skeletons.clock.add(this._mc)
    return this._mc
  }

  override dispose(): void {
    if (this._mc) skeletons.clock.remove(this._mc)
    super.dispose()
  }

  protected override applyRate(rate: number): void {
    this._mc!.clipTimeScale = rate / normalRate
  }

  protected override drop(): void {
    if (!this._mc) return
    skeletons.clock.remove(this._mc)
    this.removeChild(this._mc)
    this._mc = null
  }

  private get imageName(): string {
    return this._dataPath.replace('_ske_dbmv', '_tex_png')
  }

  private async whenReady(step: (movie: FastMovie) => void): Promise<void> {
    const { useNumber, _dataPath: data } = this
    const file = data.replace('_dbmv', '')
    await loadMissing(file, [data, this.imageName]).catch((error) => skeletons.reportOnce(file, error))
    // A request made before the await must not reach the player's next use.
    if (useNumber !== this.useNumber) return
    const movie = this.getMC()
    if (movie) step(movie)
  }
}
