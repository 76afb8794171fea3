import { vipExpOf } from '../../game/shared/purchases'
import { Refusal, Status } from '../refusal'
import { addItem } from '../world/player'
import { deliver, findGood } from '../world/purchases'
import type { Call, Routes } from './route'

const VOUCHER = 1000

/** What publishers and runtimes bring about: purchases, proven names, bound accounts. */
export const publisherRoutes: Routes = {
  /** With a purchase it is paid with vouchers; without one a mini game asks what the player has in its currency. */
  'pay.b': (call) =>
    call.params.has('id') ? payWithVouchers(call) : { balance: accountOf(call).balance ?? 0 },

  /** Through a publisher's channel the money is still to come; a mini game pays from the player's balance. */
  'pay.c': (call) => (call.params.has('channel') ? openOrder(call) : payFromBalance(call)),

  'u.ca': ({ player }) => {
    player.i.certification = 1
    return undefined
  },

  'u.ab': ({ player }) => {
    player.i.account = 1
    return undefined
  },
}

function payWithVouchers({ player, params }: Call): undefined {
  const good = findGood(params.int('id'))
  const held = player.props.find(({ cId }) => cId === VOUCHER)?.num ?? 0
  const price = vipExpOf(good)
  if (held < price) throw new Refusal(Status.failed, '商会通宝不足')
  addItem(player, VOUCHER, -price)
  deliver(player, good)
  return undefined
}

function openOrder({ world, player, params, base }: Call): object {
  const good = findGood(params.int('id'))
  const extra = world.orders.begin({ player, good, currency: params.text('currency', { max: 3 }) })
  return { payData: { extra, payback: `${base}/hosts/publisher/paid` } }
}

/** The runtime sells its currency one unit for one yuan. */
function payFromBalance(call: Call): object {
  const account = accountOf(call)
  const good = findGood(call.params.int('id'))
  const balance = (account.balance ?? 0) - good.yuan
  if (balance < 0) throw new Refusal(Status.failed, '余额不足')
  account.balance = balance
  deliver(call.player, good)
  return { balance }
}

function accountOf({ world, player }: Call) {
  return world.accounts.all.get(player.account)!
}
