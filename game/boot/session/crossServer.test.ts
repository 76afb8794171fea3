import { describe, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { startTestServer } from '../../../server/testing'
import {
  crossRequest,
  enterCrossServer,
  getCrossSocket,
  isCrossConnected,
  leaveCrossServer,
} from './crossServer'
import { CrossSocketType, type CrossTarget } from './crossTarget'
import { sessionPorts } from './ports'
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

  test('is entered once, left, and entered again on the same connection', async () => {
    sessionPorts.registerPushes = (socket) => socket.regMessage({ msgType: '*', execute() {} })
    await enterCross()
    await enterCrossServer(target)
    expect(play.asked('ctr.enter')).toBe(1)
    await leaveCrossServer(target)
    expect(getCrossSocket(target).connected).toBe(false)
    await enterCrossServer(target)
    expect([play.asked('ctr.enter'), player.locked]).toEqual([2, false])
  })

  test('is asked again once it is back', async () => {
    await enterCross()
    getCrossSocket(target).close()
    play.fail('ctr.x', 'empty')
    expect(await crossRequest(target, 'ctr.x')).toMatchObject({ s: 0 })
    expect(events).toEqual(['cross_socket_closed', 'cross_socket_connected'])
  })

  test('that is just letting the player back in can be entered', async () => {
    await enterCross()
    play.fail('ctr.enter', 'delay', { times: 1, ms: 100 })
    getCrossSocket(target).close()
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

  test('without an address is refused', async () => {
    await expect(enterCrossServer({ type: CrossSocketType.worldbossGuild, cId: 1 })).rejects.toThrow()
  })
})
