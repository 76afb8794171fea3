/*
 * Tests the lookups for missions, sects, monsters and cards against small tables and a scripted
 * server. Each route's reply is set in answers, and asked records the requests, so a test can tell
 * a remembered card from a fetched one. The modules under test are imported after the mock is
 * declared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { playAs, setTable } from '../testing'

const answers: Record<string, (p: any) => unknown> = {}
const asked: string[] = []
const request = async (route: string, p: object) => {
  asked.push(`${route}${JSON.stringify(p)}`)
  return answers[route]!(p)
}
// Vitest lifts this call to the top of the file, before request exists. The arrow functions look
// it up only when they are called.
vi.mock('../net/requests', () => ({
  // An object is an answer; false stands for a refusal.
  isReply: (outcome: unknown) => typeof outcome === 'object',
  socketRequest: (route: string, p: object) => request(route, p),
  mergedRequest: (route: string, p: object) => request(route, p),
}))

const { getFriendInfo } = await import('../player/playerCards')
const { getMissionGroup, isMissionOnMap, isSameMission } = await import('./missions')
const { getMonsterPower, resetMonsterPower } = await import('./monsterPower')
const { getGroupBrotherInfo, getGroupMissionId, getGroupNpc, NpcPosition } = await import('./sects')

setTable('group', {
  1: { id: 1, map: 1001, npc: [{ npcId: 11 }, { npcId: 12 }] },
  2: { id: 2, map: 1002, npc: [] },
})
setTable('npc', { 11: { id: 11, position: 0 }, 12: { id: 12, position: 102 } })
// Map 5 belongs to no sect, which gives the tests a mission outside every sect's home.
setTable('map', {
  5: { id: 5, groupId: 5 },
  1001: { id: 1001, groupId: 1001 },
  1002: { id: 1002, groupId: 1002 },
})
setTable('mission_region', {
  5: { missionGroup: 5, missionId: [{ missionId: 501 }] },
  1001: { missionGroup: 1001, missionId: [{ missionId: 100101 }, { missionId: 100102 }] },
  1002: { missionGroup: 1002, missionId: [{ missionId: 100201 }, { missionId: 100202 }] },
})
setTable('mission', {
  501: { groupId: 5 },
  100101: { groupId: 1001 },
  100102: { groupId: 1001 },
  100202: { groupId: 1002 },
})
setTable('monster', {
  9: {
    atk: 100,
    def: 10,
    hp: 400,
    lv: 50,
    stage: [{}, {}, { stageAtkRatio: 200, stageDefRatio: 100, stageHpRatio: 100 }],
  },
})

beforeEach(() => {
  put('dispose_game')
  // Emptied so that each test counts its own requests. answers is not reset, so a test has to set
  // the routes it uses.
  asked.length = 0
  playAs({ group: 1 })
})

test('quests speak of the own sect without knowing which it is', () => {
  // For sect 1 the id leads over map and region 1001 to the second mission in the list, 100102.
  expect(isSameMission(199_999, 100_102)).toBe(true)
  expect(isSameMission('100102', 199_999)).toBe(true)
  expect(isMissionOnMap(199_998, 1001)).toBe(true)
  playAs({ group: 2 })
  expect(isSameMission(199_999, 100_102)).toBe(false)
  expect(isSameMission(199_999, 100_202)).toBe(true)
  // Without a sect the id resolves to 0, which matches no real mission.
  playAs({ group: 0 })
  expect(isSameMission(199_999, 100_102)).toBe(false)
  expect(isSameMission(0, undefined)).toBe(false)
  expect(isMissionOnMap(501, '5')).toBe(true)
})

test('a sect is found by its missions, and its people by what they are', () => {
  expect(getGroupMissionId(1)).toBe(100_102)
  expect(getGroupMissionId(1, false)).toBe(100_101)
  expect(getGroupMissionId(0)).toBe(0)
  expect(getMissionGroup(100_202)).toBe(2)
  // Mission 501 leads to map 5, and no sect has that map.
  expect(getMissionGroup(501)).toBeUndefined()
  expect(getGroupNpc(1, NpcPosition.ZhangMen)).toMatchObject({ id: 12 })
  expect(getGroupNpc(2, NpcPosition.ZhangMen)).toBeNull()
})

test("a monster's power keeps the form it was first reckoned in", () => {
  expect(getMonsterPower(9)).toBe(550)
  expect(getMonsterPower(9, 2)).toBe(550)
  // Stage 2 doubles atk from 100 to 200 and leaves def and hp alone, so the extra 400 comes from
  // attack.
  expect(resetMonsterPower(9, 2)).toBe(950)
  expect(getMonsterPower(9)).toBe(950)
})

test('cards are asked for once, and again after a refusal', async () => {
  answers['f.b'] = () => false
  await expect(getFriendInfo(7)).rejects.toBe(false)
  answers['f.b'] = ({ fId }) => ({ i: { uId: fId } })
  expect(await getFriendInfo(7)).toEqual({ i: { uId: 7 } })
  await getFriendInfo(7)
  // The refusal and the first success make two requests; the third call is answered from memory.
  expect(asked).toHaveLength(2)
})

test('the card of a first disciple holds until the sect has another', async () => {
  answers['gp.j'] = () => ({ l: { uId: 3, name: '甲', skin: [], pic: 11 } })
  expect(getGroupBrotherInfo(0)).toBeNull()
  expect(await getGroupBrotherInfo(1)).toEqual({
    uId: 3,
    name: '甲',
    uNa: '甲',
    groupId: 1,
    pic: 11,
    icon: 11,
  })
  answers['gp.j'] = () => ({ l: { uId: 4, name: '乙', skin: [1, 2], pic: 11 } })
  // The server would already name somebody else, but the stored card holds until the event below.
  expect(await getGroupBrotherInfo(1)).toMatchObject({ uId: 3 })
  put('group_bro_change')
  // With a filled skin, neither pic nor icon appears on the card.
  expect(await getGroupBrotherInfo(1)).toEqual({ uId: 4, name: '乙', uNa: '乙', groupId: 1, skin: [1, 2] })
})
