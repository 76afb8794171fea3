import { randomBytes } from 'node:crypto'
import { vip } from '../../game/shared/growth/rows/vip'
import { PropId } from '../../game/shared/propIds'
import { FIRST_TIMES, type Good, goods, priceOf, vipExpOf } from '../../game/shared/purchases'
import type { AwardRow } from '../../game/shared/tables'
import { DAY } from '../../game/shared/time'
import { Refusal, Status } from '../refusal'
import { count, countedSince, counts } from '../world/counters'
import { isOwnAccount } from '../world/ownAccounts'
import { addItem, passTime, playerHas } from '../world/player'
import { type Buyer, offers, sells, whenPaid } from '../world/sales'
import { TrackedMap } from '../world/tracked'
import type { World } from '../world/world'

counts('recharge', 'rechargeDay')

declare module '../world/player' {
  interface Player {
    /** How often each good was bought. */
    bought: Record<number, number>
    /** The first vouchers have come. */
    hasVouchers: boolean
  }
}

/** The game's own accounts have no publisher who could take money: they pay with vouchers, which come by themselves. */
const vouchers = { first: 100, daily: 30, most: 1000 }

playerHas(() => ({ bought: {}, hasVouchers: false }), {
  passing(player) {
    if (player.hasVouchers || !isOwnAccount(player.account)) return
    player.hasVouchers = true
    addItem(player, PropId.voucher, vouchers.first)
  },
  day(player) {
    const held = player.props.find(({ cId }) => cId === PropId.voucher)?.num ?? 0
    const more = Math.min(vouchers.daily, vouchers.most - held)
    if (isOwnAccount(player.account) && more > 0) addItem(player, PropId.voucher, more)
    return {}
  },
})

const INGOTS = 1

for (const { id, type, num } of goods)
  if (type === INGOTS)
    sells(id, {
      deliver({ player }) {
        const isFirst = !player.bought[id]
        player.i.gc += isFirst ? FIRST_TIMES * num : num
        return undefined
      },
    })

/** What the buyer may pay for now. */
export function findGood(id: number, to: Buyer): Good {
  const good = goods.find((each) => each.id === id)
  const offer = offers.get(id)
  if (!good || !offer) throw new Refusal(Status.failed, '商品不存在')
  offer.check?.(to)
  return good
}

export function deliver(to: Buyer, good: Good): AwardRow[] | undefined {
  const { player, now } = to
  const { i } = player
  // The publisher may report money while nobody plays: the day, and rounds that count what is paid, begin first.
  passTime(player, now)
  const exp = vipExpOf(good)
  if (!countedSince(player, player.spans.day ?? {}, 'recharge')) count(player, 'rechargeDay')
  count(player, 'recharge', exp)
  i.vipExp += exp
  while (vip[i.vip + 1] && i.vipExp >= vip[i.vip + 1]!.totalVipExp) i.vip++
  for (const tell of whenPaid) tell(to)
  const awards = offers.get(good.id)?.deliver(to)
  player.bought[good.id] = (player.bought[good.id] ?? 0) + 1
  return awards
}

/** A purchase that the publisher has been asked to collect the money for. */
export interface Order {
  uId: number
  goodId: number
  giftId: number
  currency: string
}

/** What the money has come for. */
export interface Delivery {
  uId: number
  money: number
  currency: string
  time: number
}

/** So long a till may repeat its report that never heard the answer to it, in seconds. */
const REMEMBERED = 30 * DAY
/** And so many of each player. */
const MOST_REMEMBERED = 200

/** Of a player who never pays, the oldest orders go; what others are paying for stays. */
const MOST_OPEN = 50

export class Orders {
  readonly open = new TrackedMap<string, Order>()
  readonly delivered = new TrackedMap<string, Delivery>()
  /** Those of the delivered that a crash would undo. */
  readonly unsaved = new Set<string>()

  begin({ player, giftId }: Buyer, good: Good, currency: string): string {
    if (priceOf(good, currency) === undefined) throw new Refusal(Status.failed, '不支持该币种')
    const { uId } = player.i
    const own = [...this.open].filter(([, order]) => order.uId === uId)
    if (own.length >= MOST_OPEN) this.open.delete(own[0]![0])
    const id = randomBytes(12).toString('hex')
    this.open.set(id, { uId, goodId: good.id, giftId, currency })
    return id
  }

  private remember(id: string, delivery: Delivery): void {
    const own: string[] = []
    for (const [former, { uId, time }] of this.delivered)
      if (time < delivery.time - REMEMBERED) this.delivered.delete(former)
      else if (uId === delivery.uId) own.push(former)
    if (own.length >= MOST_REMEMBERED) this.delivered.delete(own[0]!)
    this.delivered.set(id, delivery)
  }

  /** The publisher reports the money, once or again. Each order is delivered once, and only for its full price. */
  complete(world: World, id: string, money: number, currency: string): void {
    const { seconds: now } = world.clock
    const former = this.delivered.get(id)
    if (former?.money === money && former.currency === currency) return
    const order = this.open.get(id)
    const player = world.players.get(order?.uId ?? 0)
    const good = goods.find((each) => each.id === order?.goodId)
    if (!order || !player || !good) throw new Refusal(Status.failed, '订单不存在')
    if (currency !== order.currency || money !== priceOf(good, currency))
      throw new Refusal(Status.failed, '金额不符')
    this.open.delete(id)
    this.remember(id, { uId: order.uId, money, currency, time: now })
    this.unsaved.add(id)
    deliver({ world, player, now, giftId: order.giftId }, good)
  }
}
