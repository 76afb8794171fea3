import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { Disposable } from '../../../framework/runtime/disposable'
import { releaseRes, retainRes } from '../memory/resourceRelease'

interface PlayMovieOptions {
  /** The resource's name. */
  movie: string
  parent: DisplayContainer
  /** Place among the parent's children; 0 is on top, as none is. */
  depth?: number
  playName?: string
  /** 0 without end. */
  playTimes?: number
  x?: number
  y?: number
  /** Degrees; its callers spell it so. */
  rotaiton?: number
  scale?: number
  frameRate?: number
  /** Stay on the last frame. */
  atLast?: boolean
  /** After the first pass. */
  completeFunc?: (() => unknown) | null
  pool?: boolean
  /** Frees the resource with its last player; not for pooled ones. */
  autoDestroy?: boolean
  /** Ends the handle with the last pass. */
  onceAutoDispose?: boolean
  /** The view whose exit ends the movie. */
  context?: { disposeArr?: Disposable[] | null } | null
}

/** Plays an effect. The handle ends it, and may be called when it has long been over. */
export function playMovie(options: PlayMovieOptions): Disposable {
  const { movie, parent, depth, pool = true, completeFunc } = options
  const player = Movie.create(movie, pool)
  const { useNumber } = player
  const holdsRes = !!options.autoDestroy && !pool
  let isEnded = false
  const handle = {
    dispose(): void {
      if (isEnded) return
      isEnded = true
      // One that has left by itself may play for somebody else by now.
      if (player.useNumber === useNumber) player.dispose()
      if (holdsRes) releaseRes(movie)
    },
  }
  if (options.frameRate !== undefined) player.frameRate = options.frameRate
  if (options.x) player.x = options.x
  if (options.y) player.y = options.y
  if (options.rotaiton) player.rotation = options.rotaiton
  if (options.scale) player.scaleX = player.scaleY = options.scale
  if (options.atLast) player.atLast = true
  if (completeFunc) {
    player.loopEvt = true
    player.once(MovieEvent.LOOP_COMPLETE, () => isEnded || completeFunc())
  }
  if (options.onceAutoDispose) player.once(MovieEvent.COMPLETE, handle.dispose)
  if (holdsRes) retainRes(movie)
  if (depth) parent.addChildAt(player, depth)
  else parent.addChild(player)
  player.play(options.playName || '1', options.playTimes ?? 1)
  options.context?.disposeArr?.push(handle)
  return handle
}
