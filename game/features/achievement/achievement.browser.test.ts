/*
 * Plays through the task and achievement screens with a prepared cache, a hand-driven clock and
 * made-up server answers. Each test opens a view, taps real buttons and lets time pass, then looks
 * at the rows, the open boxes and the requests in `game.told`. The answers also update the cache,
 * because the views learn of a claim from there and not just from the reply.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { playAs, testClock } from '../../core/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import type { ChestItem } from '../../ui/rewards/chestItem'
import { Achievement2View } from './achievement2View'
import { AchievementDetailItemRenderer } from './achievementDetailItem'
import { AchievementDetailView } from './achievementDetailView'
import { AchievementMainView } from './achievementMainView'
import { TaskItemRenderer } from './taskItemRenderer'
import type { DailyTaskView } from './taskPage'

const tables = ['daily_task', 'weekly_task', 'achievement', 'item', 'open_level', 'goto']
const game = testFeature('achievement', ['achievement'], tables)

const record = (cId: number, num: number, award = 0) => ({ cId, num, award })
/** Monsters can be claimed, bosses not yet, stamina was. */
const daily = [record(1, 100), record(2, 1), record(3, 60, 1), record(101, 10), record(102, 10)]
/**
 * Builds a cache change that finds the entry of `l` by its cId and sets one field: mark(101,
 * 'num', 30) raises the points of record 101 and leaves the others alone.
 */
const mark = (cId: number, field: string, value: number) => ({
  'DailyTask.getList': { l: { [`@f_cId_@${cId}`]: { [`@s.${field}`]: value } } },
})

beforeEach(() => {
  testClock.set(1000)
  playAs({ uId: 1, lv: 30, mlv: 30, moduleOff: '', nextDayTime: 5000, mainTask: { id: 60, do: 0, pg: 0 } })
  // Cloned, so that claims made in one test cannot change `daily` for the next.
  cache.set('DailyTask.getList', { l: structuredClone(daily) })
  cache.set('WeeklyTask.getList', { l: [record(1, 100), record(101, 0)] })
  cache.set('Achieve.getList', {
    l: [
      { aId: 1, bId: 1, num: 150, awardIds: [] },
      { aId: 2, bId: 1, num: 5, awardIds: [] },
    ],
  })
})

/**
 * Moves the test clock and the game forward together in steps of 50 ms, since animations need
 * frames in between and not one jump. A rest counts as a full step: 120 would pass 150 ms.
 */
async function pass(ms: number): Promise<void> {
  for (let at = 0; at < ms; at += 50) {
    testClock.ms += 50
    await game.pass(50)
  }
}

async function openTasks() {
  const view = AchievementMainView.show()
  await pass(500)
  // The container holds one page at a time, so child 0 is the page of the chosen tab.
  const page = view.grp_container.getChildAt(0) as DailyTaskView
  // A function, since rows move and change places. They are sorted by y because the order of
  // children need not be the order on screen.
  const rows = () =>
    page.grp.children
      .filter((child): child is TaskItemRenderer => child instanceof TaskItemRenderer)
      .toSorted((a, b) => a.y - b.y)
  return { view, page, rows }
}

test('a claimed task shrinks, and comes back behind all others; two taps are one claim', async () => {
  const { page, rows } = await openTasks()
  // Five daily records give only three rows; 101 belongs to a chest, as the next test shows.
  expect(rows().map(({ cId }) => cId)).toEqual([1, 2, 3])
  expect(rows().map(({ btn_get, btn_goto }) => [btn_get.visible, btn_goto.visible])).toEqual([
    [true, false],
    [false, true],
    [true, false],
  ])
  game.answers['tk.a'] = ({ tId }) => {
    cache.update(mark(tId, 'award', 1))
    return { awds: [{ propId: 175, num: 5 }] }
  }
  const [first] = rows()
  tapOn(first!.btn_get)
  // The second tap comes before any time has passed, while the first claim is still under way.
  tapOn(first!.btn_get)
  await pass(100)
  expect(first!.scaleX).toBeLessThan(1)
  await pass(600)
  // Task 1 lands even behind task 3, which had been claimed from the start.
  expect(rows().map(({ cId }) => cId)).toEqual([2, 3, 1])
  expect(game.told).toEqual(['tk.a {"tId":1}'])
  expect(page.pro.lbl_huoyue.text).toBe('10')
})

test('chests open once their points are there, and one that was not reached tells what is in it', async () => {
  const { page } = await openTasks()
  game.answers['tk.a'] = ({ tId }) => {
    cache.update(mark(tId, 'award', 1))
    return { awds: [{ propId: 175, num: 10 }] }
  }
  const chest = (at: number) => page.list.getElementAt(at) as ChestItem
  // The place is worked out anew for each tap, and the tap goes through the finger at stage
  // coordinates, so whatever lies on top there receives it.
  const tapFirst = () => {
    const { x, y } = chest(0).toGlobal(30, 50)
    game.finger.tap(x, y)
  }
  tapFirst()
  await pass(300)
  expect([game.told, boxNames().at(-1)]).toEqual([[], 'RewardTipView'])
  // The points are still missing at this tap, so it sends nothing either: the request list below
  // holds one claim after three taps.
  tapFirst()
  cache.update(mark(101, 'num', 30))
  await pass(100)
  expect(chest(0).currentState).toBe('have')
  tapFirst()
  await pass(300)
  expect(game.told).toEqual(['tk.a {"tId":101}'])
  expect(boxNames()).toContain('CommonRewardPanel')
  expect(chest(0).currentState).toBe('open')
})

test('a page whose switch goes off closes, and the other tab stays behind it', async () => {
  const { view } = await openTasks()
  tapOn(view.btn_zhouchang)
  await pass(200)
  expect(view.btn_zhouchang.selected).toBe(true)
  // A one followed by 33 zeros in binary, so exactly one switch is set. BigInt is needed because
  // plain numbers shift by 33 modulo 32, which would give 2.
  const off = (1n << 33n).toString(2)
  cache.update({ 'User.getInfo': { i: { '@s.moduleOff': off } } })
  // The cache change alone is followed by this event, which announces that the switches have to be
  // looked at again.
  put('fun_open_userInfo')
  await pass(200)
  expect(boxNames()).toEqual([])
})

test('steps of an achievement are claimed one by one', async () => {
  const all = Achievement2View.show()
  await pass(300)
  expect(all.list.numElements).toBeGreaterThan(7)
  const view = AchievementDetailView.show(1)
  await pass(500)
  const rows = () =>
    view.grp.children
      .filter(
        (child): child is AchievementDetailItemRenderer => child instanceof AchievementDetailItemRenderer,
      )
      .toSorted((a, b) => a.y - b.y)
  // With 150 counted only the first step is reached; the later ones show a disabled button.
  expect(rows().map(({ lbl_lingqu }) => lbl_lingqu.enabled)).toEqual([true, false, false])
  game.answers['tk.b'] = () => {
    // Adds step 11 to awardIds of the achievement with aId 1, which marks that step as claimed.
    cache.update({ 'Achieve.getList': { l: { '@f_aId_@1': { awardIds: { '@a': [{ id: 11 }] } } } } })
    return { awds: [{ propId: 102, num: 20 }] }
  }
  tapOn(rows()[0]!.lbl_lingqu)
  await pass(800)
  // The claimed step goes to the end, and the two others move up in their old order.
  expect(rows().map(({ cId }) => cId)).toEqual([12, 13, 11])
})
