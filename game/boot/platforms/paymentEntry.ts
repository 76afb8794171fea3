import { now } from '../../../engine/time/clock'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { checkRes } from '../../core/activity/activityConfigs'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { PropId } from '../../shared/propIds'
import type { RechargeRow } from '../../shared/tables'
import { confirmWithCost } from '../../ui/views/confirms'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { priceOfRow } from './prices'
import { getPlatform } from './registry'

/** A row with the price that is paid now. */
export type Purchase = RechargeRow & { need: number }

/** 0 is paid, -10 cancelled by the player, anything else a failure. */
export interface PaymentResult {
  result: number
  [field: string]: unknown
}

const table = 'recharge_json'
const pauseMs = 10_000
const cancelled = -10

/** When each product was last let through. A publisher's windows take their time, and nobody shall pay twice. */
const attempts = new Map<string, number>()

/** Every purchase with real money begins here, with a row of the recharge table or its id. Views ask by `buy`. */
export async function pay(product: RechargeRow | number, giftId = 0): Promise<PaymentResult | undefined> {
  const key = `pay-${typeof product === 'number' ? product : product.id}`
  const time = now()
  if (time - (attempts.get(key) ?? Number.NEGATIVE_INFINITY) < pauseMs) {
    tooltipTR('common@isRecharge')
    return undefined
  }
  attempts.set(key, time)
  const row = typeof product === 'number' ? await findRow(product) : product
  // A copy: prices change with the publisher's login.
  const purchase: Purchase = { ...row, need: row.need || priceOfRow(row), giftId: giftId || row.giftId }
  return (await wantsVouchers(purchase)) ? payWithVouchers(purchase) : payWithMoney(purchase)
}

async function findRow(id: number): Promise<RechargeRow> {
  await checkRes(table)
  const row = getConfig<RechargeRow | null>(table, id)
  if (!row) throw new Error(`There is no product ${id}`)
  return row
}

/** Asked only when there are enough; who declines pays with money. */
async function wantsVouchers({ vipExp }: Purchase): Promise<boolean> {
  // Nothing is not a price.
  if (!(vipExp > 0) || !PropModel.hasEnough(PropId.voucher, vipExp)) return false
  return (await confirmWithCost(tr('common@daibiTip', { num: vipExp }), PropId.voucher, vipExp)) === 'yes'
}

async function payWithVouchers({ id, giftId }: Purchase): Promise<PaymentResult | undefined> {
  const reply = await paidRequest('pay.b', { id, gId: giftId })
  return isReply(reply) ? { ...reply, result: 0 } : undefined
}

async function payWithMoney(purchase: Purchase): Promise<PaymentResult | undefined> {
  const answer: PaymentResult | undefined = await getPlatform().payment(purchase)
  if (answer) tell(answer.result)
  return answer
}

function tell(result: number): void {
  if (result === 0) tellSuccess('main@payDone')
  else if (result === cancelled) tooltipTR('main@payCancel')
  else if (result) tooltipTR('main@payFail')
}
