import type { Group } from '../../../engine/ui/group'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'

/** The wheel that turns wherever the player has to wait. Its owner disposes it. */
export function turnLoadingWheel(group: Group): MoviePlayer {
  const wheel = Movie.create('Loading_ske_json')
  wheel.x = 50
  group.addChild(wheel)
  wheel.play('1')
  return wheel
}
