/*
 * Tests how rewardable tasks are picked and ordered, and when an offer bought to be paid back asks
 * for attention. Small made-up tables are set once for all tests, while each test puts its own
 * server records into the cache and reads them back through the models. Later steps of a test
 * patch those records or set marks, so the expectations within one test depend on their order.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { localStorage } from '../../../engine/host/storage'
import { cache } from '../../../framework/data/cache'
import { setGameSetValue } from '../../core/player/gameSet'
import { changePlayer, playAs, setTable, testClock } from '../../core/testing'
import { FunKey } from '../../shared/funKey'
import { FreeBuyRedHelper } from '../offers/freeBuyRed'
import { useGrowthTables } from '../testing'
import { AchievementModel } from './achievementModel'
import { DailyTaskModel, WeeklyTaskModel } from './periodTasks'
import { SevenDayTaskBoxModel } from './sevenDayBoxes'
import { SevenDayTaskAgainModel, SevenDayTaskModel } from './sevenDayTasks'

// Vitest hoists these calls above the imports, so the models load against empty network modules.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
const awards = [{ propId: 101, num: 1 }]
const task = (id: number, taskId: number, more = {}) => ({ id, taskId, value: '2', awards, ...more })
// Tasks 1 to 3 share taskId 7 and compete for one place in the list; 101 and 102 share 100 but are
// both expected to show.
setTable('daily_task', {
  1: task(1, 7),
  2: task(2, 7),
  3: task(3, 7),
  4: task(4, 8, { openId: FunKey.shop }),
  5: task(5, 9, { value1: 'lv', value: '30' }),
  101: task(101, 100),
  102: task(102, 100),
})
// Three steps of one branch at 10, 20 and 30, the last with isShow 0, and a single step that
// counts the player's level.
setTable('achievement', {
  11: { id: 11, aId: 1, branch: 1, value: '10', value1: 'deed', isShow: 1, awards },
  12: { id: 12, aId: 1, branch: 1, value: '20', value1: 'deed', isShow: 1, awards },
  13: { id: 13, aId: 1, branch: 1, value: '30', value1: 'deed', isShow: 0, awards },
  21: { id: 21, aId: 2, branch: 1, value: '5', value1: 'lv', isShow: 1, awards },
})
const day = (id: number, group: number, more = {}) => ({
  id,
  day: Math.floor(id / 100),
  group,
  activity_name: 'x',
  value: '1',
  value1: 'battle',
  awards,
  ...more,
})
// The day follows from the id: 104 gives 1 and 201 gives 2. Row 104 has no activity_name and is
// alone in group 3, so that group can vanish as a whole.
setTable('sevenday_task', {
  101: day(101, 1),
  102: day(102, 1, { value: '9' }),
  103: day(103, 2, { value1: 'equipUseingLv', value: '10' }),
  104: day(104, 3, { activity_name: undefined }),
  201: day(201, 4),
})
setTable('sevenday_task_box', {
  1: { id: 1, integration: 50, awards: [...awards, { propId: 102, num: 1, platform: 77 }] },
})
// Level 99 is out of reach for the level 10 player below, which keeps daily task 4 locked.
setTable('open_level', { [FunKey.shop]: { id: FunKey.shop, lv: 99 } })

/**
 * Each tuple is id, progress and, if given, 1 for a reward already taken; left out, it counts as
 * unclaimed.
 */
const records = (...done: [cId: number, num: number, award?: number][]) => ({
  l: done.map(([cId, num, award = 0]) => ({ cId, num, award })),
})
const ids = (models: { cId: number }[]) => models.map(({ cId }) => cId)

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  cache.reset()
  playAs({ uId: 1, lv: 10, mlv: 10, fp: 5, equip: {} })
})

test('of each daily task the step shows that the player is at, and claimed ones go last', () => {
  cache.set('DailyTask.getList', records([1, 2, 1], [2, 0], [3, 0], [4, 0], [5, 0], [101, 0], [102, 0]))
  // Of group 7, task 1 is claimed at 3e7 + 1, while 2 and 3 are open at 1e7 + 2 and 1e7 + 3, so 2
  // stands for the group.
  expect(ids(DailyTaskModel.getList())).toEqual([2, 4, 5, 101, 102])
  expect(DailyTaskModel.getList(true)).toHaveLength(7)
  const by = (id: number) => DailyTaskModel.getById(id)!
  // Locked ones stand between the open and the claimed; a condition counts by itself.
  expect([1, 2, 4].map((id) => by(id).sort)).toEqual([3e7 + 1, 1e7 + 2, 2e7 + 4])
  // The record says 0, yet the progress is 10: an lv condition reads the player's level, still
  // short of 30.
  expect([by(5).num, by(5).canGet]).toEqual([10, false])
  // Progress 2 meets the target of 2, so the sort value drops from 1e7 + 2 to the bare id.
  cache.update({ 'DailyTask.getList': { l: { '@f_cId_@2': { '@s.num': 2 } } } })
  expect([by(2).sort, by(2).canGet]).toEqual([2, true])

  cache.update({ 'DailyTask.getList': { l: { '@f_cId_@2': { '@s.award': 1 } } } })
  // The mark belongs to the group, not to one task: it was set for 7 and moves task 3, which
  // cannot be claimed.
  DailyTaskModel.setEndSort(7)
  const shown = DailyTaskModel.getList().find(({ taskGroup }) => taskGroup === 7)!
  expect([shown.cId, shown.sort]).toEqual([3, 4e7])
  DailyTaskModel.resetEndSort()
  expect(ids(DailyTaskModel.getList())).toContain(3)
  expect([DailyTaskModel.getEndSort(7), WeeklyTaskModel.getList()]).toEqual([undefined, []])
  // A model hands out its own copy of the awards; changing it must not reach the table's rows,
  // which all share one array.
  by(2).awards[0]!.num = 99
  expect(awards[0]!.num).toBe(1)
})

