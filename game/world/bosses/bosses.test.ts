/*
 * Checks field bosses from the server's replies to what lists show: life and return, rotating
 * bosses, hosting by another server, map cooldowns and reminders. The tests use real config
 * tables, a fake clock and a socket that answers from a table of routes. The boss list is one
 * instance shared by the tests, so ending the session afterwards is what clears its records.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { ActivityManager } from '../../core/activity/activityManager'
import { playAs, setTable } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import mainTask from '../../resource/config/main_task'
import maps from '../../resource/config/map'
import missions from '../../resource/config/mission'
import regions from '../../resource/config/mission_region'
import monsters from '../../resource/config/monster'
import { normalizeBossAward } from './bossAward'
import { isCrossMap, isCrossMission } from './crossHosting'
import { BossState } from './missionBoss'
import { getMapCd, getMissionsByDrop, MissionBossList } from './missionBossList'
import { subscribeRevive } from './reminders'

// Vitest lifts these calls above the imports, so the real network modules are never loaded.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

setTable('main_task', mainTask)
setTable('map', maps)
setTable('mission', missions)
setTable('mission_region', regions)
setTable('monster', monsters)

/**
 * In seconds, like the server's times; the timers below count in milliseconds.
 */
const now = 1_800_000_000
/**
 * Replies by route. A route without an entry is answered with undefined.
 */
const answers: Record<string, any> = {}
/**
 * Requests in order, as the route followed by its parameters in JSON.
 */
const asked: string[] = []
const list = MissionBossList.i
const bossOf = (mission: number, at = 0) => list.getModel(mission)!.getBossList()[at]!

ActivityManager.initialize()

/**
 * Announces a hosting event that began 50 seconds ago and ends in 100, unless the given fields say
 * otherwise. The activity map has to be built again after the cache is set, or the old round would
 * stay in force.
 */
function host(more: object): void {
  const round = {
    id: 'mission',
    idx: 1,
    cId: 1,
    start: now - 50,
    end: now + 100,
    mapType: [1],
    range: [1, 1],
  }
  cache.set('Activity.getList', { l: [{ ...round, ...more }], v: 1 })
  ActivityManager.initActMap(true)
}

beforeEach(() => {
  vi.useFakeTimers()
  // Set after the timers are faked, so that advancing them moves the engine's clock too.
  setClock(() => Date.now())
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p: object }
    asked.push(`${route}${JSON.stringify(p)}`)
    return answers[route]
  })
  setServerTime(now)
  playAs({ mainTask: { id: 20, do: 0 }, lv: 200 })
})

afterEach(() => {
  put('dispose_game')
  cache.reset()
  asked.length = 0
  for (const route of Object.keys(answers)) delete answers[route]
})

test('a boss that nothing is known of counts as alive, a dead one returns a second early', async () => {
  const boss = bossOf(301)
  // An unknown boss gets 100 of 100 hit points. A record counts as real when its maximum is above
  // 100.
  expect(boss).toMatchObject({ isReal: false, isAlive: true, hpPercent: 1, name: '守冢老人' })
  const dead = { cId: 5030, hp: 0, maxHp: 900, nextTime: now + 10, cd: 0 }
  answers['m.e'] = { l: { 301: { id: 301, ms: [dead], cd: now + 9, onNum: 3 } } }
  await list.req([301])
  // The cooldown comes from the mission, now + 9, and not from the 0 in the boss's own record.
  expect(boss).toMatchObject({ isReal: true, state: BossState.dead, hpPercent: 0, onNum: 3, cd: now + 9 })
  // It returns at nextTime - 1, which is now + 9. Its hp is still 0 then, and a living boss
  // without hp is shown as unhurt.
  vi.advanceTimersByTime(9000)
  expect(boss).toMatchObject({ state: BossState.alive, hpPercent: 1 })
})

test('where bosses take turns, the one shows who is there', async () => {
  expect(bossOf(1102).id).toBe(157)
  answers['m.e'] = {
    l: {
      1102: { id: 1102, ms: [{ cId: 156, hp: 5, maxHp: 500 }] },
      2702: { id: 2702, ms: [{ cId: 290, hp: 0, maxHp: 700, nextTime: now + 60 }] },
    },
  }
  await list.req()
  expect(bossOf(1102).id).toBe(156)
  // The server tells of 290, but the list shows its twin 289. The numbers are reduced to 0 or 100
  // of 100, while the time of return is kept.
  expect(bossOf(2702).p).toMatchObject({ cId: 289, hp: 0, maxHp: 100, nextTime: now + 60 })
  answers['m.e'] = { l: {} }
  await list.req([301])
  // A reply to a request for 301 says nothing about 1102, so its boss stays.
  expect(bossOf(1102).id).toBe(156)
  await list.req()
  // Asked without ids, an empty reply puts 1102 back to the boss it had at first, while 2702 still
  // counts as dead.
  expect(bossOf(1102).id).toBe(157)
  expect(bossOf(2702).isAlive).toBe(false)
})

test('players see the maps that their quests have opened, the hardest first', () => {
  playAs({ mainTask: { id: 8, do: 0 }, lv: 5 })
  // Map 3 is listed although its bosses are of level 6 and the player of level 5: the quest opens
  // it.
  expect(list.getWorldMapList().map(({ mapId, bossLv }) => [mapId, bossLv])).toEqual([
    [3, 6],
    [2, 1],
  ])
  expect(getMissionsByDrop(1).map(({ c }) => c.id)).toEqual([202, 201])
  expect(list.checkMapIsCanInto(4, false)).toBe(false)
})

