import { fashion, isMadeFor } from '../../game/shared/growth/rows/fashion'
import { item } from '../../game/shared/growth/rows/item'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { cardStep } from '../../game/shared/growth/steps'
import { ItemEffectType } from '../../game/shared/itemKinds'
import {
  contractPrice,
  contracts,
  type ShopRow,
  shopCurrencies,
  shops,
  type Ware,
} from '../../game/shared/shops'
import type { AwardRow } from '../../game/shared/tables'
import { Refusal, Status } from '../refusal'
import { count, counts } from '../world/counters'
import { type Player, playerHas } from '../world/player'

/** What a player has bought in one shop, by the ids of its goods. */
interface Shelf {
  /** Restocked so often today, and so often for diamonds. */
  ref: number
  refYb: number
  /** Since the shop was last filled. */
  bought: Record<string, number>
  ever: Record<string, number>
}

declare module '../world/player' {
  interface Player {
    shops: Record<string, Shelf>
  }
}

counts('buy')

const filled = (ever: Shelf['ever'] = {}): Shelf => ({ ref: 0, refYb: 0, bought: {}, ever })

playerHas(() => ({ shops: Object.fromEntries(Object.keys(shops).map((type) => [type, filled()])) }), {
  day: (player) => ({
    shops: Object.fromEntries(Object.keys(shops).map((type) => [type, filled(player.shops[type]?.ever)])),
  }),
})

function shelfOf(player: Player, type: string): Shelf {
  if (!Object.hasOwn(shops, type)) throw new Refusal(Status.failed, '商店尚未开张')
  player.shops[type] ??= filled()
  return player.shops[type]
}

/** A shop as its client keeps it. */
export function shopBlock(player: Player, type: string) {
  const { ref, refYb } = shelfOf(player, type)
  return { i: { ext: player.i.nextDayTime, ref, refYb }, l: goodsOf(player, type) }
}

export function goodsOf(player: Player, type: string): ShopRow[] {
  const shelf = shelfOf(player, type)
  return shops[type]!.flatMap((ware) => {
    const itemId = itemOf(player, ware)
    const costume = fashion[itemId]
    if (!item[itemId] || (costume && !isMadeFor(costume, player.i.sex))) return []
    const { dl, tl, ...row } = ware
    const dayBuyNum = shelf.bought[ware.id] ?? 0
    return {
      ...row,
      itemId,
      dayBuyNum,
      dl: left(dl, dayBuyNum),
      tl: left(tl, shelf.ever[ware.id] ?? 0),
    }
  })
}

const left = (limit: number | undefined, bought: number): number =>
  limit === undefined || limit < 0 ? -1 : Math.max(0, limit - bought)

function itemOf({ i }: Player, ware: Ware): number {
  if ('itemId' in ware) return ware.itemId
  const card = i.cards[ware.art]!
  return cardStep(card, ware.art, i.group || card.group || 0, writtenRows)?.costs[0]?.propId ?? 0
}

export const currencyOf = (type: string, row: ShopRow): number => row.costPropId ?? shopCurrencies[type]!

/** What so many purchases cost. Whoever may not have them hears why. */
export function priceFor(type: string, row: ShopRow, count: number, guildLv: number): number {
  const { dl = -1, tl = -1, itemId } = row
  const isSoldOut = item[itemId]!.effectType === ItemEffectType.giftPack
  if (isSoldOut || (dl >= 0 && count > dl) || (tl >= 0 && count > tl))
    throw new Refusal(Status.failed, '超过可购买数量')
  if (type !== 'brotherContract') return count * row.cost
  const contract = contracts[row.id]!
  if (guildLv < contract.guildLv) throw new Refusal(Status.failed, '帮会等级不足')
  return contractPrice(contract, row.dayBuyNum ?? 0, count)
}

/** Takes so many from the shelf, and gives what the player gets. */
export function takeGoods(player: Player, type: string, row: ShopRow, times: number): AwardRow {
  const { bought, ever } = shelfOf(player, type)
  for (const numbers of [bought, ever]) numbers[row.id] = (numbers[row.id] ?? 0) + times
  count(player, 'buy')
  return { propId: row.itemId, num: times * (row.num || 1) }
}

/** Everything is there again. Later times of a day cost diamonds, and say so by `refYb`. */
export function restock(player: Player, type: string, isPaid: boolean): void {
  const shelf = shelfOf(player, type)
  shelf.bought = {}
  if (isPaid) shelf.refYb++
  else shelf.ref++
}
