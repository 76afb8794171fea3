/*
 * Plays daily, guild and cross-server trials through requests against one shared server, with the
 * clock moved by hand. Fights are steered by commands to the host, and guild kills are mostly
 * entered directly with countGuildKill, so that claiming can be tested without fighting. Clearing
 * before each test does not set back the clock, which is why times are compared with its current
 * value. Guilds are gathered anew by the tests that need one.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { EntryRefusal } from '../../game/shared/fight'
import { guildLevels } from '../../game/shared/guild/levels'
import { LEADER, MEMBER } from '../../game/shared/guild/roles'
import { PropId } from '../../game/shared/propIds'
import { DAY } from '../../game/shared/time'
import { control } from '../control'
import { enterGuild, leaveGuild } from '../features/guilds'
import { countGuildKill } from '../features/trials'
import { Status } from '../refusal'
import { type Fellow, GuildTest } from '../testing/guild'

let game: GuildTest
let leader: Fellow
let member: Fellow
let stranger: Fellow
beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  member = await game.enter('member')
  stranger = await game.enter('stranger')
})
beforeEach(() => game.clear())
afterAll(() => game.close())

const status = async (fellow: Fellow, route: string, params?: object) => (await fellow.ask(route, params)).s
/**
 * The host goes on before the jump as well, so that what was due today is done before the day
 * changes. Afterwards it goes on again to begin the new day.
 */
const tomorrow = () => {
  game.server.host.goOn()
  control(game.server, { clock: { advance: DAY * 1000 } })
  game.server.host.goOn()
}

test('one more fight against daily bosses can be bought a day, for a token or ingots, and each kind has its own', async () => {
  const { l, info } = await member.ask('md.a', { mId: [61101] })
  expect(l).toMatchObject({ 61101: { ms: [{ cId: 61101, nextTime: 0 }], cd: 0, kill: '', onNum: 0 } })
  expect([Object.keys(l), info[1], info[4]]).toEqual([
    ['61101'],
    { num: 1, ad: 0, pay: 0 },
    { num: 1, ad: 0, pay: 0 },
  ])
  // The member has no token, so paying with one is refused and the fights stay as they were. The
  // next request pays with ingots.
  expect(await status(member, 'md.b', { type: 1, cost: 1 })).toBe(Status.itemLack)
  // The open box has to show it at once.
  const { c } = await member.ask('md.b', { type: 1, cost: 2 })
  // Just the two changed fields come: num from 1 to 2 and pay from 0 to 1. ad stayed the same and
  // is left out.
  expect(c['DailyBoss.getInfo']).toEqual({ info: { 1: { '@s.num': 2, '@s.pay': 1 } } })
  expect([member.player.i.gc, member.player.dailyFights[1]]).toEqual([250, { num: 2, ad: 0, pay: 1 }])
  expect(await status(member, 'md.b', { type: 1, cost: 2 })).toBe(Status.failed)
  expect(await status(member, 'md.b', { type: 9, cost: 2 })).toBe(Status.badParams)
  // Neither the second purchase of the day nor the unknown type has cost anything.
  expect(member.player.i.gc).toBe(250)
  tomorrow()
  expect((await member.ask('md.a')).info[1]).toEqual({ num: 1, ad: 0, pay: 0 })
})

test('a trial is entered and left by its name; the guild’s ranking tells what each member has done', async () => {
  const guild = game.gather('听雨楼', [[member, LEADER]])
  member.player.i.lv = member.player.i.mlv = 60
  const place = { name: 'guildFb', cId: 61501 }
  // The stranger is in no guild and is turned away.
  expect(await status(stranger, 'm.a', place)).toBe(EntryRefusal.notYet)
  const { ms, rankList, scene } = await member.ask('m.a', place)
  expect([scene, rankList.l]).toEqual(['guildFb_61501', []])
  const { fights } = game.server.host
  fights.command({ uId: member.uId, attack: ms[0].id, blows: 3 })
  const { l } = await member.ask('lge.c', { cId: 61501, guild: guild.id })
  expect(l).toMatchObject([{ id: member.uId, rank: 1 }])
  expect(l[0].score).toBeGreaterThan(0)
  // Who runs from the boss has to wait.
  expect((await member.ask('m.b', place)).cd).toBe(game.server.clock.seconds + 15)
  expect(await status(member, 'm.a', place)).toBe(EntryRefusal.cooling)
  // The list reads the same cooling that leaving the boss has set, so both replies name the same
  // moment.
  expect((await member.ask('lge.a', { mId: [61501] })).l[61501].cd).toBe(game.server.clock.seconds + 15)
})

