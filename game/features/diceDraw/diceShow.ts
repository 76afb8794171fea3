import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { playSound } from '../../core/audio/sounds'
import { type DiceAward, SPECIAL_CELL } from '../../shared/dice'
import type { DrawSize } from '../../shared/draws'
import { addMovieTo } from '../../ui/widgets/movies'
import type { BoardLights } from './boardLights'

/** Where the dice have stopped, and what was won there. */
export interface Landing {
  id: number
  awd: DiceAward
}

/** While the buttons make room. */
const BEGINNING = 250
/** So long the player sees where they lie. */
const HOLD = 2000
/** Movies that do not come, or never end, are waited for so long. */
const LIMIT = 4000

/** By the size of a draw: where the cup is lifted. */
const lifts = { 1: { x: 4, y: 1 }, 10: { x: 5, y: -1 } } as const
const face = { x: -5.5, y: -241, anchorOffsetX: 44.5, anchorOffsetY: 59, alpha: 0 }

/** Shows a draw throw by throw. Each wait ends with its movie, in time, or by a skip. */
export class DiceShow implements Disposable {
  private isSkipping = false
  private isOver = false
  private timers: Disposable[] = []
  /** Ends what is waited for just now. */
  private goOn: (() => void) | null = null
  private isSkippable = false

  constructor(
    private readonly size: DrawSize,
    private readonly ground: Group,
    private readonly lights: BoardLights,
    /** Turns the reel until the player has seen what he won. */
    private readonly reveal: (prize: DiceAward) => Promise<void>,
  ) {}

  /** Answers false when it was ended before its time. */
  async run(landings: readonly Landing[]): Promise<boolean> {
    await this.wait(BEGINNING)
    for (const { id, awd } of landings) {
      if (!this.isSkipping) await this.throw(id)
      if (this.isOver) return false
      this.lights.stopAt(id)
      await this.wait(this.isSkipping ? 0 : HOLD)
      this.clear()
      this.lights.dispose()
      if (!this.isOver && id === SPECIAL_CELL) await this.reveal(awd)
    }
    return !this.isOver
  }

  /** Where the dice lie already stays to be seen until its time is over; all that comes after it lands at once. */
  skip(): void {
    this.isSkipping = true
    if (this.isSkippable) this.goOn?.()
  }

  dispose(): void {
    this.isOver = true
    this.goOn?.()
    this.clear()
  }

  private async throw(id: number): Promise<void> {
    if (this.isOver) return
    playSound('dice_action_mp3')
    this.lights.jump()
    await this.until(this.play(this.size === 1 ? 'dice_action_1' : 'dice_action_2'), MovieEvent.COMPLETE)
    this.clear()
    if (this.isSkipping || this.isOver) return
    const { x, y } = lifts[this.size]
    const lifting = Object.assign(this.play('dice_open'), { x, y })
    const result = Object.assign(new Image(), face, { source: `dice_icon_${id}_png` })
    this.ground.addChild(result)
    await this.until(lifting, MovieEvent.FRAME_LABEL)
    result.alpha = 1
    tween(result).to({ scaleX: 1.2, scaleY: 1.2 }, 500).to({ scaleX: 1, scaleY: 1 }, 500)
  }

  private play(stem: string): MoviePlayer {
    const movie = addMovieTo(`${stem}_ske_json`, this.ground)
    movie.atLast = true
    movie.play('1', 1)
    return movie
  }

  private until(movie: MoviePlayer, event: string): Promise<void> {
    const end = this.wait(LIMIT, true)
    movie.once(event, this.goOn!)
    return end
  }

  private wait(ms: number, isSkippable = false): Promise<void> {
    this.isSkippable = isSkippable
    return new Promise((resolve) => {
      this.goOn = resolve
      setTimeout(resolve, null, ms, this.timers)
    })
  }

  private clear(): void {
    this.timers = dispose(this.timers)
    for (const part of [...this.ground.children]) {
      removeTweens(part)
      if ('dispose' in part) (part as MoviePlayer).dispose()
      else this.ground.removeChild(part)
    }
  }
}
