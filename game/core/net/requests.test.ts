/*
 * Runs the ways to ask the server against a socket whose `request` is replaced, under fake time. A
 * test queues in `answers` what the server does and flips `connected`; the replaced socket takes
 * the next answer for each request, `sent` lists what went out, and `told` collects in order what
 * the player would see and what became of the session. This state is shared by the tests, so it is
 * set back before each one. Pauses between attempts pass only when a test advances the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { errorHandler } from '../../../framework/net/errorHandler'
import { NetError } from '../../../framework/net/netError'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { session } from '../session/currentSession'
import { beginSession, stopSession } from '../session/onSessionEnd'
import { screens } from '../session/screens'
import { changePlayer, testClock } from '../testing'
import {
  askCachedAgain,
  cachedRequest,
  expiringCachedRequest,
  guideReq,
  keepBlock,
  mergedRequest,
  requestAndCache,
  retryRequest,
  sendIfConnected,
  singly,
  socketRequest,
} from './requests'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

/** What the server does with each request, in turn; the last goes on for all others. */
let answers: (object | null | Error)[]
/**
 * Read through a getter at each look at the socket, so a test can cut or restore the connection
 * while requests wait.
 */
let connected = true
const told: string[] = []
const ask = vi.spyOn(getSocket(), 'request')
const sent = () => ask.mock.calls.map(([call]) => call as { route: string; p: object })

// `mockReset` also drops the implementation of the spy, which is why it is given again here and
// not once for the whole file.
beforeEach(() => {
  changePlayer()
  cache.reset()
  ask.mockReset()
  ask.mockImplementation(async () => {
    // The last answer is never shifted out: with [a, b] the requests get a, b, b and so on.
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (answer instanceof Error) throw answer
    return answer as any
  })
  answers = [{ s: 0 }]
  connected = true
  told.length = 0
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockImplementation(() => connected)
  vi.useFakeTimers()
  // `push` returns the new length, which is above 0, so the result rests on the status alone: 3
  // ends the session, other errors do not.
  errorHandler((error) => !!told.push(`error ${error.status}`) && error.status === 3)
  screens.closeConfirm = () => {}
  screens.confirm = async ({ text }) => {
    told.push(text)
    return 'yes'
  }
  session.current = { getUrl: () => '', close: () => told.push('close') }
  session.reload = async () => void told.push('reload')
  // Stopping the session here is part of the behaviour: it keeps the requests that still wait from
  // going on.
  session.showDisconnect = () => {
    told.push('disconnect')
    stopSession()
  }
})

// Status 30 gives false and status 3 gives true, the handler's own result. `isReply` accepts
// neither.
test('an error is shown once and is no reply', async () => {
  answers = [new NetError(30), new NetError(3)]
  expect(await socketRequest<object>('a.b')).toBe(false)
  expect(await socketRequest<object>('a.b')).toBe(true)
  expect(told).toEqual(['error 30', 'error 3'])
})

// The first request finds the socket closed, pauses 1000 ms and goes out at the second look. The
// other finds it closed at 0, 1000 and 2000 ms; the third time reaches `patience`, so nothing is
// told at 1999 ms. After that the session is over, and a further request neither asks the player
// again nor settles.
test('a closed socket is tried again, and the player asked once when it stays closed', async () => {
  connected = false
  const first = socketRequest<object>('a.b', { n: 1 })
  await vi.advanceTimersByTimeAsync(999)
  connected = true
  await vi.advanceTimersByTimeAsync(1)
  expect([await first, sent()]).toEqual([{ s: 0 }, [{ route: 'a.b', p: { n: 1 } }]])

  connected = false
  const settled = vi.fn()
  void socketRequest('c.d').then(settled)
  await vi.advanceTimersByTimeAsync(1999)
  expect(told).toEqual([])
  await vi.advanceTimersByTimeAsync(5000)
  void socketRequest('c.d').then(settled)
  await vi.advanceTimersByTimeAsync(5000)
  expect([told, sent().length, settled.mock.calls]).toEqual([['disconnect'], 1, []])
})

