/*
 * Checks the marks of tasks, quests, previews, the seven days and welfare pages on small tables of
 * one or two rows. Cached replies stand for the server, and showRow gives a badge whose state is
 * read after each change. The player begins at the start of a game day, so tests reach the next
 * day by moving the clock by DAY. Player and clock are set anew before each test, while the tables
 * are shared and stay as they are.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { on, put } from '../../../../framework/runtime/events'
import { ActivityManager } from '../../../core/activity/activityManager'
import { setGameSetValue } from '../../../core/player/gameSet'
import { changePlayer, playAs, setTable, testClock } from '../../../core/testing'
import { dayOfEvent, sevenDays } from '../../../models/tasks/sevenDays'
import { useGrowthTables } from '../../../models/testing'
import { FunKey } from '../../../shared/funKey'
import { DAY } from '../../../shared/time'
import { haveAllFeatures, showRow } from '../testing'
import { SevenDayTaskBoxRed, SevenDayTaskDayRed, SevenDayTaskTypeRed } from './sevenDays'
import * as tasks from './tasks'
import * as welfare from './welfare'
import '../keepers/seenMarks'

vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))
vi.mock('../../../boot/platforms/openQuestions', () => ({
  OpenQuestionManager: class {
    getQuestionList = () => [{ id: 1 }]
  },
}))

const START = 10 * DAY

useGrowthTables()
haveAllFeatures()
const row = { value: '1', awards: [{ propId: 101, num: 1 }] }
const { task, groupTask, sysPreview, shop } = FunKey
// The shop has no row here, which keeps daily task 2 locked, since its openId is the shop.
setTable('open_level', Object.fromEntries([task, groupTask, sysPreview].map((id) => [id, { id, lv: 1 }])))
setTable('daily_task', { 1: { id: 1, taskId: 1, ...row }, 2: { id: 2, taskId: 2, openId: shop, ...row } })
// Both are reached by the same deed; they differ in isShow, so 12 must never light the mark.
setTable('achievement', {
  11: { id: 11, aId: 1, branch: 1, value1: 'deed', isShow: 1, ...row },
  12: { id: 12, aId: 1, branch: 1, value1: 'deed', isShow: 0, ...row },
})
setTable('sevenday_task', {
  101: { id: 101, day: 1, group: 1, activity_name: 'x', value1: 'deed', ...row },
  201: { id: 201, day: 2, group: 2, activity_name: 'x', value1: 'deed', ...row },
})
setTable('sevenday_task_box', { 1: { id: 1, integration: 50, awards: [] } })
setTable('main_task', { 1: { id: 1, type: 1, ...row }, 2: { id: 2, type: 1, ...row } })
setTable('system_preview', { 1: { id: 1, order: 1, condition: 'taskId', value: '2' } })

/**
 * A num of 1 reaches the value '1' of the shared row, so such a task is finished; award 0 leaves
 * it unclaimed.
 */
const done = (cId: number, award = 0) => ({ l: [{ cId, num: 1, award }] })

beforeEach(() => {
  testClock.set(START)
  playAs({
    uId: 1,
    lv: 9,
    moduleOff: '',
    nextDayTime: START + DAY,
    guide: 0,
    mainTask: { id: 1, do: 0, pg: 0 },
    moAwds: [],
    certification: 0,
    account: 2,
    signIn: { data: '', initTime: START },
  })
})
afterEach(changePlayer)

test('rewards of tasks and achievements wait until they were claimed', () => {
  const [deeds, daily] = [showRow(tasks.AchievementRed), showRow(tasks.DailyTaskRed)]
  // Reports the deed as done once, with the given ids as already claimed. branch() leaves 11 to
  // claim, and branch(11) leaves just the hidden 12.
  const branch = (...ids: number[]) => ({
    l: [{ aId: 1, bId: 1, num: 1, awardIds: ids.map((id) => ({ id })) }],
  })
  cache.set('Achieve.getList', branch())
  cache.set('DailyTask.getList', done(1))
  expect([deeds.now, daily.now]).toEqual([true, true])
  // What is left is hidden, or belongs to a function that is still locked.
  cache.set('Achieve.getList', branch(11))
  cache.set('DailyTask.getList', done(2))
  expect([deeds.now, daily.now]).toEqual([false, false])
})

test('a quest asks for its reward only while the tracker is folded', () => {
  let isOpen = false
  // This answers the row's pull, and reads isOpen at that moment, so the test can fold and unfold
  // the tracker.
  const tracker = on('isShowMainWin', () => isOpen)
  const badge = showRow(tasks.MainTaskFinishRed)
  expect(badge.now).toBe(false)
  cache.update({ 'User.getInfo': { i: { mainTask: { '@s.do': 1 } } } })
  put('main_task_change')
  expect(badge.now).toBe(true)
  isOpen = true
  put('main_task_tab_change')
  expect(badge.now).toBe(false)
  tracker.dispose()
})

