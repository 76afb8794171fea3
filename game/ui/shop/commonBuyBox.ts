/*
 * Sells a chosen number of one item at the cost in its table row, paid with `PropId.gc`. `onReady`
 * sets `itemId` before it calls `begin`, because `begin` ends in `showPrice`, which reads the cost
 * through that id. A successful purchase shows the rewards and closes the box; a failed reply
 * leaves it open.
 */
import { UI } from '../../../framework/ui/ui'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { PropId } from '../../shared/propIds'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { CountBox } from './countBox'

const MOST = 999

/** Sells things that have a price of their own, outside of shops. */
export class CommonBuyBox extends CountBox {
  protected override readonly least = 0

  static show(itemId: number, limit = MOST): CommonBuyBox {
    return UI.openBox(new CommonBuyBox(), itemId, limit)
  }

  private itemId = 0

  private get cost(): number {
    return getItemRow(this.itemId)?.cost ?? 0
  }

  override onReady(itemId: number, limit: number): void {
    this.itemId = itemId
    this.currentState = 'state_other'
    // With 250 owned and a cost of 60 this gives 4. A missing row or a cost of 0 gives 0 instead
    // of a division by zero.
    const payable = this.cost && Math.floor(PropModel.getNum(PropId.gc) / this.cost)
    this.begin(getItemRow(itemId), PropId.gc, 1, Math.min(payable, limit))
  }

  protected override showPrice(): void {
    this.lbl_need.text = String(this.count * this.cost)
  }

  protected override async buy(): Promise<void> {
    // A count of 0 sends no request and just closes the box.
    if (this.count > 0) {
      const reply = await paidRequest('b.e', {
        cId: this.itemId,
        num: this.count,
      })
      if (!isReply(reply)) return
      CommonRewardPanel.show(reply.awards)
    }
    UI.remove(this)
  }
}
