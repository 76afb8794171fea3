/*
 * Takes one test session through a level gain, a dropped connection and two restarts in the same
 * page, checking that level, settings and name stay with the right account. The blocks of the
 * single long test build on each other's state, so their order matters. Level rises and bus events
 * are collected in two module-level arrays that the expectations read.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { bus } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { startTestServer } from '../../../server/testing'
import { levelUpPort } from '../../core/flow/levelUps'
import { mergedRequest, socketRequest } from '../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../core/player/gameSet'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { setTable } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { reload } from './restart'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

const play = new TestSession(startTestServer)
const user = singleton(UserInfoService)
const rises: [number, number][] = []
const events: string[] = []
bus.on('*', (event: string) => events.push(event))

beforeEach(() => {
  setTable('kill_title', { 1: { id: 1, killValue1: 0, killValue2: 99 } })
  // Reports the level-up as closed at once, since nobody is there to close it.
  levelUpPort.open = (before, after, closed) => {
    rises.push([before, after])
    closed()
  }
  screens.isOpen = () => false
  // `reload` hands its flag to this port; here it ends in the manager of this very session.
  sessionPorts.resetLogin = (forget) => play.manager.reset(forget)
  // Emptied in place, because the listener and the port keep pushing into these same arrays.
  rises.length = events.length = 0
})

/** Into the game, as far as the player's record. */
async function playAs(name: string): Promise<number> {
  await play.enter(name)
  const { i } = await getSocket().request('u.b')
  cache.set('User.getInfo', { i })
  setServerTime(i.nowTime)
  user.tick()
  return i.uId
}

test('a level gained behind a fight result, a broken connection, and another player in the same page', async () => {
  const lin = await playAs('lin')
  await socketRequest('ac.a')
  user.lockChange(true)
  const { world, host } = play.game.server
  const record = world.players.get(lin)!.i
  // The record goes from level 1 to 6, so a single rise of [1, 6] is expected, not five steps.
  record.lv += 5
  record.sc += 50
  host.tellOthers()
  // The event shows that the change has arrived; the empty list below then means held back, not
  // late.
  await play.until(() => events.includes('user_sc_add'))
  expect(rises).toEqual([])
  user.lockChange(false)
  expect(rises).toEqual([[1, 6]])

  setGameSetValue('news_5', 1)
  play.game.server.dropSockets()
  await play.until(() => !getSocket().connected)
  // Asked while the connection is away, answered once it is back.
  expect(await mergedRequest('u.c')).toMatchObject({ s: 0 })
  await play.until(() => play.asked('g.info'))
  const { name } = user

  await reload(true)
  expect([user.info, getGameSetValue('news_5')]).toEqual([null, 0])
  // From here the list covers both entries that follow: going from level 6 to 1 and back to 6 is a
  // change of player, not a rise.
  rises.length = 0
  const wang = await playAs('wang')
  expect(wang).not.toBe(lin)
  expect([user.info!.lv, getGameSetValue('news_5'), user.name === name]).toEqual([1, 0, false])

  await reload(true)
  await playAs('lin')
  expect([getGameSetValue('news_5'), user.name, rises]).toEqual([1, name, []])
  expect(user.info!.gameData).toMatchObject({ news_5: 1 })
  expect(Math.abs(serverNow() - play.game.server.host.clock.seconds)).toBeLessThan(5)
})