test('another server carries the maps of the right kind and level while the event runs', () => {
  host({ range: [1, 21] })
  expect([201, 601, 301, 1002].map((id) => isCrossMission(id))).toEqual([true, true, false, false])
  expect(isCrossMap(2)).toBe(true)
  // The event still runs, but the narrower range no longer takes in mission 201.
  host({ range: [1] })
  expect(isCrossMission(201)).toBe(false)
  // The range fits again, but the event starts a second from now.
  host({ start: now + 1 })
  expect(isCrossMission(201)).toBe(false)
})

test('maps change servers a moment after the event ends, and whoever hears of it sees the new host', async () => {
  host({ end: now + 30 })
  const model = list.getModel(201)!
  expect(model.isCross).toBe(true)
  answers['cr.a'] = {
    l: { 201: { id: 201, gId: 4, h: 'there', ms: [{ cId: 137, hp: 7, maxHp: 700 }] } },
    p: 1,
    t: 'key',
  }
  await list.req([201], null, true)
  // A hosted mission is asked for by another route than m.e, with the name of the event.
  expect(asked).toEqual(['cr.a{"name":"mission","id":[201]}'])
  expect(model.gId).toBe(4)
  expect(bossOf(201).p.hp).toBe(7)
  expect(cache.get('ServerBoss.getList')).toMatchObject({ p: 1, t: 'key' })

  const seen: boolean[] = []
  // Reads the model inside the event, so the model must have forgotten its old host before this
  // listener hears of the change.
  const listener = on('mission_cross_change', () => seen.push(model.isCross))
  // The change is due at 30,000 + 200 ms. After 30,150 ms nothing may have happened; 100 ms later
  // it has.
  vi.advanceTimersByTime(30_150)
  expect(seen).toEqual([])
  vi.advanceTimersByTime(100)
  listener.dispose()
  expect(seen).toEqual([false])
  // The record came from the other server, and the model now looks among those of its own.
  expect(bossOf(201).isReal).toBe(false)
})

test('who leaves a map in a fight may not come back at once', async () => {
  answers['m.e'] = { l: { 201: { id: 201, ms: [] } } }
  await list.req([201])
  put('map_cd_change', 201, now + 15)
  expect(getMapCd(201)).toBe(now + 15)
  // The mission has no boss record, so the boss counts as unknown and takes its cooldown from the
  // mission.
  expect(bossOf(201).cd).toBe(now + 15)
  expect(getMapCd(301)).toBe(0)
  // Whoever follows a quest has not looked at the list.
  put('map_cd_change', 302, now + 5)
  expect(getMapCd(302)).toBe(now + 5)
  const beforeTheGate = 100_301
  put('map_cd_change', beforeTheGate, now + 9)
  expect(getMapCd(beforeTheGate)).toBe(now + 9)
})

test('reminders are asked for once, by the numbers the server knows', async () => {
  // The ids come as strings here and must still match the numeric ids of the bosses.
  answers['u.gns'] = { l: ['137', '290'] }
  answers['m.e'] = { l: { 2702: { id: 2702, ms: [] } } }
  await list.req([2702])
  const done = vi.fn()
  await list.getRevive(done)
  await list.getRevive(done)
  expect(done).toHaveBeenCalledTimes(2)
  // The second call still runs its callback but sends no new request.
  expect(asked.filter((one) => one.startsWith('u.gns'))).toHaveLength(1)
  expect([bossOf(201), bossOf(2702), bossOf(301)].map(({ isSign }) => isSign)).toEqual([true, true, false])

  answers['u.sns'] = {}
  expect(await subscribeRevive(bossOf(2702), false)).toBe(true)
  // The boss is shown as 289, yet the request has to name 290, the number the server knows.
  expect(asked.at(-1)).toBe('u.sns{"type":"main","bId":290,"isCheck":0}')
  expect(bossOf(2702).isSign).toBe(false)
  // While a quest tells its story, the same boss stands there once more.
  const [twin] = list.getModel(201)!.taskBossList
  // Two separate objects with the same id: a reminder belongs to the id, so changing it through
  // one shows on the other.
  expect(twin).not.toBe(bossOf(201))
  await subscribeRevive(bossOf(201), false)
  expect(twin!.isSign).toBe(false)
  await subscribeRevive(twin!, true)
  expect(bossOf(201).isSign).toBe(true)
})

test('the next player knows nothing of what the last one saw', async () => {
  answers['u.gns'] = { l: [137] }
  answers['m.e'] = { l: { 201: { id: 201, ms: [{ cId: 137, hp: 1, maxHp: 900 }], cd: now + 99 } } }
  await list.req([201])
  await list.getRevive()
  // Ends the session between the two players; records, reminders and cooldowns must all go with
  // it.
  put('dispose_game')
  playAs({ mainTask: { id: 20, do: 0 }, lv: 200 })
  expect(bossOf(201)).toMatchObject({ isReal: false, isSign: false, cd: 0 })
})

test('what a guild and its members won of a boss is shown as one', () => {
  const plain = { id: 1 }
  // Without guild awards the very same object comes back, not a copy.
  expect(normalizeBossAward(plain)).toBe(plain)
  const [a, b, c] = [1, 2, 3].map((propId) => ({ propId, num: 1 }))
  // There is no guildOw, so the owner's list holds just the personal extra.
  expect(normalizeBossAward({ id: 1, guildAwards: [a!], personAwards: [b!], personOw: [c!] })).toMatchObject({
    awds: [a, b],
    ownerAwds: [c],
  })
})
