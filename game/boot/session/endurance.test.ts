/*
 * Puts a session through 200 rounds of seeded trouble and demands that it can still be played
 * afterwards. The login flows are replaced by logInUntilIn, so restarts and first logins take the
 * same path, and the loop answers whatever dialog comes up.
 */
import { expect, test } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { startTestServer } from '../../../server/testing'
import { isReloading, reload } from './restart'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

const play = new TestSession(startTestServer, 50)

let flows = 0

/** As the login does it: again until the player is in, unless a restart has begun anew. */
async function logInUntilIn(): Promise<void> {
  // Each call takes a new number. An older loop sees at its next check that it is outdated and
  // stops, so two logins do not go on side by side.
  const flow = ++flows
  SessionManager.inGame = false
  while (flow === flows && !SessionManager.inGame) {
    try {
      await play.logIn()
      await play.manager.initSockets()
      play.manager.setAutoConnect(true)
      SessionManager.inGame = true
    } catch {
      await play.wait(1)
    }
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
    // The fixed seed repeats the same order in each run: 11 becomes 184877, and random(8) then
    // gives 5, so the first round plans no trouble.
    state = (state * 16807) % 2147483647
    return state % end
  }
  const troubles = [
    () => play.fail('socket', 'refuse', { times: random(8) }),
    () => play.fail('socket', 'close', { times: random(3) }),
    () => play.fail('socket', 'blackHole', { times: 1 }),
    () => play.fail('g.enter', 'hang', { times: 1 }),
    () => play.fail('center/login', 'httpStatus', { times: 1 }),
  ]
  for (let i = 0; i < 200; i++) {
    if (!random(8)) troubles[random(troubles.length)]()
    if (random(8)) play.game.server.dropSockets()
    else void reload(!random(2))
    await play.wait(random(5))
    play.player.dialogs.pop()?.answer('yes')
  }
  // The client asks u.y only when it has re-entered by itself, so this shows that comebacks took
  // place and not just restarts.
  expect(play.asked('u.y')).toBeGreaterThan(30)
  play.game.server.faults.clear()
  while (!isPlaying() || isReloading()) {
    play.player.dialogs.pop()?.answer('yes')
    await play.wait(1)
  }
  expect(await getSocket().request({ route: 'u.c', p: { settle: 1, v: '' } })).toMatchObject({ s: 0 })
  // No earlier connection may have left a second player online.
  expect(play.game.server.world.online.size).toBe(1)
})
