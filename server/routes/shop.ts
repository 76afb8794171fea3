/*
 * Answers requests to look into a shop, restock the market, buy goods, exchange diamonds for coins
 * and buy single items. A request that cannot be met throws a Refusal; otherwise the price is
 * taken before the goods are given. Shop contents go out through `view.follow`, under a key made
 * from the shop's type.
 */
import { countStep, counts, RESTOCK } from '../../game/shared/counts'
import { item } from '../../game/shared/growth/rows/item'
import { vip } from '../../game/shared/growth/rows/vip'
import { PropId } from '../../game/shared/propIds'
import { COINS_OF_DIAMOND, coinPacks } from '../../game/shared/shops'
import { guildOf } from '../features/guilds'
import { currencyOf, goodsOf, priceFor, restock, shopBlock, takeGoods } from '../features/shops'
import { Refusal, Status } from '../refusal'
import { give, take } from '../world/holdings'
import { opens } from '../world/modules'
import type { Player } from '../world/player'
import type { Call, Routes } from './route'

opens('normalShop', 'pvpShop', 'brotherContractShop', 'rewardBarShop', 'npcShop', 'furnaceShop', 'bootyShop')

const MOST_AT_ONCE = 9999

/** Only the market is restocked at will. The others tell what they offer by now, and their limits hold for the day. */
const MARKET = 'normal'

export const shopRoutes = {
  'shop.md': (call) => showShop(call),
  'shop.mf'(call) {
    const { player } = call
    const type = call.params.text('type')
    if (type === MARKET) {
      const { i, l } = shopBlock(player, type)
      // Checked before anything is paid: at least one line must have been bought from today.
      if (!l.some(({ dayBuyNum }) => dayBuyNum)) throw new Refusal(Status.failed, '货架尚满，无需刷新')
      // With `storeFree` at 3, a `ref` of 2 is still free and a `ref` of 3 is paid.
      const isPaid = i.ref >= benefits(player).storeFree
      if (isPaid) take(player, PropId.gc, countStep(counts[RESTOCK], i.refYb)!.cost)
      restock(player, type, isPaid)
    }
    // A client that already follows this shop gets the bare block; for another, `showShop` starts
    // the following.
    return call.view.isFollowed(keyOf(type)) ? shopBlock(player, type) : showShop(call)
  },
  'shop.me'({ world, player, params }) {
    const type = params.text('type')
    const row = goodsOf(player, type).find(({ id }) => id === params.int('id'))
    if (!row) throw new Refusal(Status.failed, '商品已下架')
    const count = params.within('num', 1, MOST_AT_ONCE)
    // A player without a guild is priced as at guild level 0.
    const price = priceFor(type, row, count, guildOf(world, player)?.lv ?? 0)
    take(player, currencyOf(type, row), price)
    return { awds: give(player, [takeGoods(player, type, row, count)]) }
  },
  /** All that is left and costs diamonds. */
  'shop.mh'({ player, params }) {
    const type = params.text('type')
    if (type !== MARKET) throw new Refusal(Status.failed, '此商店不可全部购买')
    const rows = goodsOf(player, type).flatMap((row) => {
      // A negative limit does not count: `dl` 5 with `tl` -1 leaves 5, while 3 with 2 leaves 2. A
      // limit of 0 leaves nothing, so the row drops out.
      const left = Math.min(...[row.dl!, row.tl!].filter((limit) => limit >= 0))
      return currencyOf(type, row) === PropId.gc && left > 0 ? [{ row, left }] : []
    })
    if (!rows.length) throw new Refusal(Status.failed, '当前道具已全部售罄')
    take(
      player,
      PropId.gc,
      rows.reduce((sum, { row, left }) => sum + priceFor(type, row, left, 0), 0),
    )
    return {
      awds: give(
        player,
        rows.map(({ row, left }) => takeGoods(player, type, row, left)),
      ),
    }
  },
  'shop.mg'({ player, params }) {
    const diamonds = params.int('gc')
    if (!coinPacks.some((pack) => pack === diamonds)) throw new Refusal(Status.badParams, '没有这种兑换')
    take(player, PropId.gc, diamonds)
    give(player, [{ propId: PropId.sc, num: diamonds * COINS_OF_DIAMOND }])
    return undefined
  },
  /** Things that are sold by themselves. */
  'b.e'({ player, params }) {
    const [id, num] = [params.int('cId'), params.within('num', 1, MOST_AT_ONCE)]
    const cost = item[id]?.cost
    // Refuses an unknown id as well as an item whose cost is absent or zero.
    if (!cost) throw new Refusal(Status.failed, '此物不出售')
    take(player, PropId.gc, num * cost)
    return { awards: give(player, [{ propId: id, num }]) }
  },
} satisfies Routes

/**
 * `shop.mf` looks up the same key that `showShop` follows, so both must build it here: `normal`
 * gives `normalShop.getList`.
 */
const keyOf = (type: string) => `${type}Shop.getList`

function showShop({ player, params, view }: Call) {
  const type = params.text('type')
  // A key of the client's cache is made of it.
  shopBlock(player, type)
  return view.follow(keyOf(type), () => shopBlock(player, type))
}

export const benefits = ({ i }: Player) => vip[i.vip]!
