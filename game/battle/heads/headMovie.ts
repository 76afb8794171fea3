import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { FightHeadBase } from './fightHeadBase'

/** The middle of a head, in its own pixels. */
const MIDDLE = 138

interface MovieStart {
  name: string
  x?: number
  y: number
  scale?: number
  pooled?: boolean
  /** 0 without end. */
  times?: number
  frameRate?: number
  /** After its first animation the second one goes on for ever. */
  goesOn?: boolean
  container?: DisplayContainer
  /** Among the container's children; on top without it. */
  index?: number
  /** Over, or ended with the head: once in any case. */
  done?: () => void
}

/** A movie on a head, ended by whoever comes first: its last picture, another one in its place, or the head. */
export class HeadMovie implements Disposable {
  readonly player: MoviePlayer
  /** Gives the player back that a scene's layer shows. */
  lent: Disposable | null = null
  private readonly useNumber: number
  private done: (() => void) | undefined

  constructor(head: FightHeadBase, start: MovieStart) {
    const { x = MIDDLE, y, scale = 1, times = 1, container = head, goesOn } = start
    const player = Movie.create(`${start.name}_ske_json`, start.pooled)
    this.player = player
    this.useNumber = player.useNumber
    this.done = start.done
    player.touchEnabled = player.touchChildren = false
    player.frameRate = start.frameRate ?? 30
    Object.assign(player, { x, y, scaleX: scale, scaleY: scale, atLast: !!goesOn })
    container.addChildAt(player, start.index ?? container.numChildren)
    if (times) player.once(MovieEvent.COMPLETE, () => (goesOn ? player.play('2', 0) : this.dispose()))
    player.play('1', times)
  }

  dispose(): void {
    this.lent?.dispose()
    this.lent = null
    // A pooled player that has left may play for somebody else.
    if (this.player.useNumber === this.useNumber) this.player.dispose()
    const { done } = this
    this.done = undefined
    done?.()
  }
}

/** Ends what played under the name before. */
export function playOn(head: FightHeadBase, slot: string, start: MovieStart): HeadMovie {
  const { held } = head.life
  held.end(slot)
  const movie: HeadMovie = new HeadMovie(head, {
    ...start,
    done: () => {
      if (held.get(slot) === movie) held.end(slot)
      start.done?.()
    },
  })
  held.set(slot, movie)
  return movie
}
