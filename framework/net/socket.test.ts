/*
 * Drives a real `Socket`, with its provider and request hooks, against a fake engine socket that
 * plays the game server. The setup builds a connected socket on a fake clock; tests push frames or
 * replies through `server`, then look at what was sent, what the handlers logged and what the
 * cache holds. Time moves only when a test advances it, and work put off to the next frame waits
 * for `runFrame`. The network and socket hooks and the cache are shared by the whole module, so
 * they are reset around each test.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { runFrame } from '../../engine/time/frame'
import { cache } from '../data/cache'
import { on } from '../runtime/events'
import { hooks, type NetworkHook } from '../runtime/hooks'
import { httputil } from './httputil'
import { getSocket, type MessageHandler, Socket } from './socket'
import { DefaultSocketProvider } from './socketProvider'
import { SocketRequestHook } from './socketRequestHook'
import { FakeEngineSocket, serverFrame } from './testing'

// Vitest lifts this call above the imports, so the factory has to load the fake itself. Provider
// and tests then share one class, and with it `FakeEngineSocket.latest`.
vi.mock('../../engine/net/engineWebSocket', async () => ({
  EngineWebSocket: (await import('./testing')).FakeEngineSocket,
}))
/**
 * Hoisted because the mock factory below runs before ordinary declarations. It stays one mutable
 * object, so a test can change `os` halfway through.
 */
const capabilities = vi.hoisted(() => ({ runtime: 'web', os: 'Other', language: 'zh-cn' }))
vi.mock('../../engine/host/capabilities', () => ({ capabilities, launchOption: () => undefined }))
vi.mock('../data/locale', () => ({ tr: (key: string) => key }))

let socket: Socket
let server: FakeEngineSocket
const reported = vi.fn()

beforeEach(() => {
  // Comes before the socket is built, because the request hook starts its one-second interval in
  // its constructor.
  vi.useFakeTimers()
  vi.stubGlobal('reportError', reported.mockClear())
  vi.spyOn(console, 'log').mockImplementation(() => {})
  capabilities.os = 'Other'
  cache.reset()
  socket = new Socket()
  socket.init()
  // Otherwise pings would show up in `server.sent`, and the long waits below would end with the
  // silent server being disconnected.
  socket.removeHook('heartbeat')
  socket.connect('game.example/s1')
  server = FakeEngineSocket.latest
  server.accept()
})

