/*
 * Puts movies into containers at the origin and in their natural size, and halts or continues a
 * player through the `updateLock` of its clip.
 */
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'

export function addMovieTo(name: string, parent: DisplayContainer, pooled = false): MoviePlayer {
  const movie = Movie.create(name, pooled)
  movie.x = movie.y = 0
  movie.scaleX = movie.scaleY = 1
  return parent.addChild(movie)
}

/** Stops a movie where it stands. */
export function freezeMovie(movie: MoviePlayer): void {
  setFrozen(movie, true)
}

export function unfreezeMovie(movie: MoviePlayer): void {
  setFrozen(movie, false)
}

function setFrozen({ _mc: clip }: MoviePlayer, frozen: boolean): void {
  // A player without a clip, or whose clip lacks the flag, is left as it is.
  if (clip && 'updateLock' in clip) clip.updateLock = frozen
}
