import { getConfig } from '../../../framework/data/tables'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { FateService } from '../../models/fateService'
import { NewWuxueModel } from '../../models/newWuxue/newWuxueModel'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { PropId } from '../../shared/propIds'
import {
  type ContractRow,
  contractPrice,
  type ShopRow,
  type ShopType,
  shopCurrencies,
} from '../../shared/shops'
import type { ItemRow } from '../../shared/tables'

/** Stands for no limit. */
export const UNLIMITED = 9999

/** The number that older tables give to equipment. */
const OLD_EQUIP = 2

/** Goods of a shop. Whatever it says is read from the list and the player's purse at that moment. */
export class ShopItem {
  constructor(
    readonly shopType: ShopType,
    private readonly read: () => ShopRow,
  ) {}

  get p(): ShopRow {
    return this.read()
  }

  get itemId(): number {
    return this.p.itemId
  }

  get conf(): ItemRow | null {
    return getItemRow(this.itemId)
  }

  get quality(): number {
    return this.conf?.quality ?? 0
  }

  get name(): string {
    return this.conf?.name ?? ''
  }

  /** Nothing for a shop that has no currency. */
  get costId(): number {
    const own = this.shopType === 'normal' && this.p.costPropId
    return own || shopCurrencies[this.shopType] || 0
  }

  /** Of one purchase, before anything raises it. */
  get costNum(): number {
    return this.p.cost
  }

  get cost(): { propId: number; num: number } {
    return { propId: this.costId, num: this.costNum }
  }

  get oneNum(): number {
    return this.p.num || 1
  }

  isEquip(): boolean {
    const { type } = this.conf ?? {}
    return type === ItemType.equip || type === OLD_EQUIP
  }

  /** A card of a martial art. */
  wuxue(): boolean {
    return this.conf?.type === ItemType.card
  }

  isGift(): boolean {
    return this.conf?.effectType === ItemEffectType.giftPack
  }

  /** Among sworn brothers the guild's level counts, and prices rise. */
  get isContract(): boolean {
    return this.shopType === 'brotherContract'
  }

  get contract(): ContractRow | null {
    return this.isContract ? getConfig('brother_contract_store_json', this.p.id) : null
  }

  /** Of so many purchases at once. */
  priceOf(count: number): number {
    const { contract, p } = this
    return contract ? contractPrice(contract, p.dayBuyNum ?? 0, count) : count * p.cost
  }

  /** Purchases that the player may still make. */
  canBuyNum(): number {
    const { dl = -1, tl = -1 } = this.p
    return Math.min(this.useful(), ...[dl, tl].filter((limit) => limit !== -1))
  }

  /** Purchases that he can also pay for. */
  get count(): number {
    const { costNum } = this
    const most = this.canBuyNum()
    return costNum > 0 ? Math.min(most, Math.floor(PropModel.getNum(this.costId) / costNum)) : most
  }

  private useful(): number {
    const { itemId } = this
    if (this.isGift()) return FateService.getMaxBuyNum(itemId)
    if (!this.wuxue()) return UNLIMITED
    const most = NewWuxueModel.getMaxBuyNum(itemId)
    return most > 0 && !NewWuxueModel.canBuy(itemId) ? 0 : Math.min(UNLIMITED, most)
  }

  /** Cards are also kept from those who have no use for them yet. */
  get cardLock(): string {
    const isCard = this.costId === PropId.bc && this.wuxue()
    return isCard && !NewWuxueModel.canBuy(this.itemId) ? NewWuxueModel.buyLockTip(this.itemId) : ''
  }
}
