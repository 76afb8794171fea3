import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { PropModel } from '../../core/items/propModel'
import { tellShortage } from '../../core/items/shortage'
import { whileInSession } from '../../core/session/onSessionEnd'
import type { RewardEntry } from '../../core/types/records'
import { PropId } from '../../shared/propIds'
import type { RechargeRow } from '../../shared/tables'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { pay } from './paymentEntry'
import { PlatformBase } from './platformBase'
import { getPlatform } from './registry'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** Something was paid with money or vouchers. What it brings comes as changes of the player's data. */
    ON_PAY_DONE: true
  }
}

/**
 * How views sell for money: answers whether it was paid, and never fails. A good that holds one of several packs is told
 * which. The player hears by himself why it came to nothing.
 */
export async function buy(product: RechargeRow | number, giftId?: number): Promise<boolean> {
  try {
    // Publishers take their time: the next player has bought nothing.
    const answer = await whileInSession(pay(product, giftId))
    if (answer?.result !== 0) return false
    // Vouchers bring at once what is in a pack; publishers report their money later.
    const awards = answer.awards as RewardEntry[] | undefined
    if (awards?.length) CommonRewardPanel.show(awards)
  } catch (error) {
    if (hasTill()) console.error(error)
    else tellVouchers(product)
    return false
  }
  put('ON_PAY_DONE')
  return true
}

const hasTill = () => getPlatform().payment !== PlatformBase.prototype.payment

/** Where nobody takes money, only vouchers buy. Who has them and declined needs no word. */
function tellVouchers(product: RechargeRow | number): void {
  const row = typeof product === 'number' ? getConfig('recharge_json', product) : product
  if (row && !PropModel.hasEnough(PropId.voucher, row.vipExp)) tellShortage(PropId.voucher, '1')
}
