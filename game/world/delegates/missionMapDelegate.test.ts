/*
 * Checks the map delegates against the game's real tables, with a stubbed socket and a clock set
 * by hand. Each test starts in mission 201 at time 1000 with main quest 3. Requests end up as
 * strings in one shared list, so both their content and their order can be compared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { getSocket } from '../../../framework/net/socket'
import { screens } from '../../core/session/screens'
import { playAs, setTable, testClock, useTexts } from '../../core/testing'
import missions from '../../resource/config/mission'
import regions from '../../resource/config/mission_region'
import worldboss from '../../resource/config/worldboss'
import { missionRecords } from '../bosses/missionRecords'
import { cityDelegate } from './cityDelegate'
import { MissionMapDelegate, WorldBossMapDelegate } from './missionMapDelegate'

// Vitest lifts these calls above the imports, so the delegates load with empty modules in place of
// the network ones.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

// Expected names, prices and places below come from these rows; a change in the tables can change
// them.
setTable('mission', missions)
setTable('mission_region', regions)
setTable('worldboss', worldboss)

const sent: string[] = []
const map = new WorldBossMapDelegate()

beforeEach(() => {
  useTexts()
  testClock.set(1000)
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p: object }
    // Route and parameters are joined into one string, so the order of keys counts, and keys whose
    // value is undefined vanish.
    sent.push(`${route}${JSON.stringify(p)}`)
    return { ms: [], ps: [] } as any
  })
  playAs({ mainTask: { id: 3, do: 0 } })
  map.cId = 201
  sent.length = 0
})

test('whoever is chased is told once, and stays the first target until he is lost', async () => {
  // The first delegate takes `true` as a direct request, the second ignores it; what is sent must
  // be the same.
  for (const delegate of [map, Object.assign(new MissionMapDelegate(), { cId: 201 })]) {
    Object.assign(delegate, { target: 7, btype: 1 })
    await delegate.reconnect(true)
    expect(delegate.targetId()).toBe(7)
    await delegate.reconnect()
    // `splice(0)` also empties the list, so the second delegate starts with none of the first
    // one's requests.
    expect(sent.splice(0)).toEqual(['m.a{"cId":201,"fUid":7,"btype":1}', 'm.a{"cId":201}'])
  }
  Object.assign(map, { target: 7 })
  await map.reconnect()
  // The entry before moved 7 from `target` to `target_clone`; losing him clears that one.
  map.targetLose()
  expect(map.targetId()).toBeNull()
})

test('the number of a mission tells the level, its row who stands where', () => {
  // 201 ends in 01, the outer level, so its other level is 202; 1102 ends in 02 and leads back to
  // 1101.
  expect([map.isOut(), map.isIn(), map.getSwitchId(), map.isMoveScene]).toEqual([true, false, 202, true])
  map.cId = 1102
  expect([map.isOut(), map.isIn(), map.getSwitchId()]).toEqual([false, true, 1101])
  expect(map.isTopBoss({ cId: 157 })).toBe(true)
  expect(map.isTopBoss({ cId: 5112 })).toBe(false)
  expect(map.getBossPos(5112)).toEqual({ x: 0, y: 0 })
  map.cId = 701
  // The region of 701 does not have exactly two missions, so the view has nothing to move between.
  expect(map.isMoveScene).toBe(false)
  map.cId = 2702
  // Who stands for the boss takes his place.
  expect(map.getBossPos(1)).toEqual({ x: 0, y: -40 })
})

test('a map says what it is: its name, its story, its rules', () => {
  // Quest 3 falls into this map's story and adds the suffix; asking for the full name leaves it
  // out, and so does quest 8.
  expect([map.name(), map.name(true)]).toEqual(['枫桥渡口(剧情中)', '枫桥渡口'])
  playAs({ mainTask: { id: 8, do: 0 } })
  expect(map.name()).toBe('枫桥渡口')
  expect([map.canFightUser(), map.maxRebornTime(), map.cost(), map.costId()]).toEqual([0, 0, 10, 108])
  map.cId = 202
  expect([map.canFightUser(), map.maxRebornTime()]).toEqual([0, 3])
  expect(map.plots('random').length).toBe(2)
  // For a kind other than "random" the id must match: 5023 has a line for being hit, 1 has none.
  expect(map.plots('hit', 5023)).toHaveLength(1)
  expect(map.plots('hit', 1)).toEqual([])
  expect(map.res()).toBe('bg_main_fight_1_jpg')
  const name = 'bg_mission_202_jpg'
  // As soon as the resource is known, the map's own picture replaces the common one.
  resources.addEntry({ name, url: name, type: 'image', root: '' })
  expect(map.res()).toBe(name)
})

test('a map that was left in a fight keeps the player out for a while', () => {
  const tips: string[] = []
  screens.tooltip = (text) => void tips.push(text)
  expect(map.cding(201)).toBe(false)
  // The wait ends at 1007 and the clock stands at 1000, hence 7 seconds in the tip. At 1007 itself
  // the way is free again.
  missionRecords(false)[201] = { id: 201, ms: [], cd: 1007 }
  expect(map.cding(201)).toBe(true)
  expect(tips).toEqual(['7秒后才可再次进入'])
  testClock.set(1007)
  expect(map.cding(201)).toBe(false)
})

test('the city finds its own mission', async () => {
  // No `cId` is set here: the city must come to 200003 by itself.
  await cityDelegate.reconnect()
  expect(sent).toEqual(['m.a{"cId":200003}'])
  expect(cityDelegate.sceneId()).toBe('main_200003')
})
