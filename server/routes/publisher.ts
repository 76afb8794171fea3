import { PropId } from '../../game/shared/propIds'
import { vipExpOf } from '../../game/shared/purchases'
import { deliver, findGood } from '../features/purchases'
import { Refusal, Status } from '../refusal'
import { addItem } from '../world/player'
import type { Buyer } from '../world/sales'
import type { Call, Routes } from './route'

/** What publishers and runtimes bring about: purchases, proven names, bound accounts. */
export const publisherRoutes = {
  /** With a purchase it is paid with vouchers; without one a mini game asks what the player has in its currency. */
  'pay.b': (call) =>
    call.params.has('id') ? payWithVouchers(call) : { balance: accountOf(call).balance ?? 0 },

  /** Through a publisher's channel the money is still to come; a mini game pays from the player's balance. */
  'pay.c': (call) => (call.params.has('channel') ? openOrder(call) : payFromBalance(call)),

  'u.ca': ({ player }) => {
    // 2: its reward was taken, which must not come again.
    player.i.certification ||= 1
    return undefined
  },

  'u.ab': ({ player }) => {
    player.i.account ||= 1
    return undefined
  },
} satisfies Routes

function buyerOf({ world, player, params, clock }: Call): Buyer {
  return { world, player, now: clock.seconds, giftId: params.int('giftId', params.int('gId', 0)) }
}

function payWithVouchers(call: Call) {
  const { player, params } = call
  const buyer = buyerOf(call)
  const good = findGood(params.int('id'), buyer)
  const held = player.props.find(({ cId }) => cId === PropId.voucher)?.num ?? 0
  const price = vipExpOf(good)
  if (held < price) throw new Refusal(Status.failed, '商会通宝不足')
  addItem(player, PropId.voucher, -price)
  return { awards: deliver(buyer, good) }
}

function openOrder(call: Call) {
  const { world, params, base, keepFirst } = call
  const buyer = buyerOf(call)
  const good = findGood(params.int('id'), buyer)
  const extra = world.orders.begin(buyer, good, params.text('currency', { max: 3 }))
  // Whoever has it may pay at once: a till that reports an order nobody knows has the money for nothing.
  keepFirst()
  return { payData: { extra, payback: `${base}/hosts/publisher/paid` } }
}

/** The runtime sells its currency one unit for one yuan. */
function payFromBalance(call: Call) {
  const account = accountOf(call)
  const buyer = buyerOf(call)
  const good = findGood(call.params.int('id'), buyer)
  const balance = (account.balance ?? 0) - good.yuan
  if (balance < 0) throw new Refusal(Status.failed, '余额不足')
  account.balance = balance
  deliver(buyer, good)
  return { balance }
}

function accountOf({ world, player }: Call) {
  return world.accounts.all.get(player.account)!
}
