/*
 * Shows how much is still hidden in the tomb, and beside it the awards of its boxes and bosses.
 * HiddenCounts looks after the numbers, and the rows come from TombData already parted by the type
 * of find.
 */
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { callLaterTwice } from '../../../core/view/delays'
import { TombFind } from '../../../shared/tomb'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { setListData } from '../../../ui/widgets/listData'
import { HiddenCounts } from '../data/hiddenCounts'
import { TombData } from '../data/tombData'
import { TombAwardDetailItem } from './tombAwards'

/** What is still hidden in the tomb, and what it can give. */
export class TombMessageDetailPanel extends UIComponent {
  declare lbl_num_1: Label
  declare lbl_num_2: Label
  declare lbl_num_3: Label
  declare list_message_1: List
  declare list_message_2: List

  constructor() {
    super()
    this.skinName = 'PanelTombMessageDetailSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const counts = new HiddenCounts(this)
    // Handed over for disposal, so that the counts end together with the panel.
    this.disposeArr.push(counts)
    counts.show()
    const rows = TombData.i.getAwardDetail()
    for (const list of [this.list_message_1, this.list_message_2]) list.itemRenderer = TombAwardDetailItem
    // One after the other, so that the box opens at once.
    const fillBosses = () => setListData(this.list_message_2, rows[TombFind.boss])
    // The bosses are scheduled only once the boxes are filled, which spreads the building of both
    // lists over separate moments. Both delays are disposable, so closing early cancels what is
    // pending.
    const fillBoxes = () => {
      setListData(this.list_message_1, rows[TombFind.box])
      this.disposeArr.push(callLaterTwice(fillBosses))
    }
    this.disposeArr.push(callLaterTwice(fillBoxes))
  }
}
