/*
 * Takes one player through login, entry, a push and a drop within a page, steering the game server
 * through its control calls.
 */
import { expect, test, vi } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { pageGame } from '../../../server/testing/page'
import { deployment, loginListUrls } from '../config/deployment'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'
import { TestPlayer } from './testPlayer'

test('a page logs in, enters, hears pushes and comes back after a drop', async () => {
  const game = pageGame('session')
  const player = new TestPlayer()
  deployment.loginServers.main = game.url
  deployment.userCentre = `${game.url}/user-center/`
  sessionPorts.loginType = () => 'vandok'
  const manager = new SessionManager({ loginList: loginListUrls() })

  await manager.getLoginCenterUrl()
  await manager.initServers({ uName: '林冲😀', uPass: 'secret1' })
  const { uId } = await manager.initSockets()
  expect(await getSocket().request('u.b')).toMatchObject({ i: { uId } })

  const execute = vi.fn()
  getSocket().regMessage({ msgType: 'push.*', execute })
  // The emoji takes two UTF-16 units, so a slip in encoding or decoding would show in the text.
  await game.control({ push: { uId, t: 'push.msg', d: { text: '江湖😀' } } })
  await vi.waitFor(() => expect(execute).toHaveBeenCalledWith({ text: '江湖😀' }, 'push.msg'))

  await game.control({ dropSockets: true })
  // The lock has to be seen first; waiting for its absence alone would succeed before the drop is
  // noticed.
  await vi.waitFor(() => expect(player.locked).toBe(true))
  // Reconnecting begins after a pause of 1.5 seconds, longer than the one second that `waitFor`
  // allows by default.
  await vi.waitFor(() => expect(player.locked).toBe(false), 5000)
  expect(await getSocket().request({ route: 'u.c', p: { settle: 1, v: '' } })).toMatchObject({ s: 0 })
  manager.close()
})
