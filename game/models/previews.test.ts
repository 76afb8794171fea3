/*
 * Checks two guides that tell the player what comes next: the preview of functions that quests
 * open, and the tasks suggested for the collection. Both read a typical player of level 10 from
 * the cache and compare with small or shared tables. The second test replaces the collection's
 * cached list between its steps, so the order of its steps matters.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../framework/data/cache'
import { setSessionValue } from '../core/session/sessionValues'
import { setTable } from '../core/testing'
import { FightType } from '../shared/fight'
import { bootyGuide } from '../shared/growth/rows/booty'
import { BootyGuideTasks, BootyGuideType } from './arm/bootyGuideTasks'
import { SystemPreviewModel } from './systemPreview'
import { playTypical, useGrowthTables } from './testing'

vi.mock('../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../engine/net/httpRequest', () => ({}))

useGrowthTables()
const preview = (id: number, order: number, value: string, condition = 'taskId') => ({
  id,
  order,
  value,
  condition,
})
// Ids and `order` run against each other on purpose, so a list sorted by id would fail. 1 and 4
// share order 2.
setTable('system_preview', {
  1: preview(1, 2, '5'),
  2: preview(2, 1, '3'),
  3: preview(3, 0, '1'),
  4: preview(4, 2, '1', 'lv'),
})
setTable('booty_guide', bootyGuide)
setTable('achievement', {})

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test('functions show in the order in which quests open them, with what is still to be taken', () => {
  // The current quest is 3: preview 2, with value 3, is open, while preview 1, with value 5, is
  // still locked.
  playTypical(10, { mainTask: { id: 3, do: 0 }, moAwds: [2] })
  const told = SystemPreviewModel.getList().map(({ c, isLock, hasGetAward }) => [c.id, isLock, hasGetAward])
  expect(told).toEqual([
    [2, false, true],
    [1, true, false],
    [4, true, false],
  ])
  expect(SystemPreviewModel.get(3)).toBeUndefined()
})

test('the collection suggests what can be claimed, or else what grows here and has come furthest', () => {
  playTypical(10)
  const own = (l: object[]) => cache.set('Booty.getList', { l })
  // The fields in `more` come last and so override the defaults.
  const entry = (id: number, more = {}) => ({ id, lv: 1, num: 0, special: 0, skip: 0, todayNum: 0, ...more })
  const rowOf = (booty: number) => BootyGuideTasks.getTaskByBootyId(booty)
  // The first grows by levels, the second by treasures that are active.
  own([entry(140801, { skip: 8 }), entry(140802, { skip: 2 })])
  expect([BootyGuideTasks.getFinishTaskId(), BootyGuideTasks.getTaskByModule('world')]).toEqual([
    undefined,
    rowOf(140801),
  ])
  expect(BootyGuideTasks.getTaskByModule('city')).toBe(rowOf(140802))
  expect(BootyGuideTasks.getTaskByModule('group')).toBeUndefined()
  // The fight belongs to the session, not the cache, so it stays set for the rest of this test.
  setSessionValue('in_fight', { cId: 201, fightType: () => FightType.worldboss })
  expect(BootyGuideTasks.getTaskByModule('wb')).toBeUndefined()
  // With `skip` 8 nothing could be claimed; with 5 the same entry can be, and it is now the
  // finished task.
  own([entry(140801, { skip: 5 })])
  expect(BootyGuideTasks.getFinishTaskId()).toBe(rowOf(140801))
  expect(BootyGuideTasks.getTaskByType(BootyGuideType.A)?.length).toBeGreaterThan(0)
  expect([BootyGuideTasks.getTaskByType(9), BootyGuideTasks.getConf(999)]).toEqual([undefined, undefined])
})
