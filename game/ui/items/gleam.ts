import { ArmBookPropType } from '../../models/arm/armBookItems'
import { ArmBookModel } from '../../models/arm/armBookModel'
import { mark, markOf } from './marks'
import { type ItemView, type PropItemData, PropItemSource } from './propItemData'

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

/** Treasures have a light of their own where the player looks for them, and none where rewards are only listed. */
export function gleamInList(cell: ItemView, record?: PropItemData | null): void {
  const { source, propId, cId } = record ?? {}
  if (source === PropItemSource.ARM_TREASURE_REWARD_VIEW) {
    hideGleam(cell)
    return
  }
  const isTreasure = ArmBookModel.getPropType(propId || cId || 0) === ArmBookPropType.FULL
  showGleam(cell, isTreasure && source === PropItemSource.ARM_TREASURE_VIEW)
}

export function hideGleam(cell: ItemView): void {
  markOf(cell, 'mv_quality')?.pause()
  mark(cell, 'mv_quality', false)
}
