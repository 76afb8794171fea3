import type { List } from '../../../framework/ui/widgets/lists'
import { PropStarItem } from '../items/propStarItem'
import { setListData } from './listData'

const row = 5
const lit = { isLit: true }

/** One star for each that something has. More than a row of them are smaller. */
export function showStars(list: List, stars: number, scale = 1, small = 0.55): void {
  list.itemRenderer = PropStarItem
  list.scaleX = list.scaleY = stars > row ? small : scale
  setListData(list, Array<typeof lit>(stars).fill(lit), { maxNum: row })
}
