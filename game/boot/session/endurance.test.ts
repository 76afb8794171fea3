import { expect, test } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { startTestServer } from '../../../server/testing'
import { sessionPorts } from './ports'
import { isReloading, reload } from './restart'
import { SessionManager } from './sessionManager'
import { TestSession } from './testing'

const play = new TestSession(startTestServer)

/** As the login does it: again until the player is in. */
async function logInUntilIn(): Promise<void> {
  SessionManager.inGame = false
  const { manager } = play
  try {
    await play.logIn()
    await manager.initSockets()
    SessionManager.inGame = true
  } catch {
    await play.wait(1)
    await logInUntilIn()
  }
}

const isPlaying = () => SessionManager.inGame && getSocket().connected && !play.player.locked

test('200 drops, refusals, silences and restarts in any order end in a working session', async () => {
  sessionPorts.loginFlow = logInUntilIn
  sessionPorts.reLoginFlow = logInUntilIn
  sessionPorts.resetLogin = (forget) => play.manager.reset(forget)
  await logInUntilIn()
  let state = 11
  const random = (end: number) => {
    state = (state * 16807) % 2147483647
    return state % end
  }
  const troubles = [
    () => play.game.server.dropSockets(),
    () => play.fail('socket', 'refuse', { times: 1 + random(8) }),
    () => play.fail('socket', 'close', { times: 1 + random(8) }),
    () => play.fail('socket', 'blackHole', { times: 1 }),
    () => play.fail('g.enter', 'hang', { times: 1 }),
    () => play.fail('center/login', 'httpStatus', { times: 1 }),
    () => void reload(!random(2)),
  ]
  for (let i = 0; i < 200; i++) {
    troubles[random(troubles.length)]()
    await play.wait(random(3))
    play.player.dialogs.pop()?.answer('yes')
  }
  play.game.server.faults.clear()
  while (!isPlaying() || isReloading()) {
    play.player.dialogs.pop()?.answer('yes')
    await play.wait(1)
  }
  expect(await getSocket().request({ route: 'u.c', p: { settle: 1, v: '' } })).toMatchObject({ s: 0 })
  expect(play.game.server.world.online.size).toBe(1)
}, 60_000)
