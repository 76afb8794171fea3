/*
 * Tests the goals, offers, doubles and packs that go with competitions for rank. One player is
 * shared by all tests, while new rounds of three competitions are put in place before each, along
 * with 1000 diamonds, so that claims and purchases of one test do not use up those of the next.
 * Most steps count a deed or move the clock and then compare the answer of a route with the
 * player's own state.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { RushTopTaskType as Kind } from '../../game/shared/goals'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { guildOf } from '../features/guilds'
import { deliver } from '../features/purchases'
import { enterGame, type GrowthTest } from '../testing/growth'
import { residentsOf } from '../world/areas'
import { count } from '../world/counters'

let game: GrowthTest
let server: GrowthTest['test']['server']
/**
 * Goes up with each round made, so that no two rounds get the same idx even if the clock has
 * hardly moved.
 */
let idx = 0
beforeAll(async () => {
  game = await enterGame(8)
  server = game.test.server
  game.grow(30)
})
afterAll(() => game.close())

/** Another round of these, which has just begun. */
beforeEach(() => {
  const now = server.clock.seconds
  const times = { start: now + 1, end: now + 1000, awardStart: now + 1100, awardEnd: now + 9000 }
  const activities = ['expRank', 'guildExpRank', 'bcCrossRank'].map((id) => {
    return { id, idx: now * 10 + idx++, cId: 1, num: 100, ...times }
  })
  control(server, { activities, player: { uId: game.player.i.uId, set: { gc: 1000 } } })
  // Two seconds are enough to pass the start, which lies one second ahead.
  server.clock.advance(2000)
  server.host.goOn()
})

const part = async (id: string) => (await game.ask('ac.a')).l.find((round: { id: string }) => round.id === id)
const claim = (type: string, achieveType: Kind, id = 1) => game.ask('ac.ll', { type, id, achieveType })

test('a goal is rewarded once it is reached, and once; those of the day come again', async () => {
  // The day begins with the counts as they are now, so nothing done earlier adds to the goal of
  // the day.
  game.player.spans.day = { ...game.player.counts }
  expect((await claim('expRank', Kind.dailyTask)).s).toBe(1)
  count(game.player, 'costPhy', 100)
  expect((await claim('expRank', Kind.dailyTask)).awards).toContainEqual({ propId: PropId.bossBuff, num: 1 })
  expect((await claim('expRank', Kind.dailyTask)).s).toBe(1)
  expect(await part('expRank')).toMatchObject({ dailyNum: expect.any(Number), dl: [{ id: 1, award: 1 }] })

  // The day is made to end now, and the next second crosses into a new one: the number falls to 0
  // and the goal is open again.
  game.player.i.nextDayTime = server.clock.seconds
  server.clock.advance(1000)
  expect(await part('expRank')).toMatchObject({ dailyNum: 0, dl: [{ id: 1, award: 0 }] })

  // On a day after the round there is nothing more to be won by what is spent then.
  const round = server.world.activities.list.find(({ id }) => id === 'expRank')!
  // A day before the next midnight is the beginning of today, so the round now ended before
  // anything below is spent.
  Object.assign(round, { end: game.player.i.nextDayTime - 86_400 })
  count(game.player, 'costPhy', 100)
  expect((await claim('expRank', Kind.dailyTask)).s).toBe(1)
})

test('what members do together counts by heads, and only who helps to run the guild takes what adverts bring', async () => {
  const { player } = game
  control(server, { player: { uId: player.i.uId, guild: '听雪楼' } })
  const guild = guildOf(server.world, player)!
  const mates = residentsOf(server.world, player.i.sId).slice(0, 2)
  for (const mate of mates) control(server, { player: { uId: mate.i.uId, guild: '听雪楼' } })
  // Three members pay 6 each. The player sees his own 6 as the number, and 3 as the persons who
  // reached the goal.
  for (const one of [player, ...mates]) count(one, 'recharge', 6)
  expect(await part('guildExpRank')).toMatchObject({ rechargeNum: 6, rl: [{ id: 1, award: 0, person: 3 }] })
  expect((await game.ask('ac.rk', { type: 'guildExpRank' })).l).toHaveLength(
    Object.keys(guild.members).length,
  )
  expect((await claim('guildExpRank', Kind.limitRecharge)).s).toBe(0)

  await game.ask('ac.ads', { type: 'guildExpRank' })
  expect(await part('guildExpRank')).toMatchObject({ adNum: 1, adl: [{ id: 1, award: 0, person: 1 }] })
  expect((await claim('guildExpRank', Kind.limitadvertising)).s).toBe(1)
})

test('offers and doubles are sold for as long as the competition runs, and no more than may be had', async () => {
  const { player } = game
  const buy = (num: number) => game.ask('ac.by', { type: 'expRank', id: 1, num })
  const before = game.owned(PropId.bossBuff)
  // Asking for 6 is refused as a whole rather than cut to the 5 that may be had. After those 5 not
  // even one more is sold, and the 1000 diamonds have become 800, which makes 40 apiece.
  expect((await buy(6)).s).toBe(1)
  expect((await buy(5)).awards).toEqual([{ propId: PropId.bossBuff, num: 5 }])
  expect((await buy(1)).s).toBe(1)
  expect([player.i.gc, game.owned(PropId.bossBuff) - before]).toEqual([800, 5])

  player.awardBuff.exp = 80
  // A double uses up one bossBuff, leaving 4 of the 5, and fills exp from 80 to its full 100. Once
  // it is full, another is refused.
  expect((await game.ask('ab.a', { type: 'expRank' })).s).toBe(0)
  expect([player.awardBuff.exp, game.owned(PropId.bossBuff) - before]).toEqual([100, 4])
  expect((await game.ask('ab.a', { type: 'expRank' })).s).toBe(1)
  expect((await game.ask('ab.a', { type: 'guildExpRank' })).s).toBe(1)
  // Emptied first, so that the refusal below comes from the end of the competition and not from a
  // full buff. The clock then goes 1001 seconds on, past the end at 1000.
  player.awardBuff.exp = 0
  server.clock.advance(1_001_000)
  expect((await game.ask('ab.a', { type: 'expRank' })).s).toBe(1)
  expect((await buy(1)).s).toBe(1)
})

test('a pack for money belongs to the competition that sells it, and is refused before anybody pays twice', async () => {
  const { player } = game
  // The answer keeps the order of the ids asked for, so the fourth entry is pack 53.
  const [, , , pack] = (await game.ask('ac.z', { ids: [41, 44, 45, 53], type: 'expRank' })).conf
  expect(pack).toMatchObject({ id: 53, type: '1', recharge_type: 'expRank' })
  const buyer = { world: server.world, player, now: server.clock.seconds, giftId: 53 }
  // Delivered directly, as if the payment had gone through. The pack is then used up, and asking
  // to pay for it again must fail before any money moves.
  deliver(buyer, { id: 21, type: 3, name: '', desc: '', num: 60, yuan: 6, dollars: 1 })
  expect((await part('expRank')).gifts).toEqual({ 53: 1 })
  expect(await game.ask('pay.b', { id: 21, gId: 53 })).toMatchObject({ s: 1 })
})
