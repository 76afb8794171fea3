/*
 * Checks the calendar of recurring rounds, first as plain arithmetic on times and then through a
 * running test server. The activities registered on load stay in one map that the tests share, so
 * another day or hour here shifts the numbers expected further down. `at` makes the times from one
 * Monday, and `find` picks one activity's round out of the list. The server tests enter with a
 * client, set the clock, count deeds on the server's player and compare them with what the client
 * is told.
 */
import { expect, test } from 'vitest'
import { DAY } from '../../game/shared/time'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { ZONE } from '../clock'
import { control } from '../control'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { activityHas } from './activities'
import { designsOf, happens, nextTurn, roundsAt } from './calendar'
import { count } from './counters'
import { World } from './world'

happens({ id: 'always' })
// With no time for awards, a round is gone in the same second in which the next one opens.
happens({ id: 'weekly', days: [1], at: [0], hours: 168 })
// 70 hours end on Wednesday at 22:00, 1/6 hour settles places in 600 seconds, and 26 hours of
// awards end on Friday at 00:00.
happens({ id: 'race', days: [1], at: [0], hours: 70, settle: 1 / 6, awards: 26 })
// The 10:00 round ends at 10:30 and its awards at 11:45, shortly before the next start. `fields`
// puts `turn` into the record, where the tests can read it.
happens({ id: 'battle', days: [1, 2], at: [10, 12], hours: 0.5, awards: 1.25, fields: (turn) => ({ turn }) })
// The round fills days 8 to 14 and its awards days 15 to 28 of each four weeks.
happens({ id: 'refund', weeks: [2], days: [1], at: [0], hours: 168, awards: 336 })
happens({ id: 'tomb', days: [3], at: [10], hours: 12, design: () => ({ tomb_rank: { gift: [1] } }) })

/** Monday of a first week, at midnight where the game is played. */
const MONDAY = Date.UTC(2027, 0, 11) / 1000 - ZONE * 3600
/**
 * Days count from 1 and run on past Sunday, so 8 is the next Monday; 11.75 hours are 11:45.
 */
const at = (day: number, hour: number) => MONDAY + (day - 1) * DAY + hour * 3600
const find = (id: string, now: number) =>
  roundsAt(now, ZONE).find((round): round is ActivityRecord & { turn: number } => round.id === id)

// The opening second belongs to a round, the second in which its awards end does not: `refund` is
// there from day 8 at 00:00 and gone on day 29 at 00:00.
test.each<[string, number, boolean]>([
  ['always', at(1, 0), true],
  ['race', at(1, 0), true],
  ['race', at(3, 23), true],
  ['race', at(5, 0), false],
  // Its day announces it.
  ['battle', at(7, 23.9), false],
  ['battle', at(1, 0), true],
  ['refund', at(7, 23), false],
  ['refund', at(8, 0), true],
  ['refund', at(28, 23), true],
  ['refund', at(29, 0), false],
  ['refund', at(36, 0), true],
])('%s at %i: listed %s', (id, now, isListed) => {
  expect(find(id, now) !== undefined).toBe(isListed)
})

test('a round has its times, and a number that no other one has', () => {
  const [start, end] = [at(1, 0), at(3, 22)]
  const times = { open: start, start, end, awardStart: end + 600, awardEnd: at(5, 0) }
  expect(find('race', at(2, 0))).toMatchObject({ idx: start, ...times })
  // The second one waits until the first has given its awards.
  expect(find('battle', at(1, 11.74))).toMatchObject({
    start: at(1, 10),
    turn: find('battle', at(1, 0))!.turn,
  })
  expect(find('battle', at(1, 11.75))).toMatchObject({ open: at(1, 11.75), start: at(1, 12) })
  // Two days with two hours each make four rounds a week.
  expect(find('battle', at(8, 10))!.turn).toBe(find('battle', at(1, 10))!.turn + 4)
})

