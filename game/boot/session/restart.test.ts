/*
 * Exercises the restart inside the page: what it waits for, which login flow it ends in, and that
 * faults on the way do not stop it. The two flows are replaced by functions that note a word in a
 * shared array, while the reset goes to the session's manager. The last test takes the other way
 * out, where the page itself is reloaded.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { getSocket } from '../../../framework/net/socket'
import { on } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { startTestServer } from '../../../server/testing'
import { disposeLimit, disposeLimitStep, reload, showDisconnect } from './restart'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

const play = new TestSession(startTestServer)
const { player } = play
const { events } = player

describe('starting over', () => {
  const flows: string[] = []

  beforeEach(() => {
    flows.length = 0
    sessionPorts.loginFlow = async () => void flows.push('login')
    sessionPorts.reLoginFlow = async () => void flows.push('again')
    sessionPorts.resetLogin = (forget) => play.manager.reset(forget)
  })

  test('waits for those who need longer to let go, but not for ever', async () => {
    await play.enter()
    // Two announcements for one event, so the restart needs two calls of `disposeLimitStep` to go
    // on.
    const listener = on('dispose_game', () => {
      disposeLimit()
      disposeLimit()
    })
    const first = reload()
    // Returns at once because a restart is under way, and adds no flow of its own.
    await reload()
    disposeLimitStep()
    await play.wait(1)
    expect(flows).toEqual([])
    disposeLimitStep()
    await first
    expect([flows, getSocket().connected, !!play.manager.serverInfo]).toEqual([['again'], false, true])
    // The listener announces two again and nobody reports back this time, so the restart goes on
    // when the ten-second limit runs out.
    await reload(true)
    expect([flows, play.manager.serverInfo]).toEqual([['again', 'login'], undefined])
    listener.dispose()
  })

  test('leads to the login whatever fails on the way', async () => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {})
    const listener = on('dispose_game', () => {
      throw new Error('a feature')
    })
    const reset = vi.spyOn(DataCenter, 'reset').mockImplementation(() => {
      throw new Error('a model')
    })
    await play.enter()
    await reload(true)
    listener.dispose()
    reset.mockRestore()
    // Two reports, one for the listener's fault and one for the model's; neither kept the login
    // flow from starting.
    expect([flows, report.mock.calls.length]).toEqual([['login'], 2])
  })

  test('begins with the login where the game had not begun', async () => {
    await play.logIn()
    // Not asked to forget, yet it starts afresh, because `SessionManager.inGame` is not set after
    // a mere login.
    await reload()
    expect(flows).toEqual(['login'])
  })

  test('lets the same or another player in again', async () => {
    for (const name of ['lin', 'wang', 'lin']) {
      await play.logIn(name)
      await play.manager.initSockets()
      SessionManager.inGame = true
      await reload(true)
    }
    expect(play.asked('g.enter')).toBe(3)
    expect(player.dialogs).toEqual([])
  })

  test("is the page's business once the session is over for good", async () => {
    const reloadPage = vi.fn()
    await play.enter()
    vi.spyOn(platformPort, 'getPlatComp').mockReturnValue({ reload: reloadPage })
    showDisconnect()
    await play.until(() => !getSocket().connected)
    player.dialogs[0].answer('yes')
    await play.until(() => reloadPage.mock.calls.length)
    // The event belongs to a drop that is being made good, so its absence shows that nothing tried
    // to reconnect.
    expect(events).not.toContain('socket_closed')
  })
})
