/*
 * Checks that a payment is made once however its answer gets lost, by comparing what paidRequest
 * reports with the diamonds left in the server's own record. Each test starts with 100 diamonds
 * and a price of 10, so bought() counts the payments that really happened. Faults planned for
 * shop.mg drop, hold back or delay answers, while the client repeats its request.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { SocketRequestHook } from '../../../framework/net/socketRequestHook'
import { startTestServer } from '../../../server/testing'
import { type Payment, paidRequest } from '../../core/net/payments'
import { guideReq, isReply } from '../../core/net/requests'
import { setSessionValue } from '../../core/session/sessionValues'
import { claimQuest } from '../../models/quests/claimQuest'
import './restart'
import { TestSession } from './testing'

const play = new TestSession(startTestServer)
let payer: ReturnType<typeof own>

beforeEach(async () => {
  // Its clock began in an earlier test, and stands still since.
  getSocket().replaceHook(new SocketRequestHook())
  await play.enter()
  play.manager.setAutoConnect(true)
  payer = own()
  payer.gc = 100
})

/** The player's record at the server. */
function own() {
  const { players, online } = play.game.server.world
  return players.get([...online][0]!)!.i
}

const price = 10
/** Coins for diamonds. */
const buy = (gc = price) => paidRequest('shop.mg', { gc })
/**
 * With 80 diamonds left this gives 2.
 */
const bought = () => (100 - payer.gc) / price

test.each([
  ['is lost with its connection', 'drop', {}],
  ['never comes', 'hang', {}],
  ['comes too late', 'delay', { ms: 7000 }],
] as const)('a payment whose answer %s is made once, and answered', async (_what, kind, more) => {
  play.fail('shop.mg', kind, { times: 1, ...more })
  expect(isReply(await buy())).toBe(true)
  // Leaves time for a late answer or one more repetition, which could otherwise charge after the
  // count.
  await play.wait(10)
  expect(bought()).toBe(1)
  expect(isReply(await buy())).toBe(true)
  expect(bought()).toBe(2)
})

test('what was never answered is told once, and still the same payment at the next tap', async () => {
  play.fail('shop.mg', 'delay', { times: 3, ms: 8000 })
  expect(await buy()).toBe('unknown')
  expect(play.player.events.filter((event) => event.startsWith('tip'))).toHaveLength(1)
  // This tap settles the payment left open above, so the count stays at 1. Only the next buy() is
  // a new one.
  expect(isReply(await buy())).toBe(true)
  expect(bought()).toBe(1)
  await buy()
  expect(bought()).toBe(2)
})

test('what is done only after its player has come back is done once, too', async () => {
  play.fail('shop.mg', 'delay', { times: 1, ms: 4000 })
  const payment = buy()
  await play.until(() => play.asked('shop.mg'))
  play.game.server.dropSockets()
  expect(isReply(await payment)).toBe(true)
  await play.wait(10)
  // The request reached the server twice, before and after the drop, but was charged once.
  expect([bought(), play.asked('shop.mg')]).toEqual([1, 2])
})

test.each(['before', 'after'])(
  'a server that ends, and was saved %s a payment, has it once',
  async (when) => {
    const save = () => JSON.stringify(play.game.server.world.state())
    let saved = save()
    play.fail('shop.mg', 'drop', { times: 1 })
    const payment = buy()
    await play.until(bought)
    // Saved before, the restored server does not know the payment and has to make it when it is
    // repeated. Saved after, it must recognise it. Both end at 1.
    if (when === 'after') saved = save()
    await play.game.close()
    // The same port lets the client find the new server at its old address.
    play.game = await startTestServer({}, play.game.port)
    play.game.server.world.restore(JSON.parse(saved))
    expect(isReply(await payment)).toBe(true)
    // The old record belongs to the server that was closed, so the player is looked up anew.
    payer = own()
    expect(bought()).toBe(1)
  },
)

test('whoever has paid for much else since means another payment', async () => {
  play.fail('shop.mg', 'delay', { times: 3, ms: 8000 })
  expect(await buy()).toBe('unknown')
  // Forty payments of 100 use up 4000 and leave 100, the amount bought() counts from. The last
  // buy() must then be charged, and not be taken for the one left open at the start.
  payer.gc = 4100
  for (let n = 0; n < 40; n++) await buy(100)
  expect(payer.gc).toBe(100)
  await buy()
  expect(bought()).toBe(1)
})

test('a refusal is told at once, and nothing was paid', async () => {
  payer.gc = 0
  setSessionValue('need_guide_req', 1)
  expect(await buy()).toBe('refused')
  expect([play.asked('shop.mg'), play.player.dialogs.length]).toEqual([1, 0])
})

test('a guide that waits for a payment in vain begins anew, having paid once', async () => {
  play.fail('shop.mg', 'drop', { times: 3 })
  setSessionValue('need_guide_req', 1)
  const outcome: Promise<Payment> = buy()
  // The flag is up only while buy() starts, so the payment counts as a guide's although it is down
  // again when the answers fail.
  setSessionValue('need_guide_req', 0)
  await vi.waitFor(() => expect(play.player.dialogs).toHaveLength(1))
  expect([await outcome, bought()]).toEqual(['unknown', 1])
})

test('what a guide insists on is done once', async () => {
  play.fail('shop.mg', 'drop', { times: 1 })
  await guideReq('shop.mg', { gc: price })
  expect(bought()).toBe(1)
})

test('what a quest pays is shown although its answer was lost', async () => {
  const { i } = [...play.game.server.world.players.values()].find(({ i }) => i === payer)!
  i.mainTask = { id: 1, do: 3 }
  play.fail('tk.f', 'drop', { times: 1 })
  // Both claims start together and must share one request's result, hence the check for the same
  // object.
  const [first, second] = await Promise.all([claimQuest('main', 1), claimQuest('main', 1)])
  expect(first).toContainEqual(expect.objectContaining({ num: expect.any(Number) }))
  expect(second).toBe(first)
  expect(i.mainTask.id).toBe(2)
})
