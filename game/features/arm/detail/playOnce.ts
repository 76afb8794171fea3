import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import { MovieEvent } from '../../../../framework/movie/movieEvent'
import { functions } from '../../../../framework/runtime/functions'
import { setTimeout } from '../../../../framework/runtime/timers'
import type { UIComponent } from '../../../../framework/ui/uiComponent'
import { addMovieTo } from '../../../ui/widgets/movies'

/** By then a movie has ended, or never will. */
const longest = 4000

interface Options {
  movie: string
  parent: DisplayContainer
  frameRate: number
  /** At the movie's mark. */
  marked?: () => void
}

/** Settles with the movie's end, and at the latest when its view goes: what waits for it must go on. */
export function playOnce(view: UIComponent, { movie, parent, frameRate, marked }: Options): Promise<void> {
  if (!view.isEnter) return Promise.resolve()
  return new Promise((resolve) => {
    const player = addMovieTo(movie, parent)
    const end = functions.once(() => {
      player.dispose()
      resolve()
    })
    player.frameRate = frameRate
    if (marked) player.once(MovieEvent.FRAME_LABEL, marked)
    player.once(MovieEvent.COMPLETE, end)
    setTimeout(end, null, longest, view.disposeArr)
    view.disposeArr.push({ dispose: end })
    player.play('1', 1)
  })
}
