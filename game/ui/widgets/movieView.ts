import { resources } from '../../../engine/resource/resourceManager'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { Component } from '../../../framework/ui/component'
import { registerGlobal } from '../../core/util/registerGlobal'
import { freezeMovie, unfreezeMovie } from './movies'

type Callback = (() => unknown) | null | undefined

/** A movie as a part of a view. Layouts give it what it plays; every change of that starts it anew. */
export class MovieView extends Component {
  /** Fast lists let it lie among their pictures. */
  static readonly isMovieView = true

  /** Called once, at the end of what plays by then. */
  completeFunc: Callback = null
  /** Let it be, whoever disposes of it. */
  lockDispose = false
  /** 1: over when it leaves the stage. One without end goes on when it returns, any other has to be given its file again. */
  autoRemove: number | string = 1
  private player: MoviePlayer | null = null
  /** What it is given before it is on the stage starts there, once. */
  private isWaiting = false
  private isPaused = false
  /** What plays again when it returns to the stage. */
  private returning = ''
  private _file = ''
  private _play = '1'
  private _pool = false
  private _playTime: number | undefined
  private _atLast = false
  private _frameRate = 0

  get file(): string {
    return this._file
  }
  set file(value: string) {
    this.returning = ''
    if (value === this._file) return
    this._file = value
    this.restart()
  }

  /** The name of the action. */
  get play(): string {
    return this._play
  }
  set play(value: string) {
    this._play = value
    this.restart()
  }

  /** How often; without end when it is not given. */
  get playTime(): number | undefined {
    return this._playTime
  }
  set playTime(value: number | undefined) {
    this._playTime = value
    this.restart()
  }

  /** Takes its player from the pool. */
  get pool(): boolean {
    return this._pool
  }
  set pool(value: boolean) {
    this._pool = value
    this.restart()
  }

  /** Stay on the last frame. */
  get atLast(): boolean {
    return this._atLast
  }
  set atLast(value: boolean) {
    this._atLast = value
    this.restart()
  }

  /** Pictures per second; 0 as the movie was made. */
  get frameRate(): number {
    return this._frameRate
  }
  set frameRate(value: number) {
    this._frameRate = value
    if (value && this.playing) this.playing.frameRate = value
  }

  /** Without `force` the same movie just goes on. */
  changeMv(file: string, play: string, playTime?: number, completeFunc?: Callback, force = false): void {
    if (!force && file === this._file && play === this._play) return
    this.returning = ''
    this._file = file
    this._play = play
    this._playTime = playTime
    this.completeFunc = completeFunc
    this.restart()
  }

  pause(): void {
    this.isPaused = true
    this.returning = ''
    if (this.playing) freezeMovie(this.playing)
  }

  resume(): void {
    this.isPaused = false
    if (this.playing) unfreezeMovie(this.playing)
  }

  override dispose(): void {
    if (this.lockDispose) return
    this.endPlayer()
    this._file = this.returning = ''
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    if (this.returning) this.file = this.returning
    else if (this.isWaiting) this.restart()
  }

  protected override onRemoveFromStage(): void {
    if (Number(this.autoRemove) === 1) {
      const goesOn = this.playing && !this.isPaused && !this._playTime
      const { _file: file } = this
      this.dispose()
      if (goesOn && !this._file) this.returning = file
    }
    super.onRemoveFromStage()
  }

  /** Players leave by themselves after their last pass, and pooled ones may then play for others. */
  private get playing(): MoviePlayer | null {
    return this.player?.parent === this ? this.player : null
  }

  private endPlayer(): void {
    this.playing?.dispose()
    this.player = null
  }

  private restart(): void {
    const { _file: file, _play: action } = this
    if (!file || !action) return
    this.endPlayer()
    this.isPaused = false
    this.isWaiting = !this.stage
    // Whoever waits for the end of a movie that is not there gets it from a stand-in.
    if (this.isWaiting || !(resources.knows(file) || this.completeFunc)) return
    const player = Movie.create(file, this._pool)
    this.player = this.addChild(player)
    if (this._frameRate) player.frameRate = this._frameRate
    player.atLast = !!this._atLast
    player.once(MovieEvent.COMPLETE, this.completed, this)
    player.play(action, this._playTime)
  }

  private completed(): void {
    const { completeFunc } = this
    this.completeFunc = null
    completeFunc?.()
  }
}

registerGlobal('MovieView', MovieView)
