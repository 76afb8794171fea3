/*
 * Puts a session through its life against a test server: the way in, drops that are made good, and
 * endings that the server decides. The tests place faults on named steps such as `socket` or
 * `g.enter` and read the outcome from the player's dialogs and lock, the recorded events and the
 * server's log. Where the events of the entry would disturb a count, the list is emptied once the
 * player is in.
 */
import { describe, expect, test, vi } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { hooks } from '../../../framework/runtime/hooks'
import { setOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { startTestServer, type TestServer } from '../../../server/testing'
import { socketRequest } from '../../core/net/requests'
import { session } from '../../core/session/currentSession'
import { screens } from '../../core/session/screens'
import { fetchNotices } from './notices'
import './restart'
import { SessionManager } from './sessionManager'
import { socketCipher } from './socketCipher'
import { type FaultOf, TestSession } from './testing'

type Fault = FaultOf<TestServer>

const play = new TestSession(startTestServer)
const { player } = play
const { events } = player

describe('the way in', () => {
  test('leads from the login list to the game server', async () => {
    await play.logIn()
    const reply = await play.manager.initSockets()
    expect(reply).toMatchObject({ s: 0, uId: expect.any(Number) })
    // The very same reply object: with the connection up and the entry answered, a second call
    // shares the result, and the log below shows a single `g.enter`.
    expect(await play.manager.initSockets()).toBe(reply)
    expect(play.game.server.log.entries().map(({ name }) => name)).toEqual([
      'loginList',
      'login.php',
      'center/login',
      'socket',
      'g.enter',
    ])
    expect(SessionManager.serveName).toBeTruthy()
    expect(events).toContain('socket_connected')
  })

  test('is found on a network that takes seconds for each step', async () => {
    await play.logIn()
    // Opening it takes several trips there and back.
    play.fail('socket', 'delay', { times: 1, ms: 10_500 })
    // Both delays make 14 seconds, within the 20 that the watchdog allows from opening the
    // connection to the answer of the entry.
    play.fail('g.enter', 'delay', { times: 1, ms: 3500 })
    expect(await play.manager.initSockets()).toMatchObject({ s: 0 })
  })

  test('is enciphered where the login service asks for it', async () => {
    const cipher = hooks.socket.register(socketCipher)
    const { settings } = play.game.server.host
    settings.encrypt = true
    await play.enter()
    // Switched back, and the hook disposed of below, so that later tests run without the cipher.
    settings.encrypt = false
    expect(play.asked('g.enter')).toBe(1)
    cipher.dispose()
  })

  test('is not gone again for the same account, but for another', async () => {
    await play.logIn('lin')
    await play.logIn('lin')
    expect(play.asked('center/login')).toBe(1)
    await play.logIn('wang')
    expect(play.asked('center/login')).toBe(2)
  })

  test('does not show a password to the login centre once there is a token', async () => {
    await play.logIn()
    const { params } = play.game.server.log.entries().find(({ name }) => name === 'center/login')!
    expect(params).not.toHaveProperty('uPass')
    expect(params).toMatchObject({ uName: 'lin', loginType: 'vandok', os: 'Other', locate: 'zh_cn' })
  })

  test('goes on where nothing comes back from a login list', async () => {
    // The fault applies once: the first call finds no address and rejects, and the second gets
    // through.
    play.fail('loginList', 'reply', { times: 1, reply: { loginUrl: '' } })
    await expect(play.manager.getLoginCenterUrl()).rejects.toMatchObject({ status: 2001 })
    expect(play.manager.getUrl('x')).toBeUndefined()
    expect(await play.manager.getLoginCenterUrl()).toBe(`${play.game.url}/center-base/`)
  })

  test.each<[Fault['kind'], Partial<Fault>]>([
    ['hang', {}],
    ['status', { status: 5 }],
    ['reply', { reply: { gonggao: null } }],
  ])('does not stop for announcements that meet %s', async (kind, more) => {
    await play.logIn()
    // Something to lose: the expectation then shows that a failed fetch empties the announcements
    // instead of leaving old ones.
    SessionManager.gonggao = { l: [{}], ver: 1 }
    play.fail('center/gongGaoList', kind, more)
    // The race bounds the test, should the request that hangs never settle.
    await Promise.race([fetchNotices(false), play.wait(15)])
    expect(SessionManager.gonggao).toEqual({ l: [], ver: 0 })
  })

  test('shows one area to come where there is none yet', async () => {
    // An empty list is replaced by one placeholder area with id 1 and state 9, and the roles are
    // dropped with it.
    play.fail('center/login', 'reply', { reply: { al: [], openTs: 5 } })
    await play.logIn()
    expect(play.manager.serverInfo).toMatchObject({ al: [{ sId: 1, t: 9 }], ul: [] })
    expect(play.manager.openTime).toBe(5)
  })

  // An empty object as the last value accepts whatever error comes; only the refusal with 1022 has
  // its status checked.
  test.each<[string, Fault['kind'], Partial<Fault>, object]>([
    ['socket', 'refuse', {}, {}],
    ['socket', 'close', {}, {}],
    ['socket', 'blackHole', {}, {}],
    ['socket', 'hang', {}, {}],
    ['g.enter', 'status', { status: 1022, msg: '过期' }, { status: 1022 }],
  ])('ends with a failure where %s meets %s', async (on, kind, more, error) => {
    await play.logIn()
    play.fail(on, kind, more)
    await expect(play.manager.initSockets()).rejects.toMatchObject(error)
    expect(getSocket().connected).toBe(false)
    // Faults without `times` stay in force, so the second attempt would fail like the first.
    play.game.server.faults.clear()
    await play.logIn()
    expect(await play.manager.initSockets()).toMatchObject({ s: 0 })
    // After status 1022 the login centre has to be asked again; after a failed connection the
    // earlier login still holds.
    expect(play.asked('center/login')).toBe(more.status === 1022 ? 2 : 1)
  })
})

describe('a drop', () => {
  test('is made good without a word', async () => {
    await play.enter()
    // The entry has already put a `socket_connected`, which would end the wait below too early.
    events.length = 0
    play.game.server.dropSockets()
    await play.until(() => player.locked)
    await play.until(() => events.includes('socket_connected'))
    expect(events).toEqual(['socket_closed', 'socket_connected'])
    expect([player.locked, player.dialogs.length, play.asked('u.y')]).toEqual([false, 0, 1])
  })

  test.each<Fault['kind']>(['refuse', 'close'])(
    'from a server that goes on to %s leads to a question every sixth time',
    async (kind) => {
      await play.enter()
      play.fail('socket', kind)
      play.game.server.dropSockets()
      await play.until(() => player.dialogs.length)
      // The drop itself counts as the first and five failed attempts follow; the event is put
      // before the count is checked, so the question comes with the sixth.
      expect(events.filter((event) => event === 'socket_closed')).toHaveLength(6)
      expect([player.locked, player.dialogs[0].text]).toEqual([false, 'common@reconnect'])
      play.game.server.faults.clear()
      // The answer lets the waiting recovery go on: it shows the lock again, pauses and
      // reconnects, now without a fault.
      player.dialogs.pop()!.answer('yes')
      await play.until(() => getSocket().connected && !player.locked)
    },
  )

  test('does not trouble those who ask for something meanwhile', async () => {
    await play.enter()
    // The drop and two refusals make three in a row, short of the sixth that brings up the
    // question.
    play.fail('socket', 'refuse', { times: 2 })
    play.game.server.dropSockets()
    await play.until(() => !getSocket().connected)
    const requests = [1, 2, 3, 4].map(() => socketRequest('u.c'))
    expect(await Promise.all(requests)).toMatchObject(requests.map(() => ({ s: 0 })))
    expect(player.dialogs).toEqual([])
  })

  test('that nobody noticed is made good once nothing comes back', async () => {
    await play.enter()
    play.fail('u.c', 'blackHole', { times: 1 })
    void socketRequest('u.c')
    await play.until(() => play.asked('u.c'))
    // Raised by hand instead of waiting for the silence to be noticed. The hook closes the socket
    // itself and treats that as a drop, so the connection is gone by the next line.
    getSocket().hook('onSilence')
    expect(getSocket().connected).toBe(false)
    expect(await socketRequest('u.c')).toMatchObject({ s: 0 })
    // Two entries: the first one and the one on the new connection.
    expect([play.asked('g.enter'), player.dialogs]).toEqual([2, []])
  })

  test('into silence leads to a question, which goes away when the server comes back', async () => {
    await play.enter()
    // The attempt neither opens nor fails, so no further drop is counted; what ends the waiting is
    // the five-second watchdog.
    play.fail('socket', 'blackHole', { times: 1 })
    play.game.server.dropSockets()
    // What the player was asked before has nothing to do with it.
    void screens.confirm({ text: '买下吗' })
    await play.until(() => player.dialogs.length === 2)
    expect(player.locked).toBe(false)
    // Ends the swallowed attempt. Recovery runs on behind the open question, and the next
    // connection succeeds because the fault was good for one time.
    play.game.server.dropSockets()
    await play.until(() => player.dialogs.length < 2)
    await play.wait(2)
    // Coming back closes the hook's own question and leaves the earlier one standing.
    expect([getSocket().connected, player.dialogs[0]?.text]).toEqual([true, '买下吗'])
  })

  test('in the background waits for the player to return', async () => {
    await play.enter()
    // With reconnecting off, a drop is merely remembered; switching it on again runs the close
    // handling once more, which then starts the recovery.
    play.manager.setAutoConnect(false)
    play.game.server.dropSockets()
    await play.until(() => !getSocket().connected)
    expect(events).not.toContain('socket_closed')
    play.manager.setAutoConnect(true)
    await play.until(() => getSocket().connected)
  })
})

describe('the server ends the session', () => {
  const uId = () => [...play.game.server.world.online.keys()][0]

  // The first row ends the session by the type of the push, the second by `err` 4 in the envelope,
  // whatever the type.
  test.each([
    ['for a login elsewhere', 'push.dropUser', { msg: '别处登录' }, {}, '别处登录'],
    ['with its last word', 'push.x', {}, { err: 4 }, 'err code:4'],
  ])('%s', async (_, t, d, envelope, text) => {
    await play.enter()
    events.length = 0
    play.game.server.host.push(uId(), t, d, envelope)
    await play.until(() => player.dialogs.length)
    expect(player.dialogs.map((dialog) => dialog.text)).toEqual([text])
    await play.until(() => !getSocket().connected)
    // The close was asked for, so the drop that follows it is not made good and puts no event.
    expect(events).not.toContain('socket_closed')
  })

  test('and whatever fails afterwards does not take the reason away', async () => {
    await play.enter()
    play.game.server.host.push(uId(), 'push.dropUser', { msg: '维护' })
    await play.until(() => player.dialogs.length)
    // Requests on a closed session and a second notice of its end must not add to or replace the
    // dialog already shown.
    for (let i = 0; i < 5; i++) void socketRequest('u.c')
    session.showDisconnect()
    await play.wait(10)
    expect(player.dialogs.map((dialog) => dialog.text)).toEqual(['维护'])
  })

  test('but not that of an operator who looks in twice', async () => {
    await play.enter()
    setOption('h5gm', '1')
    play.game.server.host.push(uId(), 'push.dropUser', {})
    // Waits until the push has been passed on; otherwise the connection might look kept merely
    // because nothing had arrived yet.
    await play.until(() => events.includes('push_socket'))
    setOption('h5gm')
    expect([getSocket().connected, player.dialogs]).toEqual([true, []])
  })

  test('and a refusal after a drop asks one question only', async () => {
    await play.enter()
    // The socket itself comes back; it is the entry on it that the server refuses.
    play.fail('g.enter', 'status', { status: 4, msg: '维护' })
    play.game.server.dropSockets()
    await play.until(() => player.dialogs.length)
    // Leaves time for a further attempt or a second question to turn up.
    await play.wait(8)
    expect(player.dialogs.map((dialog) => dialog.text)).toEqual(['维护'])
    expect(player.locked).toBe(false)
  })
})

test('platform values join the login, whatever characters they hold', async () => {
  const values: Record<string, unknown> = { platformParams: { extra: { a: 'b&c' }, name: '林 冲+' } }
  vi.spyOn(platformPort, 'getConstant').mockImplementation((name) => values[name])
  await play.logIn()
  const { params } = play.game.server.log.entries().find(({ name }) => name === 'center/login')!
  // The nested object arrives as JSON text, and "&", the space and "+" come through intact, though
  // they carry meaning in a query string.
  expect(params).toMatchObject({ extra: '{"a":"b&c"}', name: '林 冲+' })
})