test('achievements have no progress before it is fetched, and share it within a branch', () => {
  const shown = () => ids(AchievementModel.getTypeList())
  expect([shown(), AchievementModel.getById(12)!.num]).toEqual([[11, 21], 0])
  cache.set('Achieve.getList', {
    l: [
      { aId: 1, bId: 1, num: 15, awardIds: [{ id: 11 }] },
      { aId: 2, bId: 1, num: 0, awardIds: [] },
    ],
  })
  // With 15 done, step 11 is claimed and gives way to 12, which shows the same 15 against its
  // target of 20.
  expect([shown(), AchievementModel.getById(12)!.num]).toEqual([[12, 21], 15])
  // The server's 0 is passed over for the player's level 10, which meets the target of 5.
  expect(AchievementModel.getById(21)).toMatchObject({ num: 10, canGet: true, sort: 21, day: 2 })
  expect(ids(AchievementModel.getTypeDetailList(1))).toEqual([11, 12])
  // Here the mark is set by the achievement's own id, unlike the daily tasks with their group.
  AchievementModel.setEndSort(11)
  expect(AchievementModel.getById(11)!.sort).toBe(3e7)
})

test('seven days show one step of each named group', () => {
  cache.set('SevenDayTask.getList', records([101, 1, 1], [102, 0], [103, 0], [104, 0], [201, 0]))
  expect(SevenDayTaskModel.getTaskGroups()).toEqual([1, 2, 4])
  expect([ids(SevenDayTaskModel.getShowList(1)), ids(SevenDayTaskModel.getList(2))]).toEqual([
    [102, 103],
    [201],
  ])
  // The target of this condition is 6, not the 10 in the row's value.
  expect(SevenDayTaskModel.getById(103)!.maxNum).toBe(6)
  cache.update({ 'SevenDayTask.getList': { l: { '@f_cId_@102': { '@s.award': 1 } } } })
  // With both steps of group 1 claimed, the later one stays as its face instead of the group
  // vanishing.
  expect(ids(SevenDayTaskModel.getShowList(1))).toEqual([102, 103])
  cache.set('SevenDayBox.getList', { l: [{ cId: 1, award: 1 }] })
  // toMatchObject compares array lengths, so this also proves that the award for platform 77 is
  // left out.
  expect(SevenDayTaskBoxModel.getList()).toMatchObject([{ integration: 50, award: 1, awards }])
  // Its design comes with the activity.
  cache.set('SevenDayTaskAgain.getList', records([1, 1]))
  expect(SevenDayTaskAgainModel.getTaskGroups()).toEqual([])
})

test('what was bought to be paid back calls while there is something to draw or to look at', () => {
  vi.spyOn(localStorage, 'setItem').mockReturnValue(true)
  testClock.set(1000)
  const row = (status: 0 | 1 | 2, rebate = 0) => ({ id: 5, status, rebate })
  const { btnRed, tabRed } = FreeBuyRedHelper
  // Only status 1 calls, and only once the rebate time has come: at clock 1000 a rebate of 1000
  // counts, 1001 does not.
  expect([row(1), row(1, 1001), row(1, 1000), row(0), row(2)].map(btnRed)).toEqual([
    true,
    false,
    true,
    false,
    false,
  ])
  expect([row(0), row(2)].map(tabRed)).toEqual([true, false])
  // Text that does not parse, and JSON that is no object, both have to read as nothing looked at
  // yet.
  for (const broken of ['{', 'null', '7']) {
    setGameSetValue('freeBuyDailyMap', broken)
    expect(tabRed(row(0))).toBe(true)
  }
  // An entry for id 5 silences the offer at status 0, but not the rebate that can be drawn.
  setGameSetValue('freeBuyDailyMap', '{"5":1}')
  expect([row(0), row(1, 1001), row(1)].map(tabRed)).toEqual([false, false, true])
})
