/*
 * Checks the ways into the pass, and which of its views asks the server for news. Answers are made
 * up per request, told collects what the client sent, and pass lets time go by. Emptying told
 * before a wait leaves just the requests of that wait, which shows whether the map rests or asks.
 * Jumps are replaced, so nobody really travels.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { setServerTime } from '../../core/time/serverClock'
import { YumenPassManager } from '../../models/bosses/yumenPassManager'
import { playTypical } from '../../models/testing'
import { boxNames, testFeature } from '../../ui/featureTest'
import '../../home/bars/chatView'
import '../../models/fillPorts'
import { jumpTo } from '../../world/router/jumpTo'
import { CrossTokenManager } from './index'

vi.mock('../../world/router/jumpTo', { spy: true })
const jump = vi.mocked(jumpTo)

const tables = ['yumen_pass_cross', 'monster', 'item', 'open_level', 'level', 'equip', 'gem', 'param']
const texts = ['moster', 'crosstoken']
const { answers, told, pass } = testFeature('crosstoken', texts, [...tables, 'icon_adjust', 'main_task'])

const NOW = 1_800_000_000

beforeEach(() => {
  setServerTime(NOW)
  playTypical(80, { mainTask: { id: 200, do: 0, pg: 0 }, guide: 2047 } as never)
  // The reset clears calls left by an earlier test, and each jump arrives at once.
  jump.mockReset().mockResolvedValue('arrived')
  const alive = { ms: [], cd: 0, onNum: 0, guild: '', gId: 7 }
  // Every boss that was asked for comes back with the same state. The gId of 7 is also the end of
  // the scene name that the chase expects.
  answers['cr.a'] = ({ id }) => ({ l: id.map((id: number) => ({ id, ...alive })), p: 1, t: '' })
  answers['u.gns'] = () => ({ l: [] })
  // The round began nine seconds ago and is still on, so the pass counts as open.
  const round = { id: 'yumenPass', idx: 1, cId: 1, start: NOW - 9, end: NOW + 900, awardEnd: NOW + 1800 }
  cache.set('Activity.getList', { l: [{ ...round, servers: [1, 2] }], v: 1 })
  ActivityManager.initActMap(true)
})

test('the way back ends once the map stands, also where the server tells nothing', async () => {
  delete answers['cr.a']
  const done = vi.fn()
  await CrossTokenManager.begin(null, done)
  await pass(300)
  expect([done.mock.calls.length, boxNames()]).toEqual([1, ['CrossTokenMainPanel']])
})

test('an invitation shows the boss over the map, which rests until nothing lies over it any more', async () => {
  await CrossTokenManager.begin(61602)
  await pass(300)
  expect(boxNames()).toEqual(['CrossTokenMainPanel', 'CrossTokenBossInfoBox'])
  told.length = 0
  await pass(2100)
  // Just the box asks, and for its own boss. A set is compared because the number of repeats does
  // not matter.
  expect(new Set(told)).toEqual(new Set(['cr.a {"name":"yumenPass","id":[61602]}']))

  // Stands for a ranking that lies over the map. The box goes next, so this alone keeps the map at
  // rest.
  const ranking = on('get_comm_act_rank_show', () => true)
  UI.remove('CrossTokenBossInfoBox')
  told.length = 0
  await pass(2100)
  expect(told).toEqual([])
  ranking.dispose()
  await pass(2100)
  // With nothing above it the map asks again, now for the whole list.
  expect(told).toEqual([expect.stringContaining('"id":[61601,61602')])

  // Whoever leaves the map while a box is on its way finds no other one resting later.
  void CrossTokenManager.openBoss(61601)
  // openBoss has already raised the flag while its box is not there yet. If it stayed up, the next
  // map would never ask.
  UI.clearBox()
  await pass(300)
  expect([boxNames(), YumenPassManager.Instance.isBossInfoOpen]).toEqual([[], false])
})

test('whoever is called while he looks at the map finds the boss over it, if the round has him', async () => {
  await CrossTokenManager.begin()
  await CrossTokenManager.begin(61602)
  await pass(300)
  expect(boxNames()).toEqual(['CrossTokenMainPanel', 'CrossTokenBossInfoBox'])
  UI.remove('CrossTokenBossInfoBox')
  // No boss of the round has the number 1, so begin takes it for 0: the map stays, without a box
  // and with the flag down.
  await CrossTokenManager.begin(1)
  await pass(300)
  expect([boxNames(), YumenPassManager.Instance.isBossInfoOpen]).toEqual([['CrossTokenMainPanel'], false])
})

test('a chase asks where the boss stands before it goes there', async () => {
  await CrossTokenManager.jumpChase({ id: 61603, targetId: 5, chaseType: 1 })
  expect(told).toEqual(['cr.a {"name":"yumenPass","id":[61603]}'])
  // The scene name comes from the model, which is why the request for this boss has to go out
  // first.
  expect(jump).toHaveBeenCalledWith('yumenPass_61603_7', expect.any(Function), 5, true, 1)
})
