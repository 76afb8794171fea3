/*
 * Checks the way of a purchase from pay and buy down to the platform's payment: the guard against
 * double taps, the choice between vouchers and money, the messages, and the price and currency
 * that go with it. Neighbouring modules are replaced by stubs that take their answers from the
 * shared ports record or write into it what they were asked. The payment mock is the platform's
 * cashier, reset and put on a fresh platform before each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { getConfig } from '../../../framework/data/tables'
import { on } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import { testClock } from '../../core/testing'
import type { RechargeRow } from '../../shared/tables'
import { buy } from './buy'
import { pay } from './paymentEntry'
import { PlatformBase } from './platformBase'
import { getPayCurrency, getPriceText, hundredthsOf, setSdkPriceTable } from './prices'
import { setPlatform } from './registry'

const ports = vi.hoisted(() => ({
  vouchers: 0,
  answer: 'yes',
  told: [] as string[],
  lacking: [] as number[],
  asked: [] as unknown[][],
}))

vi.mock('../../core/activity/activityConfigs', () => ({ checkRes: async () => {} }))
// The item number is ignored, so the voucher count alone decides.
vi.mock('../../core/items/propModel', () => ({
  PropModel: { hasEnough: (_id: number, count: number) => ports.vouchers >= count },
}))
vi.mock('../../core/net/requests', () => ({ isReply: (reply: unknown) => typeof reply === 'object' }))
vi.mock('../../core/net/payments', () => ({
  paidRequest: async (...request: unknown[]) => {
    ports.asked.push(request)
    return { s: 0 }
  },
}))
vi.mock('../../core/items/shortage', () => ({ tellShortage: (id: number) => ports.lacking.push(id) }))
vi.mock('../../ui/rewards/commonRewardPanel', () => ({ CommonRewardPanel: { show() {} } }))
vi.mock('../../ui/views/confirms', () => ({ confirmWithCost: async () => ports.answer }))
vi.mock('../../../framework/ui/tooltip', () => ({ tooltipTR: (key: string) => ports.told.push(key) }))
vi.mock('../../ui/widgets/tellSuccess', () => ({ tellSuccess: (key: string) => ports.told.push(key) }))
vi.mock('../../../framework/data/tables', () => {
  // The two products differ only in id and vipExp, which is the number of vouchers needed: 70 for
  // product 4, while 0 on product 5 rules vouchers out. rechargeEng is the key under which the
  // publisher's price table is searched.
  const row = {
    id: 4,
    name: '1280元宝',
    recharge: 128,
    usd_recharge: 19.99,
    rechargeEng: 1999,
    vipExp: 70,
    giftId: 0,
  }
  const rows: Record<string, object> = { 4: row, 5: { ...row, id: 5, vipExp: 0 } }
  return { getConfig: (_name: string, id?: number) => (id ? rows[id] : rows) }
})

const payment = vi.fn()

beforeEach(() => {
  Object.assign(ports, { vouchers: 0, answer: 'yes', told: [], lacking: [], asked: [] })
  // Each test comes long after the one before.
  testClock.ms += 1e6
  testClock.set(1000)
  payment.mockReset().mockResolvedValue({ result: 0 })
  const platform = new PlatformBase()
  // Assigned to this instance only; a plain PlatformBase, as used further down, takes no money.
  platform.payment = payment
  setPlatform(platform)
})
afterEach(() => {
  // The price table and the edition outlive a test and would change the prices of the next one.
  setSdkPriceTable(undefined)
  setOption('pf')
})

test('a second tap within ten seconds pays nothing; other products are free', async () => {
  // The guard counts from this tap: 9900 ms later product 4 is refused, and after another 100 ms,
  // at exactly 10,000, it is free again. With product 5 in between that makes three payments.
  const first = pay(4)
  testClock.ms += 9900
  expect(await pay(4)).toBeUndefined()
  expect(ports.told).toContain('common@isRecharge')
  expect(await pay(5)).toEqual({ result: 0 })
  testClock.ms += 100
  await pay(4)
  await first
  expect(payment).toHaveBeenCalledTimes(3)
})

test.each([
  [0, 'main@payDone'],
  [-10, 'main@payCancel'],
  [3, 'main@payFail'],
])('the outcome %i is told as %s', async (result, text) => {
  payment.mockResolvedValue({ result })
  await pay(4)
  expect(ports.told).toEqual([text])
})

// An undefined outcome gives no message at all. A rejection is passed on to the caller with its
// own text, and again nothing is told.
test('nothing is told done without a word of the platform', async () => {
  payment.mockResolvedValue(undefined)
  expect(await pay(4)).toBeUndefined()
  payment.mockRejectedValue(new Error('未实现充值功能'))
  await expect(pay(5)).rejects.toThrow('未实现充值功能')
  expect(ports.told).toEqual([])
})

describe('vouchers', () => {
  // 70 is just enough for product 4 and 69 is one too few. Product 5 goes to money in spite of 70
  // vouchers.
  test.each([
    [70, 'yes', 4, 'vouchers'],
    [69, 'yes', 4, 'money'],
    [70, 'no', 4, 'money'],
    [70, 'yes', 5, 'money'],
  ])('%i of them and "%s" pay product %i with %s', async (vouchers, answer, id, by) => {
    Object.assign(ports, { vouchers, answer })
    expect(await pay(id)).toMatchObject({ result: 0 })
    expect(payment).toHaveBeenCalledTimes(by === 'money' ? 1 : 0)
    expect(ports.asked).toEqual(by === 'money' ? [] : [['pay.b', { id, gId: 0 }]])
  })
})

describe('views buy', () => {
  test('a pack by its number, and hear whether it was paid', async () => {
    const done: string[] = []
    const listener = on('ON_PAY_DONE', () => void done.push('done'))
    // The second argument takes the place of the row's giftId of 0 on its way to the payment. The
    // cancelled purchase below gives false and raises no second ON_PAY_DONE.
    expect([await buy(4, 7), payment.mock.lastCall![0].giftId]).toEqual([true, 7])
    payment.mockResolvedValue({ result: -10 })
    expect([await buy(5), done]).toEqual([false, ['done']])
    listener.dispose()
  })

  // Without a cashier vouchers are the only way to pay. Having too few reports item 1000 as
  // lacking, while a player who has enough and declines hears of no shortage.
  test.each([
    [0, 'yes', false, [1000]],
    [70, 'yes', true, []],
    [70, 'no', false, []],
  ])('where nobody takes money, with %i vouchers and "%s"', async (vouchers, answer, isPaid, lacking) => {
    Object.assign(ports, { vouchers, answer })
    setPlatform(new PlatformBase())
    expect([await buy(4), ports.lacking]).toEqual([isPaid, lacking])
  })
})

describe('prices', () => {
  const paid = async (product: RechargeRow | number): Promise<number> => {
    // Steps past the ten-second guard; a refused payment would leave the previous call as the last
    // one and return its old price.
    testClock.ms += 10_000
    await pay(product)
    return payment.mock.lastCall![0].need
  }

  test('follow the edition, then the publisher, and never stay in the table', async () => {
    expect([getPriceText(4), getPayCurrency(), await paid(4)]).toEqual(['128元', 'CNY', 128])
    setOption('pf', 'peltra')
    expect([getPriceText(4), getPayCurrency(), await paid(4)]).toEqual(['USD19.99', 'USD', 19.99])
    // The key 1999 is the row's rechargeEng, so 600 replaces 19.99 and the table's code replaces
    // USD.
    setSdkPriceTable({ code: 'TWD', 1999: 600 })
    expect([getPriceText(4), getPayCurrency(), await paid(4)]).toEqual(['TWD600', 'TWD', 600])
    const row = getConfig('recharge_json', 4)!
    // A need that the product brings along wins over the publisher's 600.
    expect(await paid({ ...row, need: 5 })).toBe(5)
  })

  // Multiplying by 100 alone is not exact in floating point: 0.29 times 100 gives
  // 28.999999999999996. The loop covers 0.01 to 999.99 and stops at the first amount that fails.
  test('are exact to the hundredth', () => {
    for (let hundredths = 1; hundredths < 100_000; hundredths++)
      if (hundredthsOf(hundredths / 100) !== hundredths) throw new Error(`${hundredths / 100} is not exact`)
  })

  test('a tier that the publisher has not is sold at the game’s own price', async () => {
    // The table knows tier 99 but not 1999, so price and currency fall back together and no mix
    // such as TWD128 comes out. The currency is asked for with the row, since it depends on the
    // product's tier.
    setSdkPriceTable({ code: 'TWD', 99: 30 })
    const row = getConfig('recharge_json', 4)!
    expect([getPriceText(4), getPayCurrency(row), await paid(4)]).toEqual(['128元', 'CNY', 128])
  })
})
