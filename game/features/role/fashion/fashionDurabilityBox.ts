/*
 * Offers one item that mends the given costume and sends the request when it is used. The base box
 * takes the offer from refills and the outcome from refill, where undefined means that nothing was
 * mended.
 */
import { getIdsByEffectType, getItemRow } from '../../../core/items/itemTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { FashionModel } from '../../../models/role/fashionModel'
import { ItemEffectType } from '../../../shared/itemKinds'
import { mendingOf, type Refill, RefillBox, type Refilled } from '../../../ui/items/refillBox'
import { UIOpen } from '../../../ui/views/uiOpen'

/** Mends clothes. */
export class FashionDurabilityBox extends RefillBox {
  static show(id: number): FashionDurabilityBox {
    return UIOpen.openBox(new FashionDurabilityBox(id))
  }

  constructor(private readonly id: number) {
    super('Fashion.getList')
  }

  protected override refills(): Refill[] {
    const costume = FashionModel.getConf(this.id)
    if (!costume) return []
    // The ids are copied before sorting, which would otherwise reorder the source array. The
    // lowest id of the costume's grade wins, and the costume's own item restores its count instead
    // of the usual amount.
    for (const propId of [...getIdsByEffectType(ItemEffectType.fashion)].sort((a, b) => a - b)) {
      const { kind, amount } = mendingOf(propId)
      if (kind === costume.grade)
        return [{ propId, amount: propId === costume.propId ? costume.count : amount }]
    }
    return []
  }

  protected override async refill(propId: number): Promise<Refilled | undefined> {
    const { id } = this
    const costume = FashionModel.get(id)
    if (!costume?.c) return undefined
    // The costume's own item is left out of the request; any other has to be named by propId.
    const isOwn = propId === costume.c.propId
    if (!isReply(await paidRequest('fs.c', isOwn ? { cId: id } : { cId: id, propId }))) return undefined
    const name = isOwn ? costume.c.name : (getItemRow(propId)?.name ?? '')
    return { name, color: costume.qualityColor, durability: costume.p?.durability ?? 0 }
  }
}
