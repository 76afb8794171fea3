/*
 * Tests the two rounds of daily tasks, the one that starts with a newcomer and the one that the
 * calendar opens for everybody. Deeds are fed in through count or game.grow, then claimed through
 * the routes, and changes are read from the blocks that come with replies. Each test enters a
 * fresh game, so counters and claimed rewards do not leak between them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  repeatedTasks,
  SEVEN_DAYS_POINTS,
  sevendayTask,
  sevendayTaskBox,
} from '../../game/shared/growth/rows/sevendayTask'
import { DAY } from '../../game/shared/time'
import { nextDay, ZONE } from '../clock'
import { control } from '../control'
import { beginSevenDays } from '../features/sevenDays'
import { enterGame, type GrowthTest } from '../testing/growth'
import { roundsAt } from '../world/calendar'
import { count } from '../world/counters'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

const ok = async (route: string, params: object) => !(await game.ask(route, params)).s
/**
 * The table keeps its goals as text, hence the conversion. The first match is taken, and a goal
 * that is not in the table ends in an error where the task is used.
 */
const taskOf = (value1: string, value: number) =>
  Object.values(sevendayTask).find((task) => task.value1 === value1 && task.value === String(value))!
const pass = (seconds: number) => game.test.server.clock.advance(1000 * seconds)

test('newcomers have seven days and one more, and each task and box pays once', async () => {
  const { player } = game
  beginSevenDays(player)
  const { l } = await game.ask('ac.a')
  const round = l.find(({ id }: { id: string }) => id === 'sevenDayTask')
  // Seven full days after the day of arrival, which itself counts as the one more.
  expect(round.end).toBe(nextDay(player.i.initTime, ZONE) + 7 * DAY)
  const kills = taskOf('monster', 50)
  expect(round.l).toContainEqual({ cId: kills.id, num: 0, award: 0 })
  expect(await ok('ac.j', { tId: kills.id })).toBe(false)
  count(player, 'monster', 500)
  expect((await game.ask('ac.j', { tId: kills.id })).awds).toEqual(kills.awards)
  expect(await ok('ac.j', { tId: kills.id })).toBe(false)
  // What somebody is counts as well, but no day that has not come.
  game.grow(60)
  // This task belongs to the second day: the same claim succeeds below once a day has passed.
  expect(await ok('ac.j', { tId: taskOf('cardTotalLv', 100).id })).toBe(false)
  for (const level of [8, 12, 16]) expect(await ok('ac.j', { tId: taskOf('lv', level).id })).toBe(true)
  // Four tasks have been paid by now, which is enough for the first box but not for the second.
  expect(await ok('ac.v', { cId: 2 })).toBe(false)
  expect(await ok('ac.v', { cId: 1 })).toBe(true)
  expect(await ok('ac.v', { cId: 1 })).toBe(false)
  pass(DAY)
  expect(await ok('ac.j', { tId: taskOf('cardTotalLv', 100).id })).toBe(true)
  // Eight days after arrival the round is over, so tasks still open cannot be claimed and the list
  // is empty.
  pass(7 * DAY)
  expect(await ok('ac.j', { tId: taskOf('cardTotalLv', 150).id })).toBe(false)
  expect((await game.ask('ac.a')).l).toEqual([])
})

test('the tasks that can be done give points for every box', async () => {
  beginSevenDays(game.player)
  const [{ l }] = (await game.ask('ac.a')).l
  const needs = Object.values(sevendayTaskBox).map(({ integration = 0 }) => integration)
  // If all tasks together gave less than the dearest box needs, that box could never be opened.
  expect(SEVEN_DAYS_POINTS * l.length).toBeGreaterThanOrEqual(Math.max(...needs))
})

test('deeds are told in blocks of their own, up to their goal', async () => {
  const { player } = game
  beginSevenDays(player)
  await game.ask('ac.a')
  const goal = taskOf('monster', 50).id
  // Falls back to an empty object when the sync brings no change for the list.
  const told = async () => (await game.ask('u.c')).c?.['SevenDayTask.getList']?.l ?? {}
  count(player, 'monster', 49)
  expect(await told()).toHaveProperty([`@f_cId_@${goal}`], { '@s.num': 49 })
  count(player, 'monster', 9000)
  // Takes away the step from 49 to the goal, so that the next check sees only the deed beyond it,
  // which must not be told.
  await told()
  count(player, 'monster')
  expect(await told()).toEqual({})
  const { c } = await game.ask('ac.j', { tId: goal })
  expect(c).toHaveProperty(['SevenDayBox.getList'], { '@s.boxActive': 10 })
})

test('in the week for everybody only what is done in it counts, each day that one comes too', async () => {
  const { player } = game
  const { clock } = game.test.server
  // Searches the next 40 days for one on which the round for everybody begins.
  const week = [...Array(40).keys()]
    .map((day) => nextDay(clock.seconds, ZONE) + day * DAY)
    .find((day) => roundsAt(day, ZONE).some(({ id, start }) => id === 'sevenDayTaskAgain' && start === day))!
  // Done before the week, so these must not help: the monster task is still refused until 100 more
  // are counted inside it.
  count(player, 'monster', 5000)
  game.grow(30)
  control(game.test.server, { calendar: true })
  pass(week + 60 - clock.seconds)
  // The calendar works on its own time, so the test waits until the round has left its mark on the
  // player.
  await vi.waitFor(() => expect(player.marks).toHaveProperty('sevenDayTaskAgain'))
  const rows = repeatedTasks([['', 'boss', 1]])
  const first = (value1: string) => rows.find((task) => task.value1 === value1)!.id
  expect(await ok('ac.sda', { tId: first('monster') })).toBe(false)
  expect(await ok('ac.sda', { tId: first('login') })).toBe(true)
  count(player, 'monster', 100)
  expect(await ok('ac.sda', { tId: first('monster') })).toBe(true)
  const { dl, l } = await game.ask('ac.a')
  const [{ idx, salt }] = dl.activity.sevenDayTaskAgain
  const { conf } = await game.ask('ac.u', { name: 'sevenDayTaskAgain', idx, salt })
  const listed = l.find(({ id }: { id: string }) => id === 'sevenDayTaskAgain').l
  // The settings sent to the client and the list of progress must name the same tasks in the same
  // order.
  expect(conf.taskConfig.map(({ id }: { id: number }) => id)).toEqual(
    listed.map(({ cId }: { cId: number }) => cId),
  )
})
