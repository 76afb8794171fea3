/*
 * Checks which maps and people are marked, and with which kind of mark, for the main quest, the
 * sect's quest and four other badges. Small tables tie quests, missions, maps and npcs together by
 * their ids, and the player's record selects the quest. After a change to that record a test puts
 * the matching event before it reads the badges again. Fake badges take the place of the four that
 * the places watch.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { changePlayer, playAs, setTable } from '../../../core/testing'
import { FunKey } from '../../../shared/funKey'
import { TaskType } from '../../../shared/world/taskType'
import { fakeBadge, showRow } from '../testing'
import { MapRed, NpcRed } from './places'

/**
 * A value of 2 means that a quest is done once its do counter reaches 2.
 */
const quest = (id: number, type: TaskType, more: object) => ({
  id,
  type,
  awards: [{ propId: 1, num: 1 }],
  value: 2,
  ...more,
})

setTable('open_level', { [FunKey.groupTask]: { id: FunKey.groupTask, lv: 1 } })
// Mission 201 belongs to group 20, as map 2 does below; that shared number is how quests 1 and 2
// lead to map 2.
setTable('mission', { 201: { id: 201, groupId: 20 }, 100102: { id: 100102, groupId: 110 } })
setTable('mission_region', {
  110: { id: 110, missionGroup: 110, missionId: [{ missionId: 100101 }, { missionId: 100102 }] },
})
setTable('map', { 2: { id: 2, groupId: 20 }, 4: { id: 4, groupId: 40 }, 1001: { id: 1001, groupId: 110 } })
// The player's group 1 has its home on map 1001, where npc 11 stands at position 102.
setTable('group', { 1: { id: 1, map: 1001, npc: [{ npcId: 11 }] } })
setTable('npc', {
  7: { id: 7 },
  11: { id: 11, group: 1, position: 102, missionId: 100102 },
  32: { id: 32 },
})
// Quests 1 and 2 differ only in their type. Quest 3 names a mission that the table lacks, but the
// position of npc 11. Quest 4 names no place at all, so it serves as having no quest to mark.
setTable('main_task', {
  1: quest(1, TaskType.ClickToFight8, { missionId: 201, npc: 7 }),
  2: quest(2, TaskType.FightNpc2, { missionId: 201, npc: 7 }),
  3: quest(3, TaskType.TalkToNpc1, { missionId: 199_999, position: 102 }),
  4: quest(4, TaskType.RunTime5, {}),
})
setTable('group_task', { 5: quest(5, TaskType.FightNpc2, { missionId: 201, npc: 7 }) })

const sect = fakeBadge('门派')
const master = fakeBadge('门派掌门')
const trial = fakeBadge('验兵')
const arena = fakeBadge('华山论剑')

const play = (mainTask: object, group = 0, groupTask = { index: 0, num: 0, cId: 0 }) =>
  playAs({ uId: 1, lv: 9, group, mainTask: mainTask as never, groupTask })

beforeEach(() => {
  // These badges are made once for all tests, so one left lit would carry over into the next.
  for (const badge of [sect, master, trial, arena]) badge.show(false)
})
afterEach(changePlayer)

/**
 * Folds both facts into one value: false for a dark badge, otherwise its kind.
 */
const kindOf = ({ visible, redType }: { visible: boolean; redType: string }) => visible && redType

test.each([
  ['a fight that comes by a tap', 1, 'task_fight', false],
  ['a fight with somebody', 2, 'task_fight', 'task_fight'],
  ['somewhere else', 4, false, false],
])('the quest marks its map, and whom it is about: %s', (_, id, map, npc) => {
  // Quest 1 names npc 7 as well, but a fight started by a tap marks only the map; quest 2 marks
  // both.
  play({ id, do: 0, pg: 0 })
  expect([kindOf(showRow(MapRed(2))), kindOf(showRow(NpcRed(7)))]).toEqual([map, npc])
})

test('the mark goes when the quest is done, and changes its kind with the next one', () => {
  play({ id: 2, do: 0, pg: 0 }, 1)
  const [map, home, npc] = [showRow(MapRed(2)), showRow(MapRed(1001)), showRow(NpcRed(11))]
  // The counter reaches the quest's value of 2, so the mark goes although the quest is still the
  // current one.
  cache.update({ 'User.getInfo': { i: { mainTask: { do: 2 } } } })
  put('main_task_change')
  expect([map.now, home.now]).toEqual([false, false])
  cache.update({ 'User.getInfo': { i: { mainTask: { '@s.id': 3, '@s.do': 0 } } } })
  put('main_task_change')
  // Quest 3 moves the mark from map 2 to the group's own map and to npc 11, whose position it
  // names.
  expect([map.now, home.now, npc.now]).toEqual([false, true, true])
  expect([home.redType, npc.redType]).toEqual(['task_info', 'task_info'])
})

test("the sect's quest counts while it runs", () => {
  // The main quest marks nothing here, so only the sect's quest 5 can light map 2. At index 9999
  // it does not count; at 3 it does.
  play({ id: 4, do: 0, pg: 0 }, 1, { index: 9999, num: 0, cId: 5 })
  expect(showRow(MapRed(2)).visible).toBe(false)
  play({ id: 4, do: 0, pg: 0 }, 1, { index: 3, num: 0, cId: 5 })
  expect(kindOf(showRow(MapRed(2)))).toBe('task_fight')
})

test('without a quest places and people tell what else waits there, to members of the sect alone', () => {
  play({ id: 4, do: 0, pg: 0 }, 1)
  const rows = [MapRed(1001), MapRed(2), MapRed(4), NpcRed(11), NpcRed(32)]
  const shown = rows.map((row) => showRow(row))
  expect(shown.some(({ now }) => now)).toBe(false)
  // All four are lit together, so the test shows which places respond at all, not which badge each
  // one follows.
  for (const badge of [sect, master, trial, arena]) badge.show(true)
  expect(shown.map(({ now }) => now)).toEqual([true, false, true, true, true])
  cache.update({ 'User.getInfo': { i: { '@s.group': 0 } } })
  put('user_group_change')
  // Out of the group, its home map 1001 and npc 11 go dark, while map 4 and npc 32 stay lit
  // because they don't depend on membership.
  expect(shown.map(({ now }) => now)).toEqual([false, false, true, false, true])
})