test('nothing that waits reaches the next session', async () => {
  // A request that goes through sets the count of closed attempts back to 0, so the waiting ones
  // below start from there.
  await socketRequest<object>('reset.count')
  const goesOn = vi.fn()
  const follow = (request: Promise<unknown>) => void request.then(goesOn, goesOn)
  let failLate!: (error: Error) => void
  ask.mockReturnValueOnce(new Promise((_resolve, reject) => (failLate = reject)))
  follow(requestAndCache('f.a', 'Friend.getList'))
  connected = false
  follow(socketRequest('pay.a'))
  follow(mergedRequest('f.a'))

  put('dispose_game')
  // A view that closes late asks for something in front of the login.
  for (let i = 0; i < 5; i++) follow(socketRequest<object>('late.a'))
  // Five closed attempts are more than the patience of 3, but outside a session they are not
  // counted, so no 'disconnect' is told.
  await vi.advanceTimersByTimeAsync(5000)
  changePlayer()
  connected = true
  // The request of the former player fails only now. Were its error still handled, 'error 3' would
  // be told to the next one.
  failLate(new NetError(3))
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent().map(({ route }) => route)).toEqual(['reset.count', 'f.a'])
  expect([goesOn.mock.calls, told, cache.has('Friend.getList')]).toEqual([[], [], false])
  // Between two sessions `merged` does not remember the request. If it did, the equal one after
  // `beginSession` would join a promise that never settles.
  stopSession()
  follow(mergedRequest('f.a'))
  beginSession()
  expect(await mergedRequest('f.a')).toEqual({ s: 0 })
})

// With `isComingBack` set the closed attempts are not counted at all, so four requests can wait
// for 20 seconds without 'disconnect'.
test('while the connection comes back by itself, requests wait for it and nobody is asked', async () => {
  connected = false
  session.current = { getUrl: () => '', close() {}, isComingBack: true }
  const requests = ['a.a', 'a.b', 'a.c', 'a.d'].map((route) => socketRequest(route))
  await vi.advanceTimersByTimeAsync(20_000)
  // The server has to let the player in before it answers anything.
  connected = true
  // An open socket is not enough: `isConnected` stays false until `isComingBack` is gone, and then
  // the next look, within 1000 ms, sends them.
  await vi.advanceTimersByTimeAsync(1000)
  expect(sent()).toEqual([])
  session.current = { getUrl: () => '', close() {} }
  await vi.advanceTimersByTimeAsync(1000)
  expect([(await Promise.all(requests)).length, told]).toEqual([4, []])
})

test('a second tap does nothing until the first one is answered, or somebody else plays', async () => {
  let answer!: () => void
  const act = vi.fn((_n: number) => new Promise<void>((resolve) => (answer = resolve)))
  const tap = singly(act)
  tap(1)
  tap(2)
  answer()
  // The lock is released in a `finally`, a few microtasks after the answer. Without letting these
  // run, the third tap would be dropped too.
  await vi.advanceTimersByTimeAsync(0)
  tap(3)
  // The third tap is never answered; only the end of the session clears its lock, so the fourth
  // gets through.
  changePlayer()
  tap(4)
  expect(act.mock.calls).toEqual([[1], [3], [4]])
})

// A refusal becomes undefined and goes to the console only. With the connection down nothing is
// sent, so two requests are counted for three calls.
test('what a closing view still tells the server goes out only while it can, and never disturbs', async () => {
  answers = [{ s: 0, n: 1 }, new NetError(30)]
  expect(await sendIfConnected<object>('a.b')).toEqual({ s: 0, n: 1 })
  expect(await sendIfConnected<object>('a.b')).toBeUndefined()
  connected = false
  expect(await sendIfConnected<object>('a.b')).toBeUndefined()
  expect([sent().length, told]).toEqual([2, []])
})

// `guideReq` makes one attempt and two repeats, 100 ms apart, so 200 ms cover all three. An empty
// answer such as null counts as a failure and is asked for again.
test('a guide insists three times, then the player begins anew', async () => {
  answers = [new NetError(1), null, { s: 0, n: 3 }]
  const third = guideReq<object>('g.a')
  await vi.advanceTimersByTimeAsync(200)
  expect(await third).toEqual({ s: 0, n: 3 })

  answers = [new NetError(1)]
  const lost = guideReq<object>('g.a').catch((error) => error.status)
  await vi.advanceTimersByTimeAsync(200)
  expect(await lost).toBe(1)
  // `beginAnew` is not awaited by the request, so the question and the reload need this turn to
  // come through.
  await vi.advanceTimersByTimeAsync(0)
  expect(told).toEqual(['close', 'main@disconnect', 'reload'])
})

