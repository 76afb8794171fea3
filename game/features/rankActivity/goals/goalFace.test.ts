/*
 * Tests which label, action and counts a goal shows, and in which order goals are listed. Each
 * test stores an activity record through play() and then asks goalFace or goalOrder, which read
 * the progress from the shared RushTopAchieveData. That object is pointed at the 'guildExpRank'
 * model before each test, so the record must carry the same id.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { singleton } from '../../../../framework/runtime/singleton'
import { ActivityManager } from '../../../core/activity/activityManager'
import { changePlayer, playAs, testClock } from '../../../core/testing'
import { RushTopAchieveData } from '../../../models/rushTop/rushTopAchieveData'
import { RushTopManager } from '../../../models/rushTop/rushTopManager'
import { RushTopTaskType as Kind, type TaggedRow } from '../../../shared/goals'
import { goalFace, goalOrder } from './goalFace'

beforeEach(() => {
  changePlayer()
  playAs({ uId: 7 })
  // Time 100 lies between the start at 1 and the end at 900 that play() gives the activity.
  testClock.set(100)
  singleton(RushTopAchieveData).rushTopData = singleton(RushTopManager).getModel('guildExpRank')
})

/**
 * The record is spread last, so a test can also override the times or the id. The map is built
 * after the cache is set, because it has to take in the new list.
 */
function play(record: object): void {
  const times = { open: 1, start: 1, end: 900, awardStart: 900, awardEnd: 999 }
  cache.set('Activity.getList', { l: [{ id: 'guildExpRank', idx: 1, cId: 1, ...times, ...record }], v: 1 })
  ActivityManager.initActMap(true)
}

const goal = (taskType: Kind, more: object = {}): TaggedRow => ({ id: 1, taskType, value: 5, ...more })

// The expected values are label, action, count and target. With 9 recharged, a goal with person 1
// and nums 3 shows 1 of 3, as members are counted; without either field it shows 9 of 5 and can be
// claimed.
test.each([
  [{ achieveNum: 4 }, goal(Kind.limitTask), ['activity@btnTip', undefined, 4, 5]],
  [{ achieveNum: 5 }, goal(Kind.limitTask), ['main@awd', 'claim', 5, 5]],
  [{ achieveNum: 5, l: [{ id: 1, award: 1 }] }, goal(Kind.limitTask), ['main@awded', undefined, 5, 5]],
  [
    { rechargeNum: 9, rl: [{ id: 1, award: 0, person: 1 }] },
    goal(Kind.limitRecharge, { nums: 3 }),
    ['main@look', 'look', 1, 3],
  ],
  [{ rechargeNum: 9, rl: [{ id: 1, award: 0 }] }, goal(Kind.limitRecharge), ['main@awd', 'claim', 9, 5]],
  [{ adl: [{ id: 1, award: 0, person: 2 }] }, goal(Kind.limitadvertising, { nums: 3 }), ['', 'watch', 2, 3]],
  [{ multiAchieveNum: { pvp: 6 } }, goal(Kind.multiLimitTask, { type: 'pvp' }), ['main@awd', 'claim', 6, 5]],
])('with %j the goal %j shows %j', (record, row, shown) => {
  play(record)
  const { label, act, count, target } = goalFace(row)
  expect([label, act, count, target]).toEqual(shown)
})

test('what can be bought says how often, until nothing is left', () => {
  const offer = goal(Kind.limitBuy, { maxTimes: 3 })
  // Two of three are bought, so 3 - 2 = 1 is left; the third purchase below leaves 0.
  play({ bl: [{ id: 1, award: 0, buyNum: 2 }] })
  expect(goalFace(offer)).toMatchObject({ left: 1, act: 'buy', isDone: false })
  play({ bl: [{ id: 1, award: 0, buyNum: 3 }] })
  expect(goalFace(offer)).toMatchObject({ left: 0, label: 'main@soldout', isDone: true })
})

test('what can be had comes first, what was had last', () => {
  play({ achieveNum: 5, rechargeNum: 5, l: [{ id: 2, award: 1 }] })
  const rows = [
    goal(Kind.limitTask, { id: 2 }),
    goal(Kind.limitTask, { id: 3, value: 9 }),
    goal(Kind.limitRecharge, { id: 4, value: 9 }),
    goal(Kind.limitTask, { id: 5 }),
    goal(Kind.limitRecharge, { id: 6 }),
    goal(Kind.limitadvertising, { id: 7 }),
    goal(Kind.limitBuy, { id: 8, maxTimes: 1 }),
  ]
  // The ids fall in the expected order, so sorting by id alone would fail. The keys are 8, 17,
  // 106, 305, 1004 and 3003; goal 2 has been claimed and goes beyond 100,000,000.
  const sorted = rows.toSorted((a, b) => goalOrder(a) - goalOrder(b))
  expect(sorted.map(({ id }) => id)).toEqual([8, 7, 6, 5, 4, 3, 2])
})
