import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { AwardRow } from '../../../shared/tables'
import type { PropItemComp } from '../../items/propItemComp'
import { addTapTip } from '../../items/tapTips'
import { type Chest, ChestItem } from '../../rewards/chestItem'
import { setGrey } from '../../widgets/greyed'

export interface DayChest extends Chest {
  /** It stands there by itself, without a box. */
  item?: AwardRow
}

/** The tabs of the days stand right below. */
const ABOVE = { side: 'up', offset: { x: 0, y: 30 } } as const

/** What so many points of the seven days bring. */
export class SevenDayPointBoxItem extends ChestItem {
  declare com_item: PropItemComp
  /** Nothing shines or opens where there is no box. */
  declare img_ready: DisplayObject
  protected override readonly tipPlace = ABOVE

  override onDataUpdate(chest: DayChest | null): void {
    super.onDataUpdate(chest)
    if (!chest?.item) return
    this.currentState = 'item'
    addTapTip(this, null)
    const { com_item: cell } = this
    this.img_ready.visible = chest.state === 'have'
    cell.clickDetail = chest.state !== 'have'
    cell.setProp({ propId: chest.item.propId, opts: { nameVisible: false, numVisible: false } })
    setGrey(cell, chest.state !== 'open')
  }
}

/** The same of the week for everybody. */
export class SevenDayAgainPointBoxItem extends SevenDayPointBoxItem {}

/** The great one, at the end. */
export class SpecialChestItem extends ChestItem {
  protected override readonly tipPlace = ABOVE
  protected override readonly movies = [
    'sevenDay_specialBox_1_ske_json',
    'sevenDay_specialBox_2_ske_json',
  ] as const
}