// A count of 0 falls back to 1 repeat, which makes two requests in all.
test('a patient request is repeated at least once', async () => {
  answers = [new NetError(7)]
  const lost = retryRequest('u.b', { retryCount: 0, p: { a: 1 } }).catch((error) => error.status)
  await vi.advanceTimersByTimeAsync(1000)
  expect([await lost, sent().length, told]).toEqual([7, 2, []])
})

test('equal requests under way are one', async () => {
  const order: number[] = []
  // `push` returns a length above 0, so `&&` passes the reply on.
  const all = [1, 2, 3].map((n) => mergedRequest('f.a', { t: 1 }).then((reply) => order.push(n) && reply))
  const other = mergedRequest('f.a', { t: 2 })
  const [first, ...more] = await Promise.all(all)
  expect(more.every((reply) => reply === first)).toBe(true)
  expect([order, await other]).toEqual([[1, 2, 3], { s: 0 }])
  // The entry goes away with its answer, so this one is sent anew: one for the three equal ones,
  // one for `t: 2`, and this make 3.
  await mergedRequest('f.a', { t: 1 })
  expect(sent()).toHaveLength(3)
})

// The first answer serves three calls, as a block without `ext` does not expire. `requestAndCache`
// asks regardless and brings `ext: 100`, which is over at time 100, so the next call fetches the
// third. The refusal at the end rejects, and the cache still holds 3.
test('blocks are fetched when they are missing or too old', async () => {
  testClock.set(100)
  answers = [{ s: 0, n: 1 }, { s: 0, n: 2, ext: 100 }, { s: 0, n: 3 }, new NetError(30)]
  const n = async (block: Promise<object>) => ((await block) as { n: number }).n
  expect(await n(cachedRequest('f.a', 'Friend.getList'))).toBe(1)
  expect(await n(cachedRequest('f.a', 'Friend.getList'))).toBe(1)
  expect(await n(expiringCachedRequest('f.a', 'Friend.getList'))).toBe(1)
  expect(await n(requestAndCache('f.a', 'Friend.getList'))).toBe(2)
  expect(await n(expiringCachedRequest('f.a', 'Friend.getList'))).toBe(3)
  await expect(cachedRequest('f.a', 'Friend.getList', () => true)).rejects.toEqual({ err: 400 })
  expect(cache.get('Friend.getList', 'n')).toBe(3)
})

test('a server that has begun anew is asked for every block again, and nobody hears what it refuses', async () => {
  answers = [{ s: 0, n: 1 }]
  await cachedRequest('f.a', 'Friend.getList')
  await requestAndCache('ac.tb', 'Tomb.getInfo', null, { id: 3 })
  keepBlock('guild_member.home', { n: 1 }, 'lg.e')
  ask.mockClear()
  // The three blocks are asked for at once and take the first three answers in the order they were
  // kept. Only the tomb is refused; its repeats, a second apart, take the fourth and the fifth,
  // hence 2, 3, 2.
  answers = [{ s: 0, n: 2 }, new NetError(10001), { s: 0, n: 2 }, new NetError(10001), { s: 0, n: 3 }]
  askCachedAgain()
  await vi.advanceTimersByTimeAsync(5000)
  const blocks = ['Friend.getList', 'Tomb.getInfo', 'guild_member.home']
  expect(blocks.map((key) => cache.get(key, 'n'))).toEqual([2, 3, 2])
  expect(sent()).toContainEqual({ route: 'ac.tb', p: { id: 3 } })
  expect(told).toEqual([])
})

test('blocks that came with one answer come again with one', async () => {
  keepBlock('DailyBoss.getInfo', { info: 1 }, 'md.a', {}, ({ info }) => ({ info }))
  keepBlock('DailyBoss.getList', { l: 1 }, 'md.a', {}, ({ l }) => ({ l }))
  // The second round shows that a block fetched again keeps its source and its part. Without the
  // part, the whole reply would land under both keys.
  for (const info of [2, 3]) {
    ask.mockClear()
    answers = [{ s: 0, info, l: info }]
    askCachedAgain()
    await vi.advanceTimersByTimeAsync(0)
    expect([cache.get('DailyBoss.getInfo'), cache.get('DailyBoss.getList')]).toEqual([{ info }, { l: info }])
    expect(sent()).toHaveLength(1)
  }
})
