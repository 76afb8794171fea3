/*
 * Checks that a player follows a map when it changes servers: an event hosts it elsewhere for a
 * while, `main_301` becomes `mission_301_1`, and afterwards it comes home. `hostSecretly` changes
 * the server alone, `host` also lets the client know, and the tests compare where the server has
 * the player with the scenes that the client showed. The screen is replaced by `chapters`, which
 * notes each scene in `places` and keeps its delegate in the session. Both outlive a test, so
 * `beforeEach` empties them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../framework/data/cache'
import { getSocket } from '../../framework/net/socket'
import { on, put } from '../../framework/runtime/events'
import { control, startTestServer } from '../../server/testing'
import { TestSession } from '../boot/session/testing'
import { ActivityManager } from '../core/activity/activityManager'
import { openerPorts } from '../core/openers/openerPorts'
import { setSessionValue } from '../core/session/sessionValues'
import { setTable } from '../core/testing'
import { serverNow, setServerTime } from '../core/time/serverClock'
import mainTask from '../resource/config/main_task'
import maps from '../resource/config/map'
import missions from '../resource/config/mission'
import regions from '../resource/config/mission_region'
import { EntryRefusal, FightHeadType, type FightSnapshot } from '../shared/fight'
import { crossMissionDelegate } from './delegates/crossMissionDelegate'
import type { WorldBossMapDelegate } from './delegates/missionMapDelegate'
import { standingIn } from './delegates/standingIn'
import { jumpTo } from './router/jumpTo'

vi.mock('../../framework/ui/ui', () => ({ UI: { clearBox: () => {} } }))
vi.mock('../ui/views/touchLock', () => ({}))
vi.mock('./firstView/firstViewMissionEntrance', () => ({
  FirstViewMissionEntrance: { hasShow: () => true },
}))

setTable('main_task', mainTask)
setTable('map', maps)
setTable('mission', missions)
setTable('mission_region', regions)

const play = new TestSession(() => startTestServer({ residents: 0 }))
const places: string[] = []
/** In place of the fight's screen: it only enters and leaves. */
const chapters = {
  showMainFightPanel(_group: number, { scene }: FightSnapshot, delegate: WorldBossMapDelegate) {
    places.push(scene!)
    setSessionValue('in_fight', delegate)
  },
}
// The delegate leaves first and is dropped from the session afterwards; the scene is announced as
// left only once both are done.
on('fight_force_leave', async () => {
  await standingIn()!.leave()
  setSessionValue('in_fight', null)
  put('leave_fight_scene')
})

let uId: number
beforeEach(async () => {
  openerPorts.findBundle = (name) => (name === 'scenes/chapters' ? async () => chapters : undefined)
  places.length = 0
  setSessionValue('in_fight', null)
  await play.enter('wanderer')
  const { i } = await getSocket().request('u.b')
  uId = i.uId
  cache.set('User.getInfo', { i })
  setServerTime(i.nowTime)
  control(play.game.server, { player: { uId, grow: 30, set: { mainTask: { id: 30, do: 0 } } } })
})
afterEach(() => control(play.game.server, { activities: [] }))

/** Maps of these levels change hands, and the player has not heard of it. */
function hostSecretly(from: number, to: number): void {
  // Both offsets count from now: -10 and 1000 make an event that is running, -2000 and -1000 one
  // that is over. As `awardEnd` equals `end`, nothing of it lasts longer.
  const now = serverNow()
  const round = { id: 'mission', idx: 1, cId: 1, start: now + from, end: now + to, awardEnd: now + to }
  control(play.game.server, { activities: [{ ...round, range: [1, 50], mapType: [1, 2, 3, 4] }] })
}

async function host(from: number, to: number): Promise<void> {
  hostSecretly(from, to)
  // The new list is cached before `initActMap` runs, and the change is announced last, when the
  // client's activities are up to date.
  cache.set('Activity.getList', await getSocket().request('ac.a'))
  ActivityManager.initActMap(true)
  put('mission_cross_change')
}
const where = () => play.game.server.host.fights.where(uId)

test('a map moves to another server under the player, and back', async () => {
  jumpTo('main_301')
  await play.until(() => where() === 'main_301')
  await host(-10, 1000)
  jumpTo('main_301')
  await play.until(() => places.includes('mission_301_1'))
  const scene = standingIn()!
  expect([scene.isCross(), scene.sceneId()]).toEqual([true, 'mission_301_1'])
  await expect(getSocket().request({ route: 'm.a', p: { cId: 301 } })).rejects.toMatchObject({
    status: EntryRefusal.moved,
  })

  // To the other level it goes over the same connection.
  await scene.leave(false)
  expect(where()).toBe('')
  scene.cId = 302
  expect(await scene.reconnect(true)).toMatchObject({ scene: 'mission_302_1' })
  // The second map was entered without another `ctr.enter`, so `leave(false)` had kept the
  // connection.
  expect(play.asked('ctr.enter')).toBe(1)

  await host(-2000, -1000)
  jumpTo('main_301')
  await play.until(() => places.length === 3)
  // `mission_302_1` is absent because `reconnect` was called on the delegate directly and showed
  // no screen.
  expect(places).toEqual(['main_301', 'mission_301_1', 'main_301'])
})

test('who fights on a map when it changes servers goes along, and back', async () => {
  expect(await jumpTo('main_301')).toBe('arrived')
  for (const [from, to, place] of [
    [-10, 1000, 'mission_301_1'],
    [-2000, -1000, 'main_301'],
  ] as const) {
    // Maps change hands for hours: whoever fled from this one before may be back.
    play.game.server.clock.advance(20_000)
    const { ms } = (await standingIn()!.reconnect(false))!
    // A monster is picked and the server runs on for a moment, so that the player is in a fight
    // when the map moves.
    await standingIn()!.selectTarget(ms.find(({ type }) => type === FightHeadType.Monster)!.id as number)
    play.game.server.clock.advance(500)
    play.game.server.host.goOn()
    await host(from, to)
    expect(await jumpTo('main_301')).toBe('arrived')
    expect([where(), standingIn()!.sceneId()]).toEqual([place, place])
  }
})

test('whoever asks the wrong server for a map goes on to the right one', async () => {
  hostSecretly(-10, 1000)
  expect(await jumpTo('main_301')).toBe('arrived')
  // There is one entry in `places`: asking the server that no longer has the map never led to a
  // screen.
  expect([places, where()]).toEqual([['mission_301_1'], 'mission_301_1'])
  expect(await jumpTo('home')).toBe('arrived')
  // Now the mistake is the other way round: the client still takes the map to be hosted elsewhere.
  hostSecretly(-2000, -1000)
  put('fight_force_leave', true)
  await play.until(() => !standingIn())
  expect(await jumpTo('main_301')).toBe('arrived')
  expect([places, where()]).toEqual([['mission_301_1', 'main_301'], 'main_301'])
  expect(crossMissionDelegate.isCrossConnected()).toBe(false)
})

test('a map whose server is gone can be left', async () => {
  await host(-10, 1000)
  jumpTo('main_301')
  await play.until(() => places.length)
  const scene = standingIn()!
  const left: string[] = []
  // New connections are refused before the old one is cut, otherwise the client could simply
  // connect again.
  play.fail('socket', 'refuse')
  control(play.game.server, { dropSockets: 'cross' })
  await play.until(() => !crossMissionDelegate.isCrossConnected())
  void scene.leave(false).then(() => left.push('level'))
  await play.until(() => left.length)
  // Also once the player has been told.
  await scene.leave()
  // The same session serves the other tests, so the faults must not stay.
  play.game.server.faults.clear()
})
