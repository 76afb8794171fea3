import type { Group } from '../../../../engine/ui/group'
import { MovieEvent } from '../../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import { playSound } from '../../../core/audio/sounds'
import { getItemRow } from '../../../core/items/itemTables'
import type { RewardEntry } from '../../../core/types/records'
import { getBaseQuality } from '../../../core/view/format'
import { ArmBookPropType } from '../../../models/arm/armBookItems'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { addMovieTo } from '../../../ui/widgets/movies'

/** The best movies that there are: greater qualities have the same. */
const BEST = 6
export const findMovies = [1, 2, 3, 4, BEST].flatMap((quality) =>
  ['full', 'part'].map((kind) => `treasure_${kind}_${quality}_ske_json`),
)

const apart = 100
/** Longer than any of it takes: a movie that cannot be had must not hold the player up. */
const limit = 4000

interface Options {
  scale: number
  /** The first find can be seen. */
  shown: () => void
  done: () => void
}

/** Lets finds fall onto a layer, one after the other, each with a movie of its quality. Disposing of it ends them at once. */
export function showFinds(layer: Group, awards: readonly RewardEntry[], options: Options): Disposable {
  const timers: Disposable[] = []
  let movies: MoviePlayer[] = []
  const finds = awards.flatMap(({ propId }) => {
    const quality = getBaseQuality(getItemRow(propId)?.quality ?? 0)
    if (!quality) console.error(`${propId}没有品质`)
    return quality ? { quality, isChip: ArmBookModel.getPropType(propId) === ArmBookPropType.CHIP } : []
  })

  const end = () => {
    for (const timer of timers.splice(0)) timer.dispose()
    for (const movie of movies.splice(0)) movie.dispose()
  }
  const finish = () => {
    end()
    options.done()
  }
  /** All but the last are seen twice. */
  const passes = finds.map(() => 0)
  const passed = (at: number) => {
    passes[at]!++
    const isLast = at === finds.length - 1
    const isOver = finds.length === 1 || passes.filter((n) => n > 1).length >= finds.length - 1
    if (isOver) finish()
    else if (!isLast) movies[at]?.play('2', 1)
  }

  movies = finds.map(({ quality, isChip }, at) => {
    const movie = addMovieTo(
      `treasure_${isChip ? 'part' : 'full'}_${Math.min(quality, BEST)}_ske_json`,
      layer,
    )
    movie.x = Math.random() * layer.width
    movie.y = Math.random() * layer.height
    movie.scaleX = movie.scaleY = options.scale
    movie.frameRate = 30
    movie.atLast = true
    movie.visible = false
    movie.once(MovieEvent.FRAME_LABEL, () => {
      playSound('treasure_show_mp3')
      options.shown()
    })
    movie.addEventListener(MovieEvent.COMPLETE, () => passed(at))
    const start = () => {
      movie.visible = true
      playSound(`treasure_level_${quality < 4 ? 1 : quality === 4 ? 2 : 3}_mp3`)
      movie.play('1', 1)
    }
    setTimeout(start, null, apart * at, timers)
    return movie
  })
  setTimeout(finish, null, finds.length ? apart * finds.length + limit : 0, timers)
  return { dispose: end }
}
