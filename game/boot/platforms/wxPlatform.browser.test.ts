/*
 * Tests WxPlatform in a real browser against a simulated mini-game host, set as the global wx, and
 * a small game server object. Tests press the host's buttons by their labels, make single host
 * calls fail with failNext, and then read what host and server were asked. Host and server are
 * shared and reset before each test, while start makes a new platform each time, so no remembered
 * account or balance carries over.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { failNext } from '../../../server/hosts/failures'
import { MiniGameHost } from '../../../server/hosts/miniGame'
import { setPlatformInfo } from './platformInfo'
import { PlatformParams } from './platformParams'
import { setPlatform } from './registry'
import { WxPlatform } from './wxPlatform'

const host = new MiniGameHost('xiaoyouxi')
/**
 * The arguments of each call with this name, in the order the host got them.
 */
const toldHost = (call: string) =>
  host.told.filter((each) => each.call === call).map(({ args }) => args as any)
/**
 * Matches the whole label, so that a button whose text merely contains the word is not pressed.
 */
const answer = (button: string) => page.getByRole('button', { name: button, exact: true }).click()

/** A game server that keeps a balance. */
const server = { balance: 0, asked: [] as unknown[][], fails: false }
const payment = {
  env: 0,
  offerId: 7,
  quantity: 1,
  balanceRoute: 'pay.b',
  orderRoute: 'pay.c',
  // Noted before it may fail, so refused requests count as asked too. Both routes answer with the
  // same balance.
  request: async (...request: unknown[]) => {
    server.asked.push(request)
    if (server.fails) throw new Error('no connection')
    return { s: 0, balance: server.balance }
  },
}

async function start(parameters: Record<string, unknown>): Promise<WxPlatform> {
  const platform = new WxPlatform()
  setPlatform(platform)
  platform.init(new PlatformParams().expand({ xiaoyouxi: parameters }))
  return platform
}

beforeAll(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  Object.assign(globalThis, { wx: host })
  setPlatformInfo({ name: 'xiaoyouxi', version: 'release' })
})
afterAll(() => setPlatform())
beforeEach(() => {
  host.told.length = 0
  Object.assign(server, { balance: 0, asked: [], fails: false })
})

describe('login', () => {
  // The second login returns the very same object, and skipAuth keeps the profile from being asked
  // for.
  test('with the code alone, once', async () => {
    const platform = await start({ skipAuth: true })
    const account = await platform.login()
    expect(account).toEqual({ code: expect.any(String) })
    expect(await platform.login()).toBe(account)
    expect([toldHost('login').length, toldHost('getUserInfo').length]).toEqual([1, 0])
  })

  test('asks for the profile with the runtime’s button', async () => {
    const platform = await start({ createUserInfoButton: () => host.createUserInfoButton({}) })
    // Not awaited yet: login stays pending until the button is tapped on the next line.
    const login = platform.login()
    await answer('允许使用我的资料')
    expect(await login).toMatchObject({ signature: 'signature', iv: 'iv' })
  })

  // With skipDeny the code fetched before the refusal is returned at once. Without it the player
  // confirms a window, the settings open, and the repeated login finds the remembered account.
  test.each([
    [{ skipDeny: true }, false],
    [{}, true],
  ])('a refused profile with %o', async (parameters, isTold) => {
    failNext('getUserInfo', { errMsg: 'getUserInfo:fail auth deny' })
    const login = (await start(parameters)).login()
    if (isTold) await answer('确定')
    expect(await login).toEqual({ code: expect.any(String) })
    expect(toldHost('openSetting')).toHaveLength(isTold ? 1 : 0)
  })

  // Only messages about denied authorisation are handled in login; this one is thrown on as the
  // same object, hence toBe.
  test('other failures are the caller’s', async () => {
    const failure = { errMsg: 'login:fail' }
    failNext('login', failure)
    await expect((await start({ skipAuth: true })).login()).rejects.toBe(failure)
  })
})

