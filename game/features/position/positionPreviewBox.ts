/*
 * Lists positions in a scrolling row that opens at its far end. `fill` picks the table's rows by
 * `isShown` and sorts them, and the item class draws each one. Both `isShown` and the item class
 * can be replaced by a subclass, and `fill` may be called again when what they depend on has
 * changed.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import type { UIElement } from '../../../engine/ui/uiElement'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { getPositionRow } from '../../core/player/sectPosition'
import { callLaterTwice } from '../../core/view/delays'
import { tableRows } from '../../models/tableRows'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { bindScrollerArrows, leafByArrows } from '../../ui/widgets/scrollerHelpers'
import { PositionPreviewItem } from './positionPreviewItem'

/** The positions of the player's sect in a row, down to the next look to earn. */
export class PositionPreviewBox extends UIComponent {
  declare contentNode: Group
  declare scroller: Scroller
  declare list_1: List
  declare btn_left: UIElement
  declare btn_right: UIElement

  static show(): PositionPreviewBox {
    return UIOpen.openBox(new PositionPreviewBox())
  }

  constructor(private readonly Row: new () => PositionPreviewItem = PositionPreviewItem) {
    super()
    this.skinName = 'PanelPositionPreviewSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    // Set before `fill`, so that the first rows are already drawn by the chosen class.
    this.list_1.itemRenderer = this.Row
    this.fill()
    const arrows = bindScrollerArrows(this.scroller, this.btn_left, this.btn_right)
    this.disposeArr.push(
      arrows,
      leafByArrows(this.scroller, this.btn_left, this.btn_right),
      // The newest are the first to be seen.
      callLaterTwice(() => {
        // The width of the content is known only after layout, hence the delay. Content narrower
        // than the scroller would give a negative offset: 500 in 600 becomes 0, not -100.
        const { list_1: list, scroller } = this
        list.scrollH = Math.max(0, list.contentWidth - scroller.width)
        arrows.updateBtn()
      }),
    )
  }

  /**
   * With a current quality of 3, qualities up to 4 pass and 5 does not.
   */
  protected isShown({ quality }: PositionRow): boolean {
    return quality <= getPositionRow().quality + 1
  }

  protected fill(): void {
    const rows = tableRows
      .ids('group_position')
      .map((id) => tableRows.row('group_position', id)!)
      .filter((row) => row.normal === 1 && this.isShown(row))
    // Rising quality puts the highest at the right end, where `onReady` scrolls to.
    rows.sort((a, b) => a.quality - b.quality)
    setListData(this.list_1, rows, { smartScrollVisible: true })
  }
}
