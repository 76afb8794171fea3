/*
 * Plays fights with tomb bosses against a test server, once in the own tomb and once in the one of
 * several servers. Each test enters, opens a round with run, has a boss found by request and gives
 * the find to the chosen delegate, as the fight panel would. It then compares scene names,
 * connections and the requests in the server's log. The module's tbd outlives a test, so each
 * chooses its delegate anew.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { startTestServer } from '../../../../server/testing'
import { hideBossesOnly } from '../../../../server/testing/tomb'
import { crossRequest, isCrossConnected } from '../../../boot/session/crossServer'
import { TestSession } from '../../../boot/session/testing'
import { ActivityManager } from '../../../core/activity/activityManager'
import { directRequest } from '../../../core/net/requests'
import { setSessionValue } from '../../../core/session/sessionValues'
import { setTable } from '../../../core/testing'
import { setServerTime } from '../../../core/time/serverClock'
import { tombRows } from '../../../shared/growth/rows/tomb'
import type { TombEvent, TombForm } from '../../../shared/tomb'
import { TombData, TombRoutes } from '../data/tombData'
import { chooseDelegate, tbd } from './tombDelegate'

vi.mock('../../../../framework/ui/ui', () => ({ UI: {} }))
// Both forms get the same rows, so a row number means the same boss in either.
setTable('tomb_forbidden_area', tombRows)
setTable('cross_tomb_forbidden_area', tombRows)

const play = new TestSession(() => startTestServer({ residents: 0 }))

/** Rounds that run now; the client has the list. */
async function run(id: TombForm, end = 9999): Promise<void> {
  // The round began 9 seconds ago and by default lasts 9999 seconds from then, so it is running at
  // once.
  const { world, clock, host } = play.game.server
  const start = clock.seconds - 9
  const round = { id, idx: start, cId: 1, start, end: start + end, mapType: 109, acId: 20 }
  host.act(() => {
    world.setActivities([round])
    hideBossesOnly(world, id, round)
  })
  // The client's clock must agree with the server's before the list is read, or the round might
  // not count as running.
  setServerTime(clock.seconds)
  for (const { i } of world.players.values()) i.lv = i.mlv = 80
  cache.set('Activity.getList', await directRequest('ac.a'))
  ActivityManager.initActMap(true)
}

const asked = (route: string) =>
  play.game.server.log.entries().flatMap(({ name, params }) => (name === route ? [params] : []))
const entered = () => asked('ctr.enter').length

test('who has gone to a boss of his guild leaves him there, though another tomb has opened meanwhile', async () => {
  await play.enter()
  await run('tomb')
  const event = await directRequest<TombEvent>('ac.tbfd')
  const scene = Object.assign(chooseDelegate(), { cId: event.id, configId: event.cId })
  const snapshot = await scene.reconnect(true)
  expect([snapshot?.scene, tbd]).toEqual([scene.sceneId(), scene])
  await run('crossTomb')
  expect(TombData.i.isCross()).toBe(true)
  // Nobody has chosen again since the change of form, so tbd is still the own tomb's delegate and
  // leaves the old scene.
  await tbd.leave()
  expect(play.game.server.host.fights.where(snapshot!.ps[0]!.uId!)).toBe('')
})

test('a boss of several servers is fought over the search’s connection, which stays for the map that comes back', async () => {
  await play.enter()
  await run('crossTomb')
  const { baseCrossParams: server } = TombRoutes
  const { enterCrossServer } = await import('../../../boot/session/crossServer')
  await enterCrossServer(server)
  const event = (await crossRequest<TombEvent>(server, 'ctr.tbfd', { gId: 1 }))!
  expect(await TombData.i.reqBoss(event.id)).toBe(true)
  const scene = Object.assign(chooseDelegate(), { cId: event.id, configId: event.cId })
  const { gId } = TombData.i.getBoss(event.id)!
  // Find 5 of row 204 in group 3 would give crossTomb_5:204_3.
  const sceneId = `crossTomb_${event.id}:${event.cId}_${gId}`
  expect((await scene.reconnect(false))?.scene).toBe(sceneId)
  expect([scene.sceneId(), entered()]).toEqual([sceneId, 1])
  await scene.selectTarget(0)
  // Broken in the middle of the fight it comes back for both.
  play.game.server.dropSockets(true)
  // The loss has to be seen first; otherwise the next wait could end at once on the old
  // connection.
  await play.until(() => !isCrossConnected(server))
  await play.until(() => isCrossConnected(server))
  expect((await scene.reconnect(true))?.scene).toBe(sceneId)
  setSessionValue('autoJump', true)
  await scene.leave()
  expect(isCrossConnected(server)).toBe(true)
  // Another server may know its place by nothing else.
  const place = { cId: event.id, name: 'crossTomb' }
  // The delegate's group falls back to 0 without a record, so a real one is demanded here.
  expect(gId).toBeGreaterThan(0)
  expect([asked('m.p')[0], asked('ctr.d'), asked('ctr.b')]).toEqual([
    { scene: sceneId, cId: event.id, gId },
    [{ id: 0, ...place }],
    [{ ...place, gId }],
  ])
  // Nobody comes back to the map by any other way.
  setSessionValue('autoJump', false)
  // With autoJump off, leave asks for the connection to be closed as well.
  await scene.reconnect(false)
  await scene.leave()
  expect([isCrossConnected(server), entered()]).toEqual([false, 2])
})