describe('payment', () => {
  // The gap between price and balance is rounded up to the next amount on sale. A price of 30 with
  // 25 at hand lacks 5, so 6 are bought. Without a quantity one unit of price is 100 of the
  // currency: 7 makes 700, and the next amount is 8, or 800. Prices above the largest amount, 648,
  // are bought exactly, as with 1000. For 1.1 with 10 at hand the gap must be exactly 100; binary
  // floating point would give slightly more and jump to 300.
  test.each([
    [1, 30, 0, 30],
    [1, 30, 25, 6],
    [1, 1000, 0, 1000],
    [undefined, 6, 0, 600],
    [undefined, 7, 0, 800],
    [undefined, 1.1, 10, 100],
    [undefined, 999.99, 0, 99_999],
  ])(
    'with %s units for one, a price of %d and %i at hand buys %i',
    async (quantity, need, balance, bought) => {
      server.balance = balance
      const platform = await start({ payment: { ...payment, quantity } })
      // Replaced so that no purchase reaches the host; only the amount passed in matters here.
      const buy = vi.spyOn(platform, 'midasPayment').mockResolvedValue({})
      expect(await platform.payment({ id: 3, need })).toMatchObject({ result: 0 })
      expect(buy.mock.calls[0][0]).toBe(bought)
      expect(server.asked).toEqual([
        ['pay.b', undefined],
        ['pay.c', { id: 3 }],
      ])
    },
  )

  // A balance equal to the price is enough. The second case needs decimal reckoning, as 1.1 × 100
  // in floating point is just above 110.
  test('a balance that is enough pays alone', async () => {
    for (const [quantity, need, balance] of [
      [1, 6, 6],
      [100, 1.1, 110],
    ]) {
      server.balance = balance
      const platform = await start({ payment: { ...payment, quantity } })
      await platform.payment({ id: 1, need })
      expect(toldHost('pay')).toEqual([])
      // The list grows over both rounds of the loop, so only its last entry is compared.
      expect(server.asked.at(-1)).toEqual(['pay.c', { id: 1 }])
    }
  })

  test('who cancels gets and pays nothing', async () => {
    const platform = await start({ payment })
    // The expectation is attached before the button is pressed, so the rejection never goes
    // unhandled.
    const refused = expect(platform.payment({ id: 1, need: 6 })).rejects.toMatchObject({ errMsg: 'cancel' })
    await answer('取消')
    await refused
    expect(server.asked).toEqual([['pay.b', undefined]])
  })

  // The purchase raises the balance to 6, then the order fails. As payment forgets its remembered
  // balance after buying, the second try asks the server again, finds 6 for a price of 6 and only
  // places the order.
  test('money that was paid before a failure is not paid again', async () => {
    const platform = await start({ payment })
    const buy = vi.spyOn(platform, 'midasPayment').mockImplementation(async () => {
      server.balance = 6
      server.fails = true
    })
    await expect(platform.payment({ id: 1, need: 6 })).rejects.toThrow('no connection')
    server.fails = false
    expect(await platform.payment({ id: 1, need: 6 })).toMatchObject({ result: 0 })
    expect(buy).toHaveBeenCalledTimes(1)
  })

  // Refused are a missing payment setting and one route given without the other.
  test.each([
    [{}, '请设置payment'],
    [{ payment: { ...payment, orderRoute: undefined } }, 'payment配置项中的balanceRoute和orderRoute设置错误'],
  ])('is refused without its settings', async (parameters, message) => {
    await expect((await start(parameters)).payment({ id: 1, need: 6 })).rejects.toThrow(message)
  })
})

describe('adverts', () => {
  const show = async (...failures: string[]) => {
    for (const name of failures) failNext(name, { errMsg: name })
    const advert = await (await start({})).getVideoAdvert({ adUnitId: 'video' })
    // The promise is wrapped in an object because an async function that returned it directly
    // would wait for the advert's end, before the test could press anything.
    return { advert, watched: advert.show() }
  }

  test('that were not loaded yet are loaded first', async () => {
    const { watched } = await show('advert')
    await answer('看完广告')
    expect(await watched).toBe(true)
  })

  // Here loading fails as well, which gives false and marks the advert instead of throwing.
  test('that do not load are not watched', async () => {
    const { advert, watched } = await show('advert', 'advert load')
    expect([await watched, advert.isError]).toEqual([false, true])
  })
})

describe('the runtime’s windows', () => {
  // A plain string gets the default title and no cancel button; giving a text for no is what makes
  // that button appear.
  test.each([
    ['内容', '确定', 'yes', { title: '温馨提示', showCancel: false }],
    [{ text: '内容', title: '标题', no: '算了' }, '算了', 'no', { title: '标题', showCancel: true }],
  ])('%o', async (options, button, result, shown) => {
    const platform = await start({})
    const asking = platform.confirm(options)
    await answer(button)
    expect(await asking).toBe(result)
    expect(toldHost('showModal')).toMatchObject([shown])
  })

  // A window that fails counts as no. The share is settled by the show event, which gives it up
  // after one second; without that event it would take the two minutes of the longest wait.
  test('that fail to open, and shares given up, keep nobody waiting', async () => {
    const platform = await start({})
    failNext('showModal', { errMsg: 'busy' })
    expect(await platform.confirm('内容')).toBe('no')
    const sharing = platform.share({ title: '江湖' })
    await answer('取消')
    host.emit('show', {})
    expect(await sharing).toBeUndefined()
  })

  // Payment depends on the system the host names, adverts on its version; share has no entry among
  // the first versions and is therefore unsupported.
  test.each([
    ['payment', true],
    ['videoAdvert', true],
    ['share', false],
  ])('%s is supported: %s', async (feature, expected) => {
    expect(await (await start({})).isSupport(feature)).toBe(expected)
  })
})
