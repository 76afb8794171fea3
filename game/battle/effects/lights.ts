import { tween } from '../../../engine/time/tween'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { display } from '../../../framework/runtime/display'
import { design } from '../../core/util/design'
import { isVisibleOnStage } from '../../core/view/layout'
import type { FightPanel } from '../panel/fightPanel'

/** What shines while the player's great skills run. Whoever lets it shine ends it. */

/** At the feet of the player's head, behind it. */
export function addGround(panel: FightPanel, name: string): MoviePlayer | null {
  const { grp_bottom: group, my, storyNode } = panel
  if (!group || !my) return null
  const movie = Movie.create(name)
  const index = panel.getChildIndex(group)
  const place = { x: group.x + my.x, y: group.y + my.y + 150 }
  const stagePlace = panel.toGlobal(place.x, place.y)
  const layer = storyNode ?? panel
  Object.assign(movie, storyNode ? storyNode.toLocal(stagePlace.x, stagePlace.y) : place)
  movie.touchEnabled = movie.touchChildren = false
  layer.addChildAt(movie, Math.max(0, Math.min(index, layer.numChildren)))
  return movie
}

/** Plays one action, then another one without end. */
export function playThen(movie: MoviePlayer, first: string, then: string, begun?: () => void): void {
  movie.atLast = true
  const goOn = () => {
    movie.play(then, 0)
    begun?.()
  }
  movie.once(MovieEvent.COMPLETE, goOn)
  movie.play(first, 1)
}

/** Over the whole stage; it goes with the scene when that is covered. */
export function addBackdrop(panel: FightPanel, name: string, action = '1', alpha = 1): MoviePlayer {
  const { stage, stageW, stageH } = display
  const movie = Movie.create(name)
  const ratio = stageH / design.height
  Object.assign(movie, { x: stageW / 2, y: stageH / 2, alpha: 0, visible: !!isVisibleOnStage(panel) })
  if (ratio > 1) movie.scaleY = ratio
  else movie.scaleX = 1 / ratio
  movie.touchEnabled = movie.touchChildren = false
  stage.addChild(movie)
  movie.play(action, 0)
  tween(movie).to({ alpha }, 1000)
  return movie
}
