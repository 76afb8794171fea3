import { mark, markOf } from './marks'
import type { ItemView } from './propItemData'

/** Light that runs round a cell's frame while it holds something precious. */
export function showGleam(cell: ItemView, isTreasure = false): void {
  const movie = mark(cell, 'mv_quality', true)
  if (!movie) return
  const size = isTreasure ? 1.5 : 1
  movie.scaleX = (cell.quality?.scaleX ?? 1) * size
  movie.scaleY = (cell.quality?.scaleY ?? 1) * size
  movie.changeMv(isTreasure ? 'icon_treasure_1_ske_json' : 'icon_2_ske_json', '1')
  movie.resume()
}

export function hideGleam(cell: ItemView): void {
  markOf(cell, 'mv_quality')?.pause()
  mark(cell, 'mv_quality', false)
}
