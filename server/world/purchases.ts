import { randomBytes } from 'node:crypto'
import { vip } from '../../game/shared/growth/rows/vip'
import { type Good, goods, priceOf, vipExpOf } from '../../game/shared/purchases'
import { Refusal, Status } from '../refusal'
import type { Player } from './player'

/** A purchase that the publisher has been asked to collect the money for. */
interface Order {
  player: Player
  good: Good
  currency: string
}

/** Of a player who never pays, the oldest orders go. */
const MOST_OPEN = 1000

export function findGood(id: number): Good {
  const good = goods.find((each) => each.id === id)
  if (!good) throw new Refusal(Status.failed, '商品不存在')
  return good
}

/** Hands over what was paid for. */
export function deliver({ i }: Player, good: Good): void {
  i.gc += good.num
  i.vipExp += vipExpOf(good)
  while (vip[i.vip + 1] && i.vipExp >= vip[i.vip + 1]!.totalVipExp) i.vip++
}

export class Orders {
  private readonly open = new Map<string, Order>()

  begin(order: Order): string {
    if (priceOf(order.good, order.currency) === undefined) throw new Refusal(Status.failed, '不支持该币种')
    const [oldest] = this.open.keys()
    if (this.open.size >= MOST_OPEN) this.open.delete(oldest!)
    const id = randomBytes(12).toString('hex')
    this.open.set(id, order)
    return id
  }

  /** The publisher reports the money. Each order is delivered once, and only for its full price. */
  complete(id: string, money: number, currency: string): void {
    const order = this.open.get(id)
    if (!order) throw new Refusal(Status.failed, '订单不存在')
    if (currency !== order.currency || money !== priceOf(order.good, currency))
      throw new Refusal(Status.failed, '金额不符')
    this.open.delete(id)
    deliver(order.player, order.good)
  }
}
