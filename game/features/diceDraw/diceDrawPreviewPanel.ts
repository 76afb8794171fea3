/*
 * Lists the special cell's prizes in two groups, those marked as big and the rest, read once from
 * the round's data when the panel is ready.
 */
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { PaperPropItem } from '../../ui/items/propItem'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { DiceDrawData } from './diceDrawData'

/** All that the middle of the board holds. */
export class DiceDrawPreviewPanel extends UIComponent {
  declare list: List
  declare list_best: List

  static show(): DiceDrawPreviewPanel {
    return UIOpen.openBox(new DiceDrawPreviewPanel())
  }

  constructor() {
    super()
    this.skinName = 'PanelDrawPreviewSkin'
  }

  override onReady(): void {
    const { specialProp, bigAwds, superiorAwds } = DiceDrawData.Inst
    // specialProp falls back to the first prize of any kind, so view_2 appears only when the cell
    // has no prizes at all, for instance after the round has left the list.
    this.currentState = specialProp ? 'view_1' : 'view_2'
    for (const [list, awards] of [
      [this.list_best, bigAwds],
      [this.list, superiorAwds],
    ] as const) {
      list.itemRenderer = PaperPropItem
      setListData(
        list,
        awards.map(({ propId, num }) => ({ propId, num })),
      )
    }
  }
}
