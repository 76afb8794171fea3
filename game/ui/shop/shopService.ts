import { cache } from '../../../framework/data/cache'
import type { Disposable } from '../../../framework/runtime/disposable'
import { singleton } from '../../../framework/runtime/singleton'
import { getItemRow } from '../../core/items/itemTables'
import { paidRequest } from '../../core/net/payments'
import type { AnswerTo } from '../../core/net/replies'
import { cachedRequest, isReply } from '../../core/net/requests'
import { isOver } from '../../core/time/gameDay'
import type { ShopRow, ShopType } from '../../shared/shops'
import { ShopItem } from './shopItem'

/**
 * A shop as the server tells it: its goods, when others come, and how often it was restocked today, also for diamonds alone.
 */
export type ShopBlock = Pick<AnswerTo<'shop.md'>, 'i' | 'l'>

const keyOf = (type: ShopType) => `${type}Shop.getList`

/** The goods of all shops. They lie in the cache, where purchases change them; what is made here goes with them. */
export class ShopService {
  static get i(): ShopService {
    return singleton(ShopService)
  }

  private readonly items = new WeakMap<ShopRow[], ShopItem[]>()

  /** The same list until the shop has other goods. */
  async getShopData(type: ShopType, force = false): Promise<ShopItem[]> {
    if (force) this.removeCacheData(type)
    const isOld = ({ i }: ShopBlock) => i.ext && isOver(i.ext)
    return this.itemsOf(type, await cachedRequest('shop.md', keyOf(type), isOld, { type }))
  }

  /** Has the shop restocked, for what that costs. */
  async refreshData(type: ShopType): Promise<ShopItem[]> {
    const block = await paidRequest('shop.mf', { type })
    if (!isReply(block)) throw { err: 400 }
    cache.set(keyOf(type), block)
    return this.itemsOf(type, block)
  }

  getCacheData(type: ShopType): ShopBlock | undefined {
    return cache.get(keyOf(type))
  }

  /** Hears whenever the shop has other goods, or other limits for them. */
  onShopChange(type: ShopType, callback: () => unknown, context: unknown, disposeArr: Disposable[]): void {
    cache.onChange(keyOf(type), callback, context, disposeArr)
    cache.onCache(keyOf(type), callback, context, disposeArr)
  }

  removeCacheData(type: ShopType): void {
    cache.reset(keyOf(type))
  }

  private itemsOf(type: ShopType, { l }: ShopBlock): ShopItem[] {
    if (!Array.isArray(l)) {
      this.removeCacheData(type)
      throw { err: 400 }
    }
    const known = this.items.get(l)
    const rows = l.filter(
      ({ itemId }) => getItemRow(itemId) || console.error('兼容一个不存在的道具:', itemId),
    )
    if (known?.length === rows.length && known.every(({ p }, at) => p.id === rows[at]!.id)) return known
    const items = rows.map((row) => new ShopItem(type, () => this.current(type, row)))
    this.items.set(l, items)
    return items
  }

  /** After a lost connection the server may have told the whole list anew. */
  private current(type: ShopType, row: ShopRow): ShopRow {
    return this.getCacheData(type)?.l.find(({ id }) => id === row.id) ?? row
  }
}
