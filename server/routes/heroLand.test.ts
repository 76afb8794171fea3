/*
 * Tests the island event as a guild lives through it: goals and adverts bring tokens, a token is
 * spent on a boss, members claim their shares, and damage is ranked within the guild. The server
 * and the three players stay the same throughout, but each test gets a new round and gathers its
 * own guild. The rival stays outside unless a test takes him in. Progress is made directly in the
 * world, and the results are mostly read through the routes.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { MemberTask } from '../../game/shared/goals'
import { LEADER, MEMBER } from '../../game/shared/guild/roles'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { countIslandKill } from '../features/island'
import { Status } from '../refusal'
import { BareClient } from '../testing/bareClient'
import { type Fellow, GuildTest } from '../testing/guild'
import { count } from '../world/counters'

let game: GuildTest
let leader: Fellow
let member: Fellow
let rival: Fellow
beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  member = await game.enter('member')
  rival = await game.enter('rival')
})
afterAll(() => game.close())

/**
 * Never set back, so each test plays in a round with a number of its own and claims or counts from
 * an earlier one do not reach into it.
 */
let idx = 0
/** Another round, which has begun a moment ago. */
beforeEach(() => {
  game.clear()
  for (const { player } of [leader, member, rival]) player.i.lv = player.i.mlv = 60
  const now = game.server.clock.seconds
  // The start lies one second ahead and two are passed below, so the server goes through the
  // beginning itself. With now at 1000 the round starts at 1001 and the test begins at 1002.
  const times = { start: now + 1, end: now + 1000, awardEnd: now + 2000 }
  control(game.server, { activities: [{ id: 'heroLand', idx: ++idx, cId: 1, ...times }] })
  pass(2)
})

function pass(seconds: number): void {
  game.server.clock.advance(seconds * 1000)
  game.server.host.goOn()
}
const gather = () =>
  game.gather('听雨楼', [
    [leader, LEADER],
    [member, MEMBER],
  ])
const status = async (fellow: Fellow, route: string, params?: object) => (await fellow.ask(route, params)).s
const list = { name: 'heroLand', id: [61701] }

test('what members do together brings the guild its letters, and each hears of it once', async () => {
  const guild = gather()
  // 70 and 20 make 90, short of the goal of 100, so a minute later there is neither token nor
  // news. The 10 that follow complete it and bring 2 tokens.
  count(leader.player, 'costPhy', 70)
  count(member.player, 'costPhy', 20)
  pass(60)
  expect([guild.hlToken, (await member.ask('ac.gta', { type: 'heroLand' })).l]).toEqual([0, []])
  count(member.player, 'costPhy', 10)
  pass(60)
  expect(guild.hlToken).toBe(2)
  const badge = async () => (await member.ask('u.q')).heroLandTask.state
  expect(await badge()).toBe(1)
  const news = () => member.ask('ac.gta', { type: 'heroLand' })
  expect((await news()).l).toMatchObject([
    { type: MemberTask.task, id: 21, l: [{ uId: leader.uId }, { uId: member.uId }] },
  ])
  // The first call of news above has used up the message, so this one is empty and the badge is
  // gone.
  expect([(await news()).l, await badge()]).toEqual([[], 0])
  const record = (await member.ask('ac.a')).l[0]
  expect(record).toMatchObject({
    achieveNum: 100,
    adNum: 0,
    l: [{ id: 21, award: 1 }, { award: 0 }, { award: 0 }],
  })
  expect((await member.ask('ac.rk', { type: 'heroLand', kind: MemberTask.task })).l).toMatchObject([
    { rank: 1, score: 70 },
    { rank: 2, score: 30 },
  ])
})

test('adverts count for the guild, as many as there are', async () => {
  const guild = gather()
  const watch = (fellow: Fellow) => status(fellow, 'ac.ads', { type: 'heroLand' })
  // The rival has no guild here and is refused. The member's first advert brings the guild 1
  // token.
  expect([await watch(rival), await watch(member), guild.hlToken]).toEqual([Status.failed, 0, 1])
  // Two adverts are all that one player may watch; his third is refused and does not count.
  expect([await watch(member), await watch(member)]).toEqual([0, Status.failed])
  expect([await watch(leader), guild.hlToken]).toEqual([0, 1])
  // The guild's fourth advert reaches the next goal, for the third left the tokens at 1 and this
  // one raises them to 3.
  expect([await watch(leader), guild.hlToken]).toEqual([0, 3])
})

test('each member claims his share of a won boss once, and no more of them in another guild', async () => {
  const guild = gather()
  const { world } = game.server
  // Without a token a kill is not counted. With one it is, and the token is spent.
  expect(countIslandKill(world, guild, 61701, '燕')).toBe(false)
  guild.hlToken = 1
  expect([countIslandKill(world, guild, 61701, '燕'), guild.hlToken]).toEqual([true, 0])
  const { l, gInfo, uInfo } = await member.ask('cr.a', list)
  expect([l[61701].gId, l[61701].ms[0].cId, uInfo]).toEqual([1, 61701, []])
  expect(gInfo).toMatchObject([{ bossId: 61701, first: '燕' }])
  expect((await member.ask('u.q')).heroLand.state).toBe(1)
  const { bossId, time } = gInfo[0]
  const claim = (fellow: Fellow) => status(fellow, 'ac.au', { bossId, time })
  const stones = () => member.player.props.find(({ cId }) => cId === PropId.qianghuashi)?.num ?? 0
  const before = stones()
  // The claims run in order: the member is paid, his second try is refused, and the rival is no
  // member of this guild.
  expect([await claim(member), await claim(member), await claim(rival)]).toEqual([
    0,
    Status.failed,
    Status.failed,
  ])
  expect(stones() - before).toBe(110)
  expect((await member.ask('u.q')).heroLand.state).toBe(0)

  const other = game.gather('沧浪阁', [
    [rival, LEADER],
    [member, MEMBER],
  ])
  other.hlToken = 1
  countIslandKill(world, other, 61702, '雁')
  const [kill] = (await member.ask('cr.a', list)).gInfo
  // Both joined this guild together and before the kill, and the boss is another one. What shuts
  // the member out is that he has already claimed in this round, while the rival has not.
  expect(await status(member, 'ac.au', kill)).toBe(Status.failed)
  expect(await status(rival, 'ac.au', kill)).toBe(0)
  // This goes past awardEnd, after which even the list of bosses is refused.
  pass(2000)
  expect(await status(rival, 'cr.a', list)).toBe(Status.failed)
})

test('the ranking of a boss tells what each member of a guild has done', async () => {
  const guild = gather()
  const { l, t } = await member.ask('cr.a', list)
  // The fight runs over a second connection, whose address and token come from the list just
  // fetched.
  const cross = await BareClient.open(`ws://${l[61701].h}/${l[61701].p}`)
  await cross.request('ctr.enter', { token: t, ver: '1.1.5', locate: 'zh_cn' })
  const place = { type: 6, cId: 61701, gId: 1, name: 'heroLand' }
  const { ms } = await cross.request('ctr.a', place)
  // The blows need the fight that ctr.a has just opened, and without them there would be nothing
  // to rank.
  game.server.host.fights.command({ uId: member.uId, attack: ms[0].id, blows: 3 })
  const ranks = await cross.request('ctr.gr', { ...place, guild: guild.id })
  expect(ranks.l).toMatchObject([{ id: member.uId, rank: 1 }])
  expect((await cross.request('ctr.gr', { ...place, guild: 1 })).l).toEqual([])
})