test('the preview is lit before the tracker reads it', () => {
  const badge = showRow(tasks.SystemPreviewGetAwardRed(1))
  const seen: boolean[] = []
  // Subscribed after the row was shown and reading inside the event itself: the badge has to be
  // right by the time this listener runs, not some time later.
  const tracker = on('main_task_change', () => seen.push(badge.visible))
  // Quest 2 meets the preview's condition of taskId '2' and lights it; putting id 1 into moAwds
  // marks it as claimed.
  cache.update({ 'User.getInfo': { i: { mainTask: { '@s.id': 2 } } } })
  put('main_task_change')
  cache.update({ 'User.getInfo': { i: { '@s.moAwds': [1] } } })
  put('main_task_change')
  expect(seen).toEqual([true, false])
  tracker.dispose()
})

test('of seven days those count that have come', () => {
  const [event] = sevenDays
  const [end, awardEnd] = [START + 7 * DAY, START + 8 * DAY]
  cache.set('Activity.getList', { v: 1, l: [{ id: 'sevenDayTask', start: START + 60, end, awardEnd }] })
  ActivityManager.initActMap(true)
  // The task of day 1 is claimed and that of day 2 is finished but not claimed. On the first day
  // the badge of day 2 is dark while that of group 2 is lit, as groups do not look at the day.
  cache.set('SevenDayTask.getList', { l: [...done(101, 1).l, ...done(201).l] })
  cache.set('SevenDayBox.getList', { l: [], boxActive: 50 })
  testClock.set(START + 120)
  const badges = [1, 2].map((day) => showRow(SevenDayTaskDayRed(event!, day)))
  badges.push(showRow(SevenDayTaskTypeRed(event!, 2)), showRow(SevenDayTaskBoxRed(event!)))
  expect(badges.map(({ now }) => now)).toEqual([false, false, true, false])
  // The event started at START + 60, so less than 24 hours have passed, yet this is its second
  // day: days are counted by their borders.
  testClock.set(START + DAY)
  cache.update({ 'User.getInfo': { i: { '@s.nextDayTime': START + 2 * DAY } } })
  put('next_day_change')
  expect(badges[1]!.now).toBe(true)
  // Seen from START + DAY, a start two days back gives 3 and one today gives 1. A start still to
  // come gives 1 as well, not 0.
  expect([START - DAY, START, START + DAY, START + 2 * DAY].map(dayOfEvent)).toEqual([3, 2, 1, 1])
})

test('welfare pages: once a day until it is done, and while a reward waits', () => {
  cache.set('Activity.getList', { v: 1, l: [{ id: 'sign', start: 1, end: START * 2 }] })
  ActivityManager.initActMap(true)
  const [sign, verify] = [showRow(welfare.LeiJiSignRed), showRow(welfare.VerifyRed)]
  const [account, group] = [showRow(welfare.BindAccountRed), showRow(welfare.QQGroupRed)]
  // Binding an account is the one page with nothing to ask of this player.
  expect([sign.now, verify.now, account.now, group.now]).toEqual([true, true, false, true])
  cache.update({ 'User.getInfo': { i: { '@s.signIn': { data: '1', initTime: START } } } })
  put('sign_in_change')
  // The page was looked at today, which puts out its daily mark; the certification below lights it
  // again on the same day.
  setGameSetValue('verifytaptime', START + 5)
  put('verify_tap')
  put('qq_group_red_read')
  expect([sign.now, verify.now, group.now]).toEqual([false, false, false])
  cache.update({ 'User.getInfo': { i: { '@s.certification': 1 } } })
  put('verify_done')
  expect(verify.now).toBe(true)
  // A device that has slept hears of the new day before its clock is set.
  vi.useFakeTimers()
  // The clock still shows the old day here, so the mark stays dark. It must come on within 100 ms
  // of the clock being set, with no second event.
  put('next_day_change')
  expect(sign.now).toBe(false)
  testClock.set(START + DAY + 5)
  vi.advanceTimersByTime(100)
  vi.useRealTimers()
  expect(sign.now).toBe(true)
})

test('questionnaires: new ones always, the others until their page was seen', () => {
  const badge = showRow(welfare.QuestionRed)
  expect(badge.now).toBe(false)
  cache.set('Common.getSurveyList', { l: [{ id: 1, state: 0 }] })
  expect(badge.now).toBe(true)
  // Stored before the new list is set, since setting the list is what makes the row test again.
  setGameSetValue('question_read', 1)
  cache.set('Common.getSurveyList', {
    l: [
      { id: 1, state: 2 },
      { id: 2, state: 0 },
    ],
  })
  expect(badge.now).toBe(false)
})
