/*
 * Tests the battles of guilds: when points decide one, who is paid, how rivals behave when nobody
 * looks, and what differs when several servers meet. A test begins a round through control, adds
 * points directly in the feature or lets time pass, and then reads the outcome through the routes
 * as a client would. Server, client and player are made anew before each test, so no score carries
 * over.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { type BattleId, WINNING_SCORE } from '../../game/shared/events/guildBattle'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { joinBattle, openBattle, winPoints } from '../features/guildBattle'
import { waiting } from '../features/payouts'
import { passTime, startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { residentsOf } from '../world/areas'

let game: TestServer
let client: BareClient
let uId: number
beforeEach(async () => {
  game = await startTestServer({ residents: 12 })
  // A Monday, as months count from zero. With speed 0 the clock stands still until a test passes
  // time, so slow requests cannot push a round past its end.
  game.server.clock.set({ now: Date.UTC(2027, 0, 4, 4, 0, 10), speed: 0 })
  client = await BareClient.enter(game.url, 'hero')
  uId = (await client.request('u.b')).i.uId
})
afterEach(() => game.close())

const one = (who = uId) => game.server.world.players.get(who)!
const pass = (seconds: number) => passTime(game, seconds, 10)

function begin(id: BattleId): void {
  // The battle lasts 1800 seconds and the awards follow at once for another 4500, so passing 1800
  // seconds from here lands exactly where claiming begins.
  const now = game.server.clock.seconds
  const times = { start: now, end: now + 1800, awardStart: now + 1800, awardEnd: now + 6300 }
  control(game.server, {
    player: { uId, guild: '青城会', set: { mlv: 40 } },
    activities: [{ id, idx: now, cId: 1, ...times }],
  })
  // Residents 0 and 1 join the player's guild, 3 and 5 one rival and 2 and 4 the other; those from
  // 6 on are given no guild here. The first test relies on this order when it picks mate, idle and
  // rival.
  for (const [at, { i }] of residentsOf(game.server.world, 1).entries())
    if (at < 6)
      control(game.server, { player: { uId: i.uId, guild: at < 2 ? '青城会' : at % 2 ? '白驼会' : '丐帮' } })
}
const roundOf = (id: BattleId) => game.server.world.activities.list.find((round) => round.id === id)!
const record = async (id: BattleId) =>
  (await client.request('ac.a')).l.find((round: { id: string }) => round.id === id)

test('the guild that has enough wins at once: from then on nothing counts, and its members are paid', async () => {
  begin('guildBattle')
  const { world } = game.server
  const [mate, idle, rival] = residentsOf(world, 1)
  const round = roundOf('guildBattle')
  // Joining is all the mate does. It makes him one who has fought, in contrast to the idle member
  // of the same guild.
  joinBattle(mate!, round)
  winPoints(world, rival!, round, 100)
  // One point short of winning, so the battle still runs and there is nothing to claim yet.
  winPoints(world, one(), round, WINNING_SCORE - 1)
  expect((await record('guildBattle')).status).toBe(1)
  expect((await client.request('ac.l', { type: 'guildBattle' })).msg).toBe('没有可领取的奖励')
  // The last points are not cut off at the winning score: WINNING_SCORE - 1 + 10 gives the
  // WINNING_SCORE + 9 expected below. The rival's 9000 come after the decision, so he stays at
  // 100.
  winPoints(world, one(), round, 10)
  winPoints(world, rival!, round, 9000)
  expect((await record('guildBattle')).status).toBe(2)
  expect(openBattle(world, 1, 'guildBattle')).toBeUndefined()
  const { l, self } = await client.request('ac.k', { type: 'guildBattle', max: 20 })
  expect(l.map(({ score }: { score: number }) => score)).toEqual([WINNING_SCORE + 9, 100])
  expect([self.name, self.rank, self.sId]).toEqual(['青城会', 1, undefined])
  expect((await client.request('ac.at')).l).toEqual({})
  const before = one().i.gc
  await client.request('ac.l', { type: 'guildBattle' })
  // He leads them: his own reward, and that of each member.
  expect(one().i.gc - before).toBe(100)
  expect((await client.request('ac.l', { type: 'guildBattle' })).s).toBeGreaterThan(0)
  // Who has fought has his part though he never held an arena, and who has stayed at home has none.
  expect([mate, idle].map((who) => waiting(world, who!).guildBattle)).toEqual([1, undefined])
})

test('where no player looks rivals hold the arenas in turn, and never come near to winning', async () => {
  begin('guildBattle')
  const holders = new Set<string>()
  // Twenty-nine rounds of 60 seconds make 1740, which is still within the 1800 of the battle.
  for (let minute = 0; minute < 29; minute++) {
    // At most one arena is held at a time, so the change of holders shows only in the names
    // collected over the minutes.
    const held = Object.entries<string>((await client.request('ac.at')).l)
    expect(held.length).toBeLessThanOrEqual(1)
    for (const [, name] of held) holders.add(name)
    pass(60)
  }
  expect(holders.size).toBeGreaterThan(1)
  expect(holders).not.toContain('青城会')
  const { l } = await client.request('ac.k', { type: 'guildBattle' })
  // The bound holds for the scores of all guilds together: if the sum is at most half of what
  // wins, no single guild can be near it.
  const sum = l.reduce((all: number, { score }: { score: number }) => all + score, 0)
  expect(sum).toBeGreaterThan(WINNING_SCORE / 3)
  expect(sum).toBeLessThanOrEqual(WINNING_SCORE / 2)
})

test('where several servers meet their guilds are named with them, and servers are rewarded as well', async () => {
  begin('crossGuildBattle')
  const { world } = game.server
  const { l, p, t } = await client.request('cr.a', { name: 'crossGuildBattle' })
  expect([l.length, l[1].id, l[1].gId, p, typeof t]).toEqual([6, 20000102, 1, 1, 'string'])
  expect((await client.request('ac.at', { gId: 1 })).s).toBe(0)
  winPoints(world, one(), roundOf('crossGuildBattle'), 50)
  const ranks = await client.request('ac.ck', { type: 'crossGuildBattle', isSv: 0 })
  expect(ranks.l).toMatchObject([{ name: '青城会', sId: 1, score: 50, rank: 1 }])
  pass(1800)
  // Guilds (0) and servers (1) are claimed apart, so each pays once and refuses the second time.
  for (const isSv of [0, 1]) {
    const claim = () => client.request('ac.cl', { type: 'crossGuildBattle', isSv })
    expect((await claim()).awards).toContainEqual({ propId: PropId.gc, num: expect.any(Number) })
    expect((await claim()).msg).toBe('没有可领取的奖励')
  }
})
