/*
 * Drives entry to, departure from and loss of a cross server against a test server, and judges the
 * outcome by the player's events, lock and dialogs and by how often the server was asked. A test
 * usually starts with enterCross, plans a fault with play.fail, breaks the connection and then
 * watches whether the stay comes back. The events array is shared by the tests and emptied in
 * place by enterCross, so a test sees only what came after its first entry. The tomb and
 * no-address tests stop at the address lookup and need no connection.
 */
import { describe, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { startTestServer } from '../../../server/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import {
  crossRequest,
  disposeCrossSockets,
  enterCrossServer,
  getCrossSocket,
  isCrossConnected,
  leaveCrossServer,
} from './crossServer'
import { CrossSocketType, type CrossTarget, crossAddress } from './crossTarget'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

const play = new TestSession(startTestServer)
const { player } = play
const { events } = player

describe('a cross server', () => {
  const target: CrossTarget = { type: CrossSocketType.worldboss, cId: 7 }

  async function enterCross(): Promise<void> {
    await play.enter()
    const [uId] = play.game.server.world.online
    const t = play.game.server.host.crossToken(play.game.server.world.players.get(uId)!)
    const [h, p] = new URL(play.game.url).host.split(':')
    // World boss entries are found by their id and not by their key. With cId 7 the second one
    // must be chosen; the first would lead to host x.
    cache.set('ServerBoss.getList', {
      l: [
        { id: 6, h: 'x', p },
        { id: 7, h, p },
      ],
      t,
    })
    await enterCrossServer(target)
    events.length = 0
  }

  test('is entered once, left, and entered again', async () => {
    // enterCrossServer calls registerPushes only while the socket has no handler for '*', so the
    // stub has to register one, as the real port is expected to.
    sessionPorts.registerPushes = (socket) => socket.regMessage({ msgType: '*', execute() {} })
    await enterCross()
    await enterCrossServer(target)
    expect(play.asked('ctr.enter')).toBe(1)
    await leaveCrossServer(target)
    expect(getCrossSocket(target).connected).toBe(false)
    await enterCrossServer(target)
    expect([play.asked('ctr.enter'), player.locked]).toEqual([2, false])
  })

  test('can be left twice and entered again at once', async () => {
    await enterCross()
    const left = [leaveCrossServer(target), leaveCrossServer(target)]
    // Nothing is awaited since the two departures, so this entry begins while the old stay is
    // still ending and has to get a stay of its own.
    const back = enterCrossServer(target)
    await Promise.all([...left, back])
    await play.wait(3)
    expect([isCrossConnected(target), play.asked('ctr.enter'), events]).toEqual([
      true,
      2,
      ['cross_socket_connected'],
    ])
    // Of two who enter at once both are in, and who leaves on the way is out.
    await leaveCrossServer(target)
    // The catch is attached at once, because leaving rejects both entries before anyone awaits
    // them.
    const entries = [enterCrossServer(target), enterCrossServer(target)].map((entry) =>
      entry.catch(() => 'out'),
    )
    await leaveCrossServer(target)
    expect(await Promise.all(entries)).toEqual(['out', 'out'])
    expect(isCrossConnected(target)).toBe(false)
  })

  test('can be left while its connection is lost', async () => {
    await enterCross()
    play.fail('socket', 'refuse')
    getCrossSocket(target).close()
    await play.until(() => player.locked)
    // The socket is already down, so leave() goes straight to end(), which also takes away the
    // lock view of the comeback.
    await leaveCrossServer(target)
    expect(player.locked).toBe(false)
    play.game.server.faults.clear()
    await enterCrossServer(target)
    await play.wait(8)
    expect([isCrossConnected(target), player.dialogs, play.asked('ctr.enter')]).toEqual([true, [], 2])
  })

  test('is left at the address where it was entered', async () => {
    await enterCross()
    // With the list empty crossAddress finds nothing more. The request and the departure below get
    // their address from what enterCrossServer noted.
    cache.set('ServerBoss.getList', { l: [], t: '' })
    play.fail('ctr.x', 'empty')
    expect(await crossRequest<object>(target, 'ctr.x')).toMatchObject({ s: 0 })
    await leaveCrossServer(target)
    expect(isCrossConnected(target)).toBe(false)
  })

  test('is asked again once it is back', async () => {
    await enterCross()
    getCrossSocket(target).close()
    play.fail('ctr.x', 'empty')
    // The first try finds no connection and waits retryMs. The comeback must be done before the
    // third try, which would prompt and leave the request open.
    expect(await crossRequest<object>(target, 'ctr.x')).toMatchObject({ s: 0 })
    expect(events).toEqual(['cross_socket_closed', 'cross_socket_connected'])
  })

  test('that is just letting the player back in can be entered', async () => {
    await enterCross()
    play.fail('ctr.enter', 'delay', { times: 1, ms: 100 })
    getCrossSocket(target).close()
    // The second ctr.enter is the one of the comeback, held back for 100 ms, so the next entry
    // meets it halfway.
    await play.until(() => play.asked('ctr.enter') === 2)
    await enterCrossServer(target)
    expect([isCrossConnected(target), player.dialogs.length]).toEqual([true, 0])
  })

  test('that stays away is told once, and then left in peace', async () => {
    const leaveBattle = vi.spyOn(sessionPorts, 'leaveBattle')
    await enterCross()
    play.fail('socket', 'refuse')
    getCrossSocket(target).close()
    await play.until(() => !getCrossSocket(target).connected)
    // The calls count the failures up to 1, 2 and 3, and the third one prompts. The other two try
    // again after retryMs, but find the prompt already open. None is awaited, since a request that
    // has run into the prompt never settles.
    for (let i = 0; i < 3; i++) crossRequest(target, 'u.c')
    await play.until(() => player.dialogs.length)
    await play.wait(6)
    expect([player.dialogs.length, player.locked, leaveBattle.mock.calls.length]).toEqual([1, false, 1])
  })

  test('that no longer answers heartbeats is connected anew', async () => {
    await enterCross()
    play.fail('g.ht', 'hang', { times: 1 })
    await play.until(() => events.includes('cross_socket_connected'))
    expect(play.asked('g.ht')).toBe(1)
  })

  test('whose heartbeat was not answered before the player left does not throw the next one out', async () => {
    await enterCross()
    play.fail('g.ht', 'hang', { times: 1 })
    await play.until(() => play.asked('g.ht') === 1)
    // Ends the stay while its heartbeat is still unanswered. That silence must not close the
    // connection of the stay that follows.
    disposeCrossSockets()
    await enterCrossServer(target)
    await play.wait(8)
    expect([isCrossConnected(target), events]).toEqual([true, ['cross_socket_connected']])
  })

  test('of the tomb is where the round that runs has it', () => {
    setServerTime(1000)
    const now = serverNow()
    const round = (h: string, start: number) => ({ id: 'crossTomb', start, end: start + 50, h, p: 1, t: h })
    // The old round ran from now - 90 to now - 40 and is over; the new one runs from now - 9 to
    // now + 41.
    cache.set('Activity.getList', { l: [round('old', now - 90), round('new', now - 9)] })
    expect(crossAddress({ type: CrossSocketType.crossTomb, cId: -1 })).toEqual({
      url: 'ws://new:1',
      token: 'new',
    })
  })

  test('without an address is refused', async () => {
    // No list belongs to this type, so crossAddress answers undefined and the entry throws before
    // a stay is made.
    await expect(enterCrossServer({ type: CrossSocketType.worldbossGuild, cId: 1 })).rejects.toThrow()
  })
})
