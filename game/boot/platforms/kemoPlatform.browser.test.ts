import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { netStatus } from '../../../framework/net/errorTexts'
import { NetError } from '../../../framework/net/netError'
import type { Reply } from '../../../framework/net/request'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { setOption } from '../../../framework/runtime/options'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { failNext } from '../../../server/hosts/failures'
import type { PublisherSdk } from '../../../server/hosts/publisherSdk'
import { session } from '../../core/session/currentSession'
import type { RechargeRow } from '../../shared/tables'
import { setTaInfo } from '../session/loginSwitches'
import { SessionManager } from '../session/sessionManager'
import { PlatformParams } from './platformParams'
import { getPayCurrency, setSdkPriceTable } from './prices'
import { QDPlatform } from './qdPlatforms'
import { getPlatConstant, setPlatform } from './registry'

/**
 * Requests to the game server are recorded in asked. An object in reply is the answer to each,
 * while false makes the request fail with a timeout.
 */
const net = { asked: [] as unknown[][], reply: {} as object | false }
vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
  const { route, p } = call as { route: string; p: object }
  net.asked.push([route, p])
  if (!net.reply) throw new NetError(netStatus.requestTimeout)
  return net.reply as Reply
})
const told: string[] = []
vi.mock('../../../framework/ui/tooltip', { spy: true })
vi.mocked(tooltipTR).mockImplementation((key: string) => told.push(key))

const platform = new QDPlatform()
const sdk = () => (globalThis as unknown as { publisherSdk: PublisherSdk }).publisherSdk
/**
 * The data of the calls of one kind that the SDK has noted, in the order they came.
 */
const toldSdk = (call: string) =>
  sdk()
    .told.filter((each) => each.call === call)
    .map(({ data }) => data as any)
const answer = (button: string) => page.getByRole('button', { name: button, exact: true }).click()

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  setPlatform(platform)
  setTaInfo({ open: 1, url: 'http://x', appId: 'a' })
  // Login, event and constant are tried before init on purpose: the login must fail without
  // throwing, the event must wait, and the constant must not exist yet.
  expect(await platform.login()).toEqual({ fail: true })
  platform.taStat({ type: 304 })
  expect(getPlatConstant('AD')).toBeUndefined()
  failNext('ready', true)
  await platform.init(new PlatformParams())
})
afterAll(() => setPlatform())

beforeEach(() => {
  Object.assign(net, { asked: [], reply: { s: 0 } })
  told.length = 0
})

test('what was reported before the SDK was there reaches it first, with its name', () => {
  // This event comes after init, so it has to stand behind the one that was queued in beforeAll.
  platform.taStat({ type: 10_008, name: '跳过' })
  const events = toldSdk('taStat')
  expect(events).toMatchObject([
    {
      eventName: 'client_login_process',
      eventData: { event_type: 0, client_event_name: '获取区服列表失败' },
    },
    { eventName: 'sys_inter', eventData: { event_type: 3, client_event_name: '跳过' } },
  ])
  expect(toldSdk('plugin')).toContainEqual({ name: 'localeType', data: 'zh_cn' })
})

describe('login', () => {
  test('passes on what the centre needs, and keeps prices', async () => {
    expect(await platform.login()).toMatchObject({
      token: expect.any(String),
      os: 'Other',
      device_model: 'page',
    })
    // The price table arrives as JSON text inside the login answer; its code becomes the currency
    // to pay in.
    vi.spyOn(sdk(), 'login').mockResolvedValueOnce({
      gameId: 1,
      channelId: 2,
      sdkExtData: '{"code":"TWD","99":30}',
    })
    await platform.login()
    expect(getPayCurrency()).toBe('TWD')
    // The table is shared by the whole module, and the payment tests below expect USD.
    setSdkPriceTable(undefined)
  })

  test('that fails is a record that says so', async () => {
    failNext('login', { code: 1, msg: 'no' })
    expect(await platform.login()).toEqual({ fail: true })
  })
})

describe('payment', () => {
  // In floating point 19.99 times 100 falls just short of 1999, so this price shows whether the
  // amount is rounded and not cut off.
  const row = { id: 4, name: '元宝', desc: '', need: 19.99, rechargeEng: 1999, giftId: 7 } as RechargeRow & {
    need: number
  }

  // Runs after the outer beforeEach and replaces its bare reply, since a payment without payData
  // stops before the SDK is called.
  beforeEach(() => {
    setOption('pf', 'peltra')
    net.reply = { s: 0, payData: { extra: 'order', payback: '/nowhere' } }
  })

  test.each([
    ['付款', 'success', { result: 0 }],
    ['取消', 'cancel', undefined],
  ])('"%s" is %s', async (button, _status, result) => {
    const fetched = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ s: 0 }))
    // Not awaited yet, because the promise settles only after the button has been pressed.
    const paying = platform.payment(row)
    await answer(button)
    expect(await paying).toEqual(result)
    const order = { id: 4, channel: 'peltra', giftId: 7, currency: 'USD', once: expect.any(Number) }
    expect(net.asked).toEqual([['pay.c', order]])
    if (result)
      expect(String(fetched.mock.lastCall![1]!.body)).toContain('extension=order&money=1999&currency=USD')
    fetched.mockRestore()
  })

  test('neither a failure nor a missing order is a success', async () => {
    failNext('pay', { code: 5 })
    expect(await platform.payment(row)).toBeUndefined()
    // Without an order from the game server the SDK must not be asked for money at all.
    net.reply = false
    const pay = vi.spyOn(sdk(), 'pay')
    expect(await platform.payment(row)).toBeUndefined()
    expect(pay).not.toHaveBeenCalled()
  })
})

describe('adverts', () => {
  // Type 2 has to be watched to the end, while type 1 succeeds even when it is closed half way.
  test.each([
    [2, '看完广告', 'success'],
    [2, '中途关闭', 'fail'],
    [1, '中途关闭', 'success'],
  ])('of type %i: "%s" is a %s', async (type, button, outcome) => {
    const watching = getPlatConstant('AD')(type)
    // The type is already set here, before the advert has ended, because the SDK asks for it while
    // it prepares the advert.
    expect([platform.getAdType(), platform.getAdType('init')]).toEqual([type, 3])
    await answer(button)
    expect(await watching).toBe(outcome)
  })

  test('that are not ready yet are told', async () => {
    // This code is the one that the error handler answers with a message to the player.
    failNext('advert', { code: 564 })
    expect(await getPlatConstant('AD')(2)).toBe('fail')
    expect(told).toEqual(['main@sdkNoAdv'])
  })
})

// The first proof comes outside the game and must wait. The first game_inited then reports it, and
// neither the second nor another proof may send the request again.
test('a proven name is reported once, and only in the game', async () => {
  SessionManager.inGame = false
  sdk().emit('auth', {})
  expect(net.asked).toEqual([])
  SessionManager.inGame = true
  put('game_inited')
  put('game_inited')
  sdk().emit('auth', {})
  await vi.waitFor(() => expect(net.asked).toEqual([['u.ca', {}]]))
  // The flag is shared, so it is put back for the tests that follow.
  SessionManager.inGame = false
})

test('who leaves the account begins anew', () => {
  const reload = vi.spyOn(session, 'reload').mockResolvedValue()
  getPlatConstant('sdkLogOut')()
  getPlatConstant('backLoginScene')()
  // Leaving the account reloads with true, a mere return to the login scene with false.
  expect(reload.mock.calls).toEqual([[true], [false]])
})
