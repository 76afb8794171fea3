/*
 * Offers a row of equal boxes and turns a tap on one of them into a single request for the whole
 * visit's reward. The tap does not pass on which box it was, so the server never learns it.
 * `choose` closes the panel, sends the request and shows the reward in a panel of its own.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../../core/items/itemIcons'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { addItemTapListener } from '../../../core/util/disposables'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { setListData } from '../../../ui/widgets/listData'
import { VisitCapitalData } from '../visit/visitCapitalData'

/**
 * Only their count matters; the rows do not read the values.
 */
const BOXES = [1, 2, 3, 4, 5, 6]

class VisitCapitalSweepBoxItem extends Item {
  declare img_box: Image
  declare lbl_name: Label

  override onDataUpdate(): void {
    // The picture comes from the visit's data and not from the row, so all boxes look the same.
    this.img_box.source = getItemIcon(VisitCapitalData.Instance.boxIcon)
    this.lbl_name.text = tr('visitCapital@boxName')
  }
}

/** A visit for who has made enough of them: only the box is chosen, and any of them is the right one. */
export class VisitCapitalSweepPanel extends UIComponent {
  declare list_box: List

  static show(): VisitCapitalSweepPanel {
    return UI.openBox(new VisitCapitalSweepPanel())
  }

  constructor() {
    super()
    this.skinName = 'PanelVisitCapitalSweepSkin'
  }

  override onReady(): void {
    this.list_box.itemRenderer = VisitCapitalSweepBoxItem
    setListData(this.list_box, BOXES)
    this.disposeArr.push(addItemTapListener(this.list_box, () => void this.choose()))
  }

  private async choose(): Promise<void> {
    if (!this.isEnter) return
    // Closed before the request, so that no further box can be tapped while the answer is on its
    // way.
    UI.remove(this)
    const { visits } = VisitCapitalData.Instance
    const reply = await paidRequest(visits.route('e'))
    // A refused request or an empty reward shows nothing more here.
    if (isReply(reply) && reply.awds.length) CommonRewardPanel.show(reply.awds)
  }
}
