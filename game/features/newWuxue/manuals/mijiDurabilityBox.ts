/*
 * Offers the items that restore a manual's durability and spends the chosen one. The base box gets
 * the choices from refills() and the result of a spent item from refill(); manuals in the list
 * hear of it by an event.
 */
import { put } from '../../../../framework/runtime/events'
import { getIdsByEffectType, getItemRow } from '../../../core/items/itemTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { getQualityColor } from '../../../core/view/format'
import { MijiModel, manualRow } from '../../../models/newWuxue/mijiModel'
import { ItemEffectType } from '../../../shared/itemKinds'
import { mendingOf, type Refill, RefillBox, type Refilled } from '../../../ui/items/refillBox'
import { UIOpen } from '../../../ui/views/uiOpen'

/** Mends a manual that fights have worn down. */
export class MijiDurabilityBox extends RefillBox {
  private readonly items = getIdsByEffectType(ItemEffectType.naijiu)

  static show(id: number): MijiDurabilityBox {
    return UIOpen.openBox(new MijiDurabilityBox(id))
  }

  constructor(private readonly id: number) {
    super('cardEsoterica.getList')
  }

  protected override refills(): Refill[] {
    const manual = manualRow(this.id)
    if (!manual) return []
    // Items of another grade drop out. With a count of 100, the manual's own item gives 100, and
    // another of its grade the amount from mendingOf, say 30.
    return this.items.flatMap((propId) => {
      const { kind, amount } = mendingOf(propId)
      if (kind !== manual.grade) return []
      return [{ propId, amount: propId === manual.propId ? manual.count : amount }]
    })
  }

  protected override async refill(propId: number): Promise<Refilled | undefined> {
    const { id } = this
    const isOwn = propId === manualRow(id)?.propId
    // The manual's own item goes without a propId; a failed request returns undefined and sends no
    // event.
    if (!isReply(await paidRequest('cde.c', isOwn ? { cId: id } : { cId: id, propId }))) return undefined
    put('miji_durability_change', id)
    const manual = MijiModel.get(id)
    return {
      name: getItemRow(propId)?.name ?? '',
      color: getQualityColor(manual?.quality ?? 0),
      durability: manual?.durability ?? 0,
    }
  }
}
