/*
 * Tests daily and weekly tasks and achievements by counting deeds straight on the player and
 * claiming awards by request. Each test starts with a fresh game whose clock stands early on a
 * Monday, so that a day can pass without the week ending. The last tests check the tables
 * themselves: deeds must be counted somewhere, and points must suffice for the boxes.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { achievement } from '../../game/shared/growth/rows/achievement'
import { dailyTask, weeklyTask } from '../../game/shared/growth/rows/periodTask'
import { DAY } from '../../game/shared/time'
import { ZONE } from '../clock'
import { BareClient } from '../testing/bareClient'
import { enterGame, type GrowthTest } from '../testing/growth'
import { mondayOf } from '../world/calendar'
import { count, isCounted } from '../world/counters'

/** Early in the morning. */
const MONDAY = mondayOf(2981, ZONE) + 3600

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  // `MONDAY` is in seconds, the clock in milliseconds.
  game.test.server.clock.set({ now: MONDAY * 1000 })
  await game.ask('u.c')
})
afterEach(() => game.close())

/**
 * Finds the first row that asks for this deed, so tests need no fixed ids; a deed without a row
 * fails at once.
 */
const taskOf = (deed: string, rows = dailyTask) =>
  Object.values(rows).find(({ value1 }) => value1 === deed)!.id
const record = (id: number) => game.player.dailyTask.find(({ cId }) => cId === id)

test('a task pays once, and fills the boxes; midnight brings all of them anew', async () => {
  const { ask, player } = { ask: game.ask.bind(game), player: game.player }
  const [kills, bosses] = [taskOf('monster'), taskOf('boss')]
  expect((await ask('tk.a', { tId: kills })).s).not.toBe(0)
  // More than the daily goal on purpose: the daily record stops at 100, while the weekly one is
  // expected to reach 130.
  count(player, 'monster', 130)
  count(player, 'boss', 3)
  expect((await ask('tk.a', { tId: kills })).awds).toEqual(dailyTask[kills]!.awards)
  expect((await ask('tk.a', { tId: kills })).s).not.toBe(0)
  expect([record(kills), record(101)]).toMatchObject([{ num: 100, award: 1 }, { num: 10 }])
  // The first task brought 10 points, too few for this box. It opens only after the task for
  // bosses is paid too.
  expect((await ask('tk.a', { tId: 101 })).s).not.toBe(0)
  await ask('tk.a', { tId: bosses })
  expect((await ask('tk.a', { tId: 101 })).awds).toEqual(dailyTask[101]!.awards)
  for (const tId of [0, 999]) expect((await ask('tk.a', { tId })).s, `${tId}`).not.toBe(0)

  // One day on it is Tuesday, so daily records are empty again and the weekly count of 130
  // remains.
  game.test.server.clock.advance(1000 * DAY)
  expect((await ask('tk.a', { tId: kills })).s).not.toBe(0)
  expect(player.dailyTask.every(({ num, award }) => !num && !award)).toBe(true)
  // The week goes on.
  expect(player.weeklyTask.find(({ cId }) => cId === taskOf('monster', weeklyTask))!.num).toBe(130)
})

test('what has reached its goal is not told of any longer', async () => {
  count(game.player, 'monster', 1000)
  // This answer carries off the news of the first thousand, so the next can only hold what the one
  // further kill changed.
  await game.ask('u.c')
  count(game.player, 'monster')
  const { c = {} } = await game.ask('u.c')
  expect(c).not.toHaveProperty(['DailyTask.getList'])
})

test('what was done is paid, though its function is announced later', async () => {
  count(game.player, 'treasure')
  expect((await game.ask('tk.a', { tId: taskOf('treasure') })).s).toBe(0)
})

test('a step of an achievement pays once', async () => {
  // Asking for the list also follows it, which is why the claim below brings `Achieve.getList`
  // among its changes.
  const { l } = await game.ask('tk.m')
  expect(l).toContainEqual({ aId: 8, bId: 1, num: 0, awardIds: [] })
  count(game.player, 'mainTask', 10)
  const { awds, c } = await game.ask('tk.b', { tId: 81 })
  expect(awds).toEqual(achievement[81]!.awards)
  expect(c).toHaveProperty(['Achieve.getList'])
  // 81 is refused here because it has just been paid.
  for (const tId of [81, 82, 7]) expect((await game.ask('tk.b', { tId })).s, `${tId}`).not.toBe(0)
})

test('clients have all tasks from the start', async () => {
  const { url } = game.test
  const { dailyTask: told } = await (await BareClient.enter(url, 'another')).request('u.b')
  expect(told).toContainEqual({ cId: taskOf('monster'), num: 0, award: 0 })
})

test('all that is asked for is counted somewhere', () => {
  for (const { value1, name } of [...Object.values(dailyTask), ...Object.values(weeklyTask)])
    if (value1) expect(isCounted(value1), name).toBe(true)
  // Measures, and kills by level, which are counted with all others.
  const known = /^(lv|getBooty|monsterLv\d|worldBoss\|\d+)$/
  const deeds = Object.values(achievement).map(({ value1 }) => value1)
  // Comparing the leftover deeds with an empty list makes a failure show their names. The cast to
  // `'boss'` only satisfies the type of `isCounted`.
  expect(deeds.filter((deed) => !known.test(deed) && !isCounted(deed as 'boss'))).toEqual([])
})

test.each([
  ['dailyTask', dailyTask],
  ['weeklyTask', weeklyTask],
] as const)('what is dealt out as %s gives points for every box', (field, rows) => {
  const dealt = game.player[field].map(({ cId }) => rows[cId]!)
  const points = dealt.reduce((sum, { point = 0 }) => sum + point, 0)
  // Rows without `value1` are the boxes, and their `value` is the points they need. Were these 40
  // and 100, the dealt tasks would have to bring at least 100 together.
  const needs = dealt.filter(({ value1 }) => !value1).map(({ value }) => Number(value))
  expect(points).toBeGreaterThanOrEqual(Math.max(...needs))
})
