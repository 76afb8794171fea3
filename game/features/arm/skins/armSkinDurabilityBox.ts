/*
 * Offers the items that can mend one weapon skin and spends one of them per request. The skin's
 * table row gives its type, the type gives the item ids, and after a successful reply the result
 * is put together from the item's row and the skin's entry in ArmSkinModel.
 */
import { getItemRow } from '../../../core/items/itemTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { getQualityColor } from '../../../core/view/format'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { ArmSkinModel } from '../../../models/arm/armSkinModel'
import { tableRows } from '../../../models/tableRows'
import { mendingOf, type Refill, RefillBox, type Refilled } from '../../../ui/items/refillBox'
import { UIOpen } from '../../../ui/views/uiOpen'

/** Mends a skin of the weapon. */
export class ArmSkinDurabilityBox extends RefillBox {
  static show(id: number): ArmSkinDurabilityBox {
    return UIOpen.openBox(new ArmSkinDurabilityBox(id))
  }

  constructor(private readonly id: number) {
    super('ArmSkin.getList')
  }

  protected override refills(): Refill[] {
    // The row is taken for granted: an id that is not in shenbing_skin throws here.
    const { type } = tableRows.row('shenbing_skin', this.id)!
    return ArmDataManager.Instance.getNaiJiuByQuality(type).map((propId) => ({
      propId,
      amount: mendingOf(propId).amount,
    }))
  }

  protected override async refill(propId: number): Promise<Refilled | undefined> {
    // An answer that is no reply ends here, so a failed request yields undefined and no result.
    if (!isReply(await paidRequest('arm.c', { id: this.id, pId: propId, num: 1 }))) return undefined
    const { name = '', quality = 0 } = getItemRow(propId) ?? {}
    // Read after the await, so it is what the model holds by then; a skin the model lacks counts
    // as 0.
    const durability = ArmSkinModel.getSkinModelById(this.id)?.data?.du ?? 0
    return { name, color: getQualityColor(quality), durability }
  }
}