test('each member claims his share of a guild’s kill once, as often as the guild’s level allows', async () => {
  const guild = game.gather('听雨楼', [
    [leader, LEADER],
    [member, MEMBER],
  ])
  const { world } = game.server
  // The pattern below matches just two kills, so a guild of level 1 may count two.
  const most = guildLevels[1]!.factionAtkLimit
  for (let time = 1; time <= most; time++)
    countGuildKill(world, guild, { bossId: 61501, time, first: '燕', isOwner: time === 1 })
  const { gInfo, uInfo } = await member.ask('lge.a')
  // The first kill was the guild's own and offers a share; the second was not, and its list stays
  // empty.
  expect(gInfo).toMatchObject([{ bossId: 61501, time: 1, first: '燕', po: [{ num: 3 }] }, { po: [] }])
  expect(uInfo).toEqual([])
  // Stones may lie in the bag or be counted on the player himself. Where the bag has none, the
  // number comes from btc, and the same reading serves before and after.
  const stones = () =>
    member.player.props.find(({ cId }) => cId === PropId.qianghuashi)?.num ?? member.player.i.btc
  const before = stones()
  const claim = (fellow: Fellow, time: number) => status(fellow, 'lge.b', { bossId: 61501, time })
  // One claim succeeds, its repetition fails, and so does one for a kill that never happened. The
  // stones rise by 45 once.
  expect([await claim(member, 1), await claim(member, 1), await claim(member, 99)]).toEqual([
    0,
    Status.failed,
    Status.failed,
  ])
  expect(stones()).toBe(before + 45)
  expect(await claim(stranger, 1)).toBe(Status.failed)
  expect((await member.ask('lge.a')).uInfo).toEqual([{ bossId: 61501, time: 1 }])
  // Another guild's kills are not his as well.
  expect(await claim(member, 2)).toBe(0)
  const other = game.gather('沧浪阁', [[member, LEADER]])
  countGuildKill(world, other, { bossId: 61501, time: 5, first: '燕', isOwner: true })
  // The kill exists in his new guild, but he has made two claims today, and changing guilds does
  // not open a third.
  expect(await claim(member, 5)).toBe(Status.failed)
  tomorrow()
  expect((await leader.ask('lge.a')).gInfo).toEqual([])
  expect((await member.ask('lge.a')).uInfo).toEqual([])
})

test('neighbours fight for their guild while nobody looks, and leave a boss to players', () => {
  const guild = game.gather('听雨楼', [[leader, LEADER]])
  const neighbour = game.server.world.addPlayer('', 1)
  neighbour.i.lv = 70
  enterGuild(game.server.host, guild, neighbour)
  // A higher level is set and the kills are emptied, so that the list checked at the end holds
  // what the neighbour brought about.
  guild.lv = 3
  guild.kills = []
  const { host } = game.server
  host.goOn()
  // Three steps of three hours. Nobody sends a request in between: the host alone moves the
  // neighbour on.
  for (let hours = 0; hours < 9; hours += 3) {
    control(game.server, { clock: { advance: 3 * 3_600_000 } })
    host.goOn()
  }
  expect(guild.kills).toMatchObject([{ bossId: 61502, first: neighbour.i.uNa }, { isOwner: true }])
  leaveGuild(game.server.world, neighbour)
})

test('lists of trials on other servers say where these are, by the map of the round', async () => {
  const { l, p, t } = await member.ask('cr.a', { type: 172 })
  expect(l).toHaveLength(5)
  expect(l[0]).toMatchObject({ id: 61202, gId: 1, guild: '', cd: 0, ms: [{ cId: 61202 }] })
  expect([typeof l[0].h, typeof l[0].p, p, typeof t]).toEqual(['string', 'string', 1, 'string'])
  // A trial can also be asked for by name, and the ids then narrow the list to those given.
  expect((await member.ask('cr.a', { name: 'yumenPass', id: [61601] })).l).toHaveLength(1)
  const now = game.server.clock.seconds
  game.server.world.setActivities([{ id: 'practice', idx: 1, cId: 1, start: now, end: now + 99 }])
  expect((await member.ask('ac.a')).l).toMatchObject([{ id: 'practice', servers: [1, 2, 3, 4, 5, 6] }])
})

test('what a guild has won in a day is not there to be had again when the next one begins', async () => {
  const guild = game.gather('听雨楼', [[member, LEADER]])
  const { world, clock } = game.server
  // Boss and time together identify a kill, so the same object serves for counting it and as the
  // parameters of the claim.
  const kill = { bossId: 61501, time: clock.seconds }
  countGuildKill(world, guild, { ...kill, first: '', isOwner: false })
  expect(await status(member, 'lge.b', kill)).toBe(0)
  // Nothing has happened by itself since midnight: this request is the first thing of the day.
  clock.advance(1000 * (member.player.i.nextDayTime - clock.seconds))
  expect(await status(member, 'lge.b', kill)).toBe(Status.failed)
})