afterEach(() => {
  hooks.network.reset()
  hooks.socket.reset()
  httputil.setSecurity(false)
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function listen(msgType: string, log: string[], to = socket): void {
  to.regMessage({ msgType, execute: (_, type) => log.push(`${msgType}<${type}`) } satisfies MessageHandler)
}

describe('requests', () => {
  test('are numbered from 1, also after a reconnect, and get their own replies', async () => {
    const first = socket.request('a.b', { mask: 0 })
    // `reconnect` does nothing unless a close came first. The request counter survives both, hence
    // 2 for the next request.
    socket.close()
    socket.reconnect()
    server.accept()
    const second = socket.request({ route: 'c.d', p: { id: 7 } })
    expect(server.sent.map(({ reqId }) => reqId)).toEqual([1, 2])
    expect(server.sent[1]).toEqual({ id: 7, reqId: 2, route: 'c.d' })
    // The replies come in reverse order, so only `reqId` can match them. The message's `sc`
    // reaches the caller as `__sc__`.
    server.push('', { reqId: 2, s: 0, who: 'second' }, { sc: 99 })
    server.push('', { reqId: 1, s: 0, who: 'first' })
    expect(await second).toMatchObject({ who: 'second', __sc__: 99 })
    expect(await first).toMatchObject({ who: 'first' })
  })

  test('see the cache as their reply left it', async () => {
    cache.set('User.getInfo', { i: { lv: 1 } })
    const reply = socket.request('u.x', { cache: true }).then(() => cache.get('User.getInfo', 'i.lv'))
    // Changes are added to what is stored, 1 + 2 = 3, before the promise resolves. The `cache`
    // option also stores the reply itself under its route.
    server.reply('u.x', { c: { 'User.getInfo': { i: { lv: 2 } } }, own: 1 })
    expect(await reply).toBe(3)
    expect(cache.get('u.x', 'own')).toBe(1)
  })

  test('fail with the status and text of the server', async () => {
    const reply = socket.request('u.x')
    server.reply('u.x', { s: 31, msg: '等级不足{lv}', mp: { lv: 5 } })
    await expect(reply).rejects.toMatchObject({ status: 31, message: '等级不足5', route: 'u.x' })
  })

  test('run out of time after four to five seconds that the game was open', async () => {
    const log: unknown[] = []
    hooks.network.register({
      onError: (_, error) => log.push(error.status),
      onComplete: (_, result) => log.push(result),
    } satisfies NetworkHook)
    // Puts the request halfway between two ticks. It starts with 5 ticks: two pass before the
    // pause, none during it, two after, and the next one ends it, after 4.5 seconds of unpaused
    // time.
    vi.advanceTimersByTime(500)
    const failed = vi.fn()
    socket.request('u.x').catch(failed)
    await vi.advanceTimersByTimeAsync(2000)
    const requests = socket.getHookByType(SocketRequestHook)!
    requests.pause()
    await vi.advanceTimersByTimeAsync(60_000)
    requests.resume()
    await vi.advanceTimersByTimeAsync(2000)
    expect(failed).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1000)
    // The mocked `tr` returns its key, which counts as having no translation, so the built-in
    // English text is used.
    expect(failed).toHaveBeenCalledWith(
      expect.objectContaining({ status: 10001, message: 'socket timeout u.x' }),
    )
    // Hooks hear status 10000 while the caller's promise is rejected with 10001, and `onComplete`
    // comes without a result.
    expect(log).toEqual([10000, undefined])
  })

  test('that meet with silence twice tell of a connection that leads nowhere', async () => {
    const onSilence = vi.fn()
    hooks.socket.register({ onSilence })
    const ask = async (meanwhile = () => {}) => {
      socket.request('u.x').catch(() => {})
      meanwhile()
      await vi.advanceTimersByTimeAsync(5000)
      return onSilence.mock.calls.length
    }
    // Two at once may both meet with the same short gap.
    expect([await ask(() => ask()), await ask(() => server.push('x'))]).toEqual([0, 0])
    // A doubt remembers the newest request number at that moment, and only a later request can
    // confirm it. Above, requests 1 and 2 expire together: the doubt is set at 2, and 2 is not
    // later. The push then keeps request 3 from counting as silence. Here request 4 raises the
    // doubt and request 5 confirms it.
    expect([await ask(), await ask()]).toEqual([0, 1])
  })

  test('answered too late still bring their changes, and nothing else', async () => {
    cache.set('Bag.getList', { coins: 1 })
    socket.request('u.x').catch(() => {})
    await vi.advanceTimersByTimeAsync(5000)
    const onResponse = vi.fn()
    hooks.network.register({ onResponse })
    // The first late reply adds 10 and uses up the remembered number. The second finds nothing to
    // match, so the result is 11 and not 21.
    for (let i = 0; i < 2; i++) server.reply('u.x', { c: { 'Bag.getList': { coins: 10 } } })
    expect(cache.get('Bag.getList', 'coins')).toBe(11)
    expect(onResponse).not.toHaveBeenCalled()
  })

  test('are answered though a listener of their changes fails', async () => {
    cache.set('A.x', { n: 1 })
    cache.set('B.x', { n: 1 })
    const listener = cache.onChange('A.x', () => {
      throw new Error('broken view')
    })
    const reply = socket.request('u.x')
    server.reply('u.x', { c: { 'A.x': { n: 1 }, 'B.x': { n: 1 } } })
    expect(await reply).toMatchObject({ s: 0 })
    expect(cache.get('B.x', 'n')).toBe(2)
    expect(reported).toHaveBeenCalledOnce()
    listener.dispose()
  })
})

describe('pushes', () => {
  test('reach exact types and patterns as registered, and "*" last', () => {
    const log: string[] = []
    // `*` is registered first yet heard last, because such handlers are kept in a list of their
    // own. A bare `push` has no second piece: it fits `push.*` but not `*.tomb`. An empty type
    // reaches only `*`.
    for (const type of ['*', 'push.*', 'push.tomb', '*.tomb', 'other.tomb']) listen(type, log)
    server.push('push.tomb')
    server.push('push')
    server.push('')
    expect(log).toEqual([
      'push.*<push.tomb',
      'push.tomb<push.tomb',
      '*.tomb<push.tomb',
      '*<push.tomb',
      'push.*<push',
      '*<push',
      '*<',
    ])
  })

  test('reach their handlers though a view of the same news is broken', () => {
    const log: string[] = []
    cache.set('A.x', { n: 1 })
    const broken = cache.onChange('A.x', () => {
      throw new Error('broken view')
    })
    const fail = () => {
      throw new Error('broken hook')
    }
    socket.addHook({ type: 'own', onBeforeMessage: fail, onMessage: fail })
    listen('level.up', log)
    // A throwing `onBeforeMessage` counts as no veto. The remaining steps all run before an error
    // gets out, and the one that does is the view's.
    expect(() => server.push('level.up', { c: { 'A.x': { n: 1 } } })).toThrow('broken view')
    expect([log, cache.get('A.x', 'n')]).toEqual([['level.up<level.up'], 2])
    broken.dispose()
  })

  test('that a common hook vetoes change nothing and reach nobody', () => {
    const log: string[] = []
    cache.set('A.x', { n: 1 })
    listen('*', log)
    const onBeforeMessage = vi.fn()
    socket.addHook({ type: 'own', onBeforeMessage })
    // Common hooks are asked before the socket's own chain, and a veto there means that the chain
    // isn't asked at all.
    hooks.socket.register({ onBeforeMessage: () => false })
    server.push('push.tomb', { c: { 'A.x': { n: 1 } } })
    expect([cache.get('A.x', 'n'), log, onBeforeMessage.mock.calls]).toEqual([1, [], []])
  })

  // The rows hold functions because the table is built before `beforeEach` has assigned `server`.
  test.each([
    ['answered', () => server.reply('u.x')],
    ['given up', () => vi.advanceTimersByTime(5000)],
  ])('that build on a request wait until it is %s', (_, settle) => {
    const log: string[] = []
    listen('*', log)
    socket.request('u.x').catch(() => {})
    server.push('first', { depId: 1 })
    server.push('second', { depId: 1 })
    settle()
    expect(log).toEqual([])
    // Settling the request only schedules the release through `callLater`, so the held pushes come
    // out with the next frame, in their order of arrival.
    runFrame(false)
    expect(log).toEqual(['*<first', '*<second'])
  })

  test('of a numbered sequence are handled in order once somebody keeps count', () => {
    let position = 4
    const sync = {
      sync: vi.fn(),
      getPsId: () => position,
      setPsId: (psId: number) => {
        position = psId
      },
      onSync: () => ({ dispose() {} }),
    }
    // A new socket is needed because `init` does nothing the second time, so the shared one can't
    // be given a sync object any more.
    const counted = new Socket()
    counted.init(sync)
    counted.connect('x')
    const log: string[] = []
    for (const to of [socket, counted]) listen('*', log, to)
    server.push('nobody counts', { psId: 5 })
    // With position 4 the next number is 5: 7 and 6 wait, 4 is already applied and dropped, and 5
    // lets all three through in order. The later 9 leaves a gap at 8, which leads to one sync.
    for (const psId of [7, 4, 6, 5]) FakeEngineSocket.latest.push(`n${psId}`, { psId })
    expect(log).toEqual(['*<n5', '*<n6', '*<n7'])
    FakeEngineSocket.latest.push('n9', { psId: 9 })
    vi.advanceTimersByTime(2000)
    expect(sync.sync).toHaveBeenCalledOnce()
  })
})

describe('the connection', () => {
  test.each([
    [false, 'wss://a.b/c', 'ws://a.b/c'],
    [true, 'WS://a.b/c', 'wss://a.b/c'],
    [true, 'a.b/c', 'wss://a.b/c'],
  ])('with security %s opens %s as %s', (secure, url, opened) => {
    httputil.setSecurity(secure)
    socket.connect(url)
    expect(FakeEngineSocket.latest.urls).toEqual([opened])
  })

  test('that is replaced closes once and says nothing more', () => {
    const log: string[] = []
    socket.addHook({
      type: 'log',
      onClose: () => log.push('close'),
      onConnect: () => log.push('connect'),
      onMessage: () => log.push('message'),
    })
    // Replacing removes the old connection's listeners before closing it, so the single `close` in
    // the log is announced by the provider itself.
    socket.connect('other')
    const next = FakeEngineSocket.latest
    next.accept()
    server.push('late')
    expect(server.connected).toBe(false)
    expect(log).toEqual(['close', 'connect'])
    socket.reconnect()
    expect(next.urls).toHaveLength(1)
  })

  test('opens again only after a close, and once for each', () => {
    // Has no effect, as nothing was closed yet. After the close, the first `reconnect` uses up the
    // permission and the second is ignored, which makes two openings with the original one.
    socket.reconnect()
    server.close()
    socket.reconnect()
    socket.reconnect()
    expect(server.urls).toHaveLength(2)
  })

  test('is pinged, and closed when the server falls silent', () => {
    const watched = new Socket()
    watched.init()
    watched.connect('x')
    const peer = FakeEngineSocket.latest
    peer.accept()
    vi.advanceTimersByTime(5000)
    expect(peer.sent).toEqual([{ route: 'g.ht' }])
    peer.envelope({ r: 'onHbt', d: {} })
    // The answer at 5000 ms restarts the cycle: the next ping goes out at 10000 and its wait ends
    // at 15000, one millisecond after this step.
    vi.advanceTimersByTime(9999)
    expect(peer.connected).toBe(true)
    vi.advanceTimersByTime(1)
    expect(peer.connected).toBe(false)
  })

  test('sends kept requests again when the server says that the player is back', () => {
    const keep = on('need_check_socket_req', (route) => route === 'pay.a')
    socket.request('pay.a').catch(() => {})
    socket.request('u.x').catch(() => {})
    server.push('onAdd')
    expect(server.sent.map(({ route }) => route)).toEqual(['pay.a', 'u.x', 'pay.a'])
    // A reply drops the kept frame, so the next `onAdd` has nothing left to send again.
    server.reply('pay.a')
    server.push('onAdd')
    expect(server.sent).toHaveLength(3)
    keep.dispose()
  })
})

describe('hooks', () => {
  test('of the same id are added once, and replaced by type one at a time', () => {
    const type = 'extra'
    const [a, b, c] = ['a', 'b', 'c'].map((uniqueId) => ({ type, uniqueId }))
    socket.addHook(a)
    socket.addHook({ type, uniqueId: 'a' })
    socket.addHook(b)
    // Removes just the first hook of that type, `a`, and appends `c`; `b` stays.
    socket.replaceHook(c)
    expect(['a', 'b', 'c'].map((id) => socket.hasHookByUniqueId(id))).toEqual([false, true, true])
  })

  test('may rewrite a whole message before it is sent', () => {
    hooks.socket.register({
      onSend: (_, p) => {
        const crypto = JSON.stringify(p)
        // The very object passed here is sent afterwards and a return value is ignored, so it has
        // to be emptied and refilled in place.
        for (const name of Object.keys(p)) delete p[name]
        p.crypto = crypto
      },
    })
    socket.setQuery('zone', 3)
    socket.send('g.ht', { a: 1 })
    expect(server.sent).toEqual([{ crypto: '{"a":1,"route":"g.ht","zone":3}' }])
  })
})

describe('garbage', () => {
  test('on Android is told with its text, elsewhere reported once', () => {
    const heard = vi.fn()
    const listener = on('android_decode_error', heard)
    const garbage = Uint8Array.from([4, 0, 0, 1, 120])
    capabilities.os = 'Android'
    server.receive(garbage)
    expect(heard).toHaveBeenCalledExactlyOnceWith('x')
    capabilities.os = 'Other'
    for (let i = 0; i < 3; i++) server.receive(garbage)
    expect(reported).toHaveBeenCalledOnce()
    listener.dispose()
  })

  test('never ends the client or damages what is stored', async () => {
    const random = seeded(7)
    // Holds no 1, the number of the request left open below. `{ toString: 0 }` makes `String()`
    // throw, which is why an object as message type is treated as an empty type.
    const values: unknown[] = [
      null,
      0,
      -1,
      1e9,
      '',
      'x',
      '__proto__',
      true,
      [],
      {},
      [[{}]],
      { s: 0 },
      { toString: 0 },
    ]
    const any = () => values[Math.floor(random() * values.length)]
    const some = (...names: string[]) =>
      Object.fromEntries(names.filter(() => random() < 0.3).map((name) => [name, any()]))
    cache.set('A.x', { n: 1, list: [{ id: 1 }] })
    const handled = vi.fn()
    socket.regMessage({ msgType: '*', execute: handled })
    const reply = socket.request('u.x')
    for (let i = 0; i < 5000; i++) {
      // The later spread may replace the whole payload with an arbitrary value, and the same
      // happens one level up in the frame.
      const d = {
        d: some('reqId', 's', 'msg', 'depId', 'psId', 'c'),
        ...some('t', 'd', 'sc', 'err', 'currPosId'),
      }
      const frame = serverFrame(JSON.stringify({ d, ...some('r', 'd', 'type') }))
      if (random() < 0.5) frame[Math.floor(random() * frame.length)] = random() * 256
      server.receive(frame)
    }
    expect(handled).toHaveBeenCalled()
    expect(reported.mock.calls.length).toBeLessThan(2)
    expect(cache.get('A.x')).toEqual({ n: 1, list: [{ id: 1 }] })
    server.reply('u.x', { fine: 1 })
    expect(await reply).toMatchObject({ fine: 1 })
  }, 60000)
})

/** The same numbers in every run, so that a failure can be looked at. */
function seeded(state: number): () => number {
  return () => {
    // The product stays below 2^53 and is therefore exact. The state must not start at 0, or it
    // would stay there; otherwise results lie strictly between 0 and 1, which keeps the computed
    // indexes in range.
    state = (state * 16807) % 2147483647
    return state / 2147483647
  }
}

test('one socket stands behind each name', () => {
  expect(getSocket()).toBe(getSocket('normal'))
  expect(getSocket('cross')).not.toBe(getSocket())
  expect(getSocket().connected).toBe(false)
  // `decode` also returns a `type` that is undefined here, which `toEqual` treats as absent.
  expect(DefaultSocketProvider.decode(Uint8Array.from([1, 0, 0, 2, 123, 125]))).toEqual({ body: {} })
})