test('the next turn is told before anything changes, and rounds never overlap', () => {
  // Without `idx`, a round that directly follows another of its activity would look like no
  // change.
  const namesAt = (now: number) => roundsAt(now, ZONE).map(({ id, idx }) => `${id} ${idx}`)
  // Eight weeks, so that the cycle of four is passed twice.
  for (let now = MONDAY; now < at(57, 0); ) {
    const next = nextTurn(now, ZONE)
    expect(namesAt(next - 1)).toEqual(namesAt(now))
    expect(namesAt(next)).not.toEqual(namesAt(now))
    const ids = roundsAt(next, ZONE).map(({ id }) => id)
    expect(new Set(ids).size).toBe(ids.length)
    now = next
  }
  // 20 hours and 5 of awards reach one hour into the round of the next day.
  expect(() => happens({ id: 'crowded', days: [1, 2], at: [0], hours: 20, awards: 5 })).toThrow('overlap')
})

test('designs of a round keep their salt until they change', () => {
  const [first, later] = [10, 17].map((day) => designsOf(roundsAt(at(day, 12), ZONE)).tomb_rank!.tomb![0]!)
  expect(first).toMatchObject({ idx: at(10, 10), conf: { gift: [1] } })
  // The salt is a hash of the rows alone, which are equal in both weeks; `idx` is the start and
  // differs.
  expect([later!.salt === first!.salt, later!.idx === first!.idx]).toEqual([true, false])
})

async function enter(game: TestServer) {
  const client = await BareClient.enter(game.url, 'hero')
  const { i } = await client.request('u.b')
  const listed = async (id: string): Promise<ActivityRecord | undefined> =>
    (await client.request('ac.a')).l.find((round: ActivityRecord) => round.id === id)
  // The server's own player, so that deeds can be counted without playing them.
  return { client, listed, player: game.server.world.players.get(i.uId)! }
}

test('what players do counts from the start of a round to its end, also over a restart', async () => {
  activityHas('race', { start: { num: 0, gifts: {} }, deed: 'costGc', field: 'num' })
  const game = await startTestServer({ residents: 0 })
  const { world, host } = game.server
  const turnTo = (day: number, hour: number) => {
    // The clock is set in milliseconds, while `at` gives seconds.
    control(game.server, { clock: { now: at(day, hour) * 1000, speed: 0 } })
    host.goOn()
  }
  turnTo(7, 23)
  const { client, listed, player } = await enter(game)
  // Test games bring their own rounds.
  expect((await client.request('ac.a')).l).toEqual([])
  control(game.server, { calendar: true })
  expect(await listed('race')).toBeUndefined()

  // Sunday at 23:00 lies before the start, so these 500 must not show up in the 30 below.
  count(player, 'costGc', 500)
  turnTo(8, 0)
  count(player, 'costGc', 30)
  expect(await listed('race')).toMatchObject({ num: 30, gifts: {} })
  control(game.server, { player: { uId: player.i.uId, parts: { race: { gifts: { 41: 1 } } } } })
  expect(await listed('race')).toMatchObject({ num: 30, gifts: { 41: 1 } })

  const again = new World(game.server.clock)
  again.restore(JSON.parse(JSON.stringify(world.state())))
  // Both sides go through JSON, which drops undefined fields.
  expect(again.players.get(player.i.uId)!.marks).toEqual(JSON.parse(JSON.stringify(player.marks)))

  turnTo(10, 22)
  // The round ended at this very hour; it is still listed for its awards, but 7 more change
  // nothing.
  count(player, 'costGc', 7)
  expect(await listed('race')).toMatchObject({ num: 30 })
  turnTo(15, 0)
  expect(await listed('race')).toMatchObject({ num: 0 })
  await game.close()
})

test('nobody hears of what he is too young for', async () => {
  const game = await startTestServer({ residents: 0 })
  // Wednesday noon lies within the hours of `tomb`, so its absence comes from the player's level,
  // not from the time.
  control(game.server, { clock: { now: at(3, 12) * 1000, speed: 0 }, calendar: true })
  const { client, listed, player } = await enter(game)
  expect([await listed('weekly'), await listed('tomb')]).toMatchObject([{ id: 'weekly' }, undefined])
  const { v } = await client.request('ac.a')
  control(game.server, { player: { uId: player.i.uId, grow: 50 } })
  // Growing pushes nothing; the client learns of the new list when it next asks with the `v` it
  // holds.
  expect(client.pushes.at(-1)).toBeUndefined()
  expect((await client.request('u.c', { v })).c['Activity.getList']).toMatchObject({
    '@s.v': expect.any(Number),
  })
  expect(await listed('tomb')).toMatchObject({ id: 'tomb' })
  await game.close()
})
