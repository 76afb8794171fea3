/*
 * Plays rounds of competitions from start to payout on a server whose clock stands still unless a
 * test moves it. `begin` puts a round into the near future and steps just inside it, and `pass`
 * moves the time on and lets the server do what has come due. The tests earn scores through the
 * ordinary gain functions and then claim, vote or buy through the routes. What they check depends
 * on which side of the end and of the start of awards the clock stands.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { meetingAreas, residentsOf } from '../world/areas'
import { gainExp, give } from '../world/holdings'

let game: TestServer
let client: BareClient
let uId: number
beforeEach(async () => {
  game = await startTestServer({ residents: 8 })
  // Every ten minutes residents fight for their places, which none of these tests lasts.
  game.server.clock.set({ now: Date.UTC(2027, 0, 4, 4, 0, 10), speed: 0 })
  client = await BareClient.enter(game.url, 'hero')
  uId = (await client.request('u.b')).i.uId
})
afterEach(() => game.close())

const one = (who = uId) => game.server.world.players.get(who)!
/**
 * Advancing the clock is not enough: `goOn` lets the host handle what fell due in between.
 */
const pass = (seconds: number) => {
  control(game.server, { clock: { advance: 1000 * seconds } })
  game.server.host.goOn()
}
/**
 * Counted from the call, a round runs from second 10 to 110 and pays from 160 to 500. On return it
 * is second 11, so `pass(100)` lands at 111, between end and awards. `more` can override any
 * field.
 */
function begin(id: string, more = {}) {
  const now = game.server.clock.seconds
  const times = { start: now + 10, end: now + 110, awardStart: now + 160, awardEnd: now + 500 }
  control(game.server, { activities: [{ id, idx: 1, cId: 1, ...times, ...more }] })
  pass(11)
}

test('a place is that of the end, waits from the start of awards on, and is paid once', async () => {
  begin('expRank')
  gainExp(one(), 400)
  pass(100)
  // What comes after the end changes nothing.
  const [late] = residentsOf(game.server.world, 1)
  // Far more than the player's 400, but at second 111 the round is over, so the player must still
  // come first.
  gainExp(late!, 90_000)
  expect((await client.request('ac.l', { type: 'expRank' })).msg).toBe('没有可领取的奖励')
  // Second 161, just past the start of awards at 160.
  pass(50)
  expect((await client.request('ac.k', { type: 'expRank' })).self.rank).toBe(1)
  const before = one().i.gc
  const { awards } = await client.request('ac.l', { type: 'expRank' })
  expect(awards).toContainEqual({ propId: PropId.gc, num: 1000 })
  expect((await client.request('ac.l', { type: 'expRank' })).s).toBeGreaterThan(0)
  expect(one().i.gc - before).toBe(1000)
})

test('who has done nothing, or stands too far below, is paid nothing', async () => {
  // With `num` 1 a single place is rewarded. In the first round the player has no score at all; in
  // the second, 50 against 500 gives second place, which is not paid.
  begin('expRank', { num: 1 })
  const [rival] = residentsOf(game.server.world, 1)
  gainExp(rival!, 500)
  // Second 211, within the time of awards, so the refusal is not for coming too early or too late.
  pass(200)
  expect((await client.request('ac.l', { type: 'expRank' })).s).toBeGreaterThan(0)
  begin('expRank', { idx: 2, num: 1 })
  gainExp(rival!, 500)
  gainExp(one(), 50)
  pass(200)
  expect((await client.request('ac.l', { type: 'expRank' })).s).toBeGreaterThan(0)
})

test('between servers the own place is paid, and that of the server', async () => {
  begin('bcCrossRank')
  // Whoever plays alone still has rivals on the other servers.
  const { world } = game.server
  expect(meetingAreas(1).every((sId) => residentsOf(world, sId).length === 8)).toBe(true)
  give(one(), [{ propId: PropId.bc, num: 40 }])
  pass(200)
  // `isSv` chooses between the own prize and that of the server. Each can be claimed once, and
  // claiming one leaves the other open.
  for (const isSv of [0, 1]) {
    const paid = await client.request('ac.cl', { type: 'bcCrossRank', isSv })
    expect(paid.awards).toContainEqual({ propId: PropId.gc, num: 1000 })
    expect((await client.request('ac.cl', { type: 'bcCrossRank', isSv })).s).toBeGreaterThan(0)
  }
})

test.each([
  ['killGasRank', PropId.ArmIntensify, 'killGas'],
  ['stoneRank', PropId.qianghuashi, 'stone'],
])('%s counts what is won from its start on, and sells doubles of it', async (type, propId, double) => {
  const goods = [{ propId, num: 40 }]
  // Given before the round begins, so these 40 must not count: the score expected below is 40 and
  // not 80.
  give(one(), goods)
  begin(type)
  // The `bossBuff` is there for `ab.a`, whose purchase shows as 20 in `awardBuff`.
  give(one(), [...goods, { propId: PropId.bossBuff, num: 1 }])
  expect((await client.request('ac.k', { type })).self).toMatchObject({ score: 40, rank: 1 })
  await client.request('ab.a', { type })
  expect(one().awardBuff[double]).toBe(20)
})

test('members of a guild choose their best, who gets more', async () => {
  // The first resident joins the player's guild now. The second stays out at first, so a vote for
  // that one can be refused.
  const [mate, late] = residentsOf(game.server.world, 1)
  for (const who of [mate!.i.uId, uId]) control(game.server, { player: { uId: who, guild: '青城会' } })
  begin('guildExpRank')
  gainExp(one(), 300)
  gainExp(mate!, 100)
  expect((await client.request('ac.vt', { type: 'guildExpRank', id: late!.i.uId })).msg).toBe(
    '对方不在本帮会',
  )
  // The answer may carry no status when all went well, so a missing one counts as 0.
  expect((await client.request('ac.vt', { type: 'guildExpRank', id: mate!.i.uId })).s ?? 0).toBe(0)
  expect((await client.request('ac.vt', { type: 'guildExpRank', id: uId })).msg).toBe('已投过票')
  const guild = one().i.guildId
  const { l } = await client.request('ac.pk', { type: 'guildExpRank', guild, self: 1 })
  const votes = l.map((row: Record<string, number>) => [row.uId, row.score, row.voteNum])
  // Rows are ordered by score, not by votes: the player with 300 stands above the mate with 100
  // and the one vote.
  expect(votes).toEqual([
    [uId, 300, 0],
    [mate!.i.uId, 100, 1],
  ])
  // Second 112, after the end at 110. The other resident joins before awards start at 160, so the
  // guild that claims has one member more than the round had.
  pass(101)
  control(game.server, { player: { uId: late!.i.uId, guild: '青城会' } })
  pass(100)
  const { awards } = await client.request('ac.l', { type: 'guildExpRank' })
  expect(awards).toEqual([{ propId: 109, num: 500 }])
})

test('packs are sold as often as the level of patrons allows, while the round runs', async () => {
  begin('fpRank')
  const buy = (gId: number) => client.request('ac.n', { type: 'fpRank', gId })
  // Pack 41 can be bought once here, so the second try meets the limit, while pack 2 is not on
  // offer at all.
  expect((await buy(41)).awards).toEqual([{ propId: 175, num: 100 }])
  expect((await buy(41)).msg).toBe('已达购买上限')
  expect((await buy(2)).msg).toBe('礼包不存在')
  pass(110)
  expect((await buy(41)).msg).toBe('活动已结束')
})
