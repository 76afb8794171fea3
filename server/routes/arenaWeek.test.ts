/*
 * Follows one player through a week of the calendar, from Monday 4 January to Saturday. The tests
 * share one game and must run in order: `to` only moves the clock forward, and each day builds on
 * what the earlier ones left behind. `duel` finds a rival, enters and skips the fight, for either
 * ladder. Competitions open and close by the calendar alone; no test starts one by hand.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { DuelKind } from '../../game/shared/arena'
import { PropId } from '../../game/shared/propIds'
import { HOUR } from '../../game/shared/time'
import { control } from '../control'
import { enterGame, type GrowthTest } from '../testing/growth'
import { count } from '../world/counters'

/** A week of duels and competitions by the calendar alone, each test a later day of it. */
let game: GrowthTest
beforeAll(async () => {
  game = await enterGame(8)
  // 01:00 UTC is 9 in the morning on the servers' clocks, which are eight hours ahead.
  const now = Date.UTC(2027, 0, 4, 1)
  control(game.test.server, { clock: { now, speed: 0 }, calendar: true })
  game.grow(62)
  await game.ask('ac.a')
})
afterAll(() => game.close())

/** That hour of a day in January, on the servers' clocks; each hour until then is gone through, as on a day of play. */
async function to(day: number, hour: number, minute = 0): Promise<void> {
  const { clock, host } = game.test.server
  // `Date.UTC` carries a negative hour over to the day before: `to(8, 0, 1)` gives 16:01 UTC on
  // the 7th, one minute past midnight on the servers.
  const then = Date.UTC(2027, 0, day, hour - 8, minute) / 1000
  while (clock.seconds < then) {
    // Steps of an hour, the last one shorter so that it stops exactly at the time asked for. If
    // that time is past already, nothing happens.
    clock.advance(1000 * Math.min(HOUR, then - clock.seconds))
    host.goOn()
    // All that was told meanwhile is heard.
    await game.ask('u.c')
  }
}

const ladders = {
  arena: { finds: 'nar.b', skips: 'nar.f' },
  crossArena: { finds: 'ac.caa', skips: 'ac.cad' },
}

async function duel(name: keyof typeof ladders, type = DuelKind.free, whom?: number) {
  const { finds, skips } = ladders[name]
  // Without `whom` no `tId` is sent at all.
  const { tId } = await game.ask(finds, { type, ...(whom && { tId: whom }) })
  const place = { name, cId: game.player.i.uId }
  await game.ask('m.a', { ...place, tId, fType: type })
  const { addScore } = await game.ask(skips, place)
  return { tId, addScore }
}

test('Monday: each duel moves the points, and three wins open the first chest', async () => {
  const { arena } = game.player
  await game.ask('nar.a')
  const before = arena.score
  let sum = 0
  for (let n = 0; n < 5; n++) {
    // Gives him another duel only when none is left, so that five can be fought.
    arena.num ||= 1
    sum += (await duel('arena')).addScore
  }
  expect([arena.score - before, arena.log.length]).toEqual([sum, 5])
  // The fights may go either way, so missing wins are made up to the three that the first chest
  // needs.
  arena.win = Math.max(3, arena.win)
  expect((await game.ask('nar.e', { index: 1 })).s).toBe(0)
})

test('Tuesday: who was visited by night pays one of them back', async () => {
  await to(5, 8)
  const { l } = await game.ask('nar.c', { sv: 0 })
  // `atk` is 0 where somebody else attacked him.
  const visits = l.filter(({ atk }: { atk: number }) => !atk)
  expect(visits.length).toBeGreaterThan(1)
  game.have(PropId.challengeOrder, 1)
  const visitor = visits.at(-1).uId
  // An order finds exactly the visitor it names, and is used up once the duel begins.
  expect((await duel('arena', DuelKind.challenge, visitor)).tId).toBe(visitor)
  expect(game.owned(PropId.challengeOrder)).toBe(0)
})

test('Tuesday: the best of several servers meet, with chests and packs of their own', async () => {
  const round = (await game.ask('ac.a')).l.find(({ id }: { id: string }) => id === 'crossArena')
  expect(round).toMatchObject({ servers: [1, 2, 3, 4, 5, 6], awardNode: [], gifts: {} })
  await duel('crossArena')
  // Adds just what is missing to 100, whatever was spent before; the first chest can then be
  // opened.
  count(game.player, 'costPhy', 100 - round.phy)
  const ticket = [{ propId: PropId.duelTicket, num: 1 }]
  expect((await game.ask('ac.cac', { num: 0 })).awards).toEqual(ticket)
  expect((await game.ask('ac.bg', { type: 'crossArena', gId: 123 })).awards).toContainEqual(ticket[0])
  // The reward for one's place cannot be claimed while the round still runs.
  expect((await game.ask('ac.cl', { type: 'crossArena', isSv: 0 })).s).toBeGreaterThan(0)
})

test('Thursday: who has slept through the end of a competition finds his reward, once, and until midnight', async () => {
  await to(7, 12)
  expect((await game.ask('ac.l', { type: 'fpRank' })).awards).toContainEqual({
    propId: 109,
    num: expect.any(Number),
  })
  expect((await game.ask('ac.l', { type: 'fpRank' })).s).toBeGreaterThan(0)
  // One minute into the next day the round is gone from the list, and an unclaimed reward with it.
  await to(8, 0, 1)
  expect((await game.ask('ac.a')).l.some(({ id }: { id: string }) => id === 'fpRank')).toBe(false)
})

test('Saturday: places among servers are settled, and bring something to him and to his own', async () => {
  // Tuesday 0 h and 4 * 24 + 22 hours make Saturday 22 h, and settling takes another sixth of an
  // hour. So 22:05 is too late for a duel and too early for a reward, while 22:11 is just past the
  // ten minutes.
  await to(9, 22, 5)
  expect((await game.ask('ac.caa', { type: DuelKind.free })).s).toBeGreaterThan(0)
  expect((await game.ask('ac.cl', { type: 'crossArena', isSv: 0 })).s).toBeGreaterThan(0)
  await to(9, 22, 11)
  const { rank } = (await game.ask('ac.ck', { type: 'crossArena', isSv: 0 })).self
  const { awards = [] } = await game.ask('ac.cl', { type: 'crossArena', isSv: 0 })
  // His place depends on how the duels went, so the test only asks that places 1 to 100 bring
  // something and others, 0 included, nothing.
  expect(awards.length > 0).toBe(rank > 0 && rank <= 100)
  // `isSv: 1` claims the server's reward, which is separate from his own and also given once.
  expect((await game.ask('ac.cl', { type: 'crossArena', isSv: 1 })).awards).toHaveLength(2)
  expect((await game.ask('ac.cl', { type: 'crossArena', isSv: 1 })).s).toBeGreaterThan(0)
})
