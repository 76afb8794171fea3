/*
 * Tests the ways into a guild: founding, searching, joining at once, and applying with a later
 * answer. Before each test one guild is set to take applications and another is left free to
 * enter, with two guildless players to try them. Places are filled with made-up member ids when a
 * test needs a full guild. Several tests send competing requests, to see that the outcome happens
 * once.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { DEPUTY, ELDER, LEADER, MEMBER } from '../../../game/shared/guild/roles'
import { control } from '../../control'
import type { Guild } from '../../features/guilds'
import { Status } from '../../refusal'
import { type Fellow, GuildTest } from '../../testing/guild'

let game: GuildTest
let leader: Fellow
let deputy: Fellow
let rival: Fellow
let one: Fellow
let two: Fellow
let guild: Guild
let other: Guild
beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  deputy = await game.enter('deputy')
  rival = await game.enter('rival')
  one = await game.enter('one')
  two = await game.enter('two')
})
beforeEach(async () => {
  game.clear()
  guild = game.gather('听雨楼', [
    [leader, LEADER],
    [deputy, DEPUTY],
  ])
  other = game.gather('沧浪阁', [[rival, LEADER]])
  // With open at 3 this guild takes applications, while the other one keeps letting people in at
  // once.
  Object.assign(guild, { open: 3 })
  await Promise.all([leader, one, two].map((fellow) => fellow.forget()))
})
afterAll(() => game.close())

const status = async (fellow: Fellow, route: string, params?: object) => (await fellow.ask(route, params)).s
/** All places but so many are taken. */
const leaveRoom = (room: number) => {
  // A first-level guild has ten places. Members are counted again on each round, so leaveRoom(1)
  // stops at nine and leaveRoom(0) at ten.
  const most = 10
  for (let id = 1; Object.keys(guild.members).length < most - room; id++) guild.members[id] = MEMBER
}

test('a guild is founded by whoever can pay for it, under a name that nobody else has by then', async () => {
  const settings = { name: encodeURIComponent('醉仙会'), open: 3, icon: 4, notice: '', encode: 1 }
  // Asking for a name reserves nothing: both are told that it is free, and whoever founds first
  // gets it.
  expect([await status(one, 'lg.i', settings), await status(two, 'lg.i', settings)]).toEqual([0, 0])
  // One gc short of the price of 300. The failed attempt must leave the name free, for the second
  // player founds under it next.
  one.player.i.gc = 299
  expect(await status(one, 'lg.a', settings)).toBe(Status.diamondsLack)
  expect(await status(two, 'lg.a', settings)).toBe(0)
  expect(game.guildOf(two)).toMatchObject({ name: '醉仙会', open: 3, icon: 4, wealth: 500 })
  expect(await two.ask('lg.e')).toMatchObject({ role: LEADER, mNum: 1 })
  one.player.i.gc = 300
  expect(await status(one, 'lg.a', settings)).toBe(Status.nameTaken)
  // One level below the 22 at which founding has worked.
  one.player.i.lv = 21
  expect(await status(one, 'lg.a', { name: '新' })).toBe(Status.levelLack)
  // Refused attempts cost nothing, while the founder has paid all of his 300.
  expect([one.player.i.gc, two.player.i.gc]).toEqual([300, 0])
})

test('guilds show themselves to whoever might join, those with room first', async () => {
  await one.ask('lg.q', { gId: guild.id })
  // Filled after the application, since a full guild would have refused it. Being full also puts
  // it last in the list below, although it was gathered first.
  leaveRoom(0)
  const { l } = await one.ask('lg.al')
  expect(l).toMatchObject([
    { name: '沧浪阁', num: 1, maxNum: 10, president: rival.player.i.uNa, apply: 0 },
    { name: '听雨楼', apply: 1 },
  ])
  expect((await one.ask('lg.b', { name: '雨' })).l).toHaveLength(1)
  expect((await one.ask('lg.j', { gId: other.id })).i.members).toMatchObject([
    { uId: rival.uId, role: LEADER },
  ])
  expect(await status(one, 'lg.j', { gId: 99 })).not.toBe(0)
})

test('whoever fits is in a free guild at once', async () => {
  const join = (fellow: Fellow) => status(fellow, 'lg.q', { gId: other.id })
  other.limitLv = 30
  expect(await join(one)).toBe(Status.levelLack)
  other.limitLv = 0
  one.player.i.guildTime = game.server.clock.seconds + 10
  expect(await join(one)).toBe(Status.cooling)
  one.player.i.guildTime = 0
  // The elements are evaluated in order, so the second request finds him in the guild already and
  // fails for that.
  expect([await join(one), await join(one)]).toEqual([0, Status.failed])
  expect(game.guildOf(one)).toBe(other)
  // He joined by his own request, so no push tells him of it.
  expect(one.heard('upush.ua')).toEqual([])
  other.open = 2
  expect(await join(two)).not.toBe(0)
})

test('one tap leads into a free guild, else to all who would have to agree', async () => {
  // The other guild takes everybody, so he enters it at once and leaves no application with the
  // first.
  expect(await status(one, 'lg.nd')).toBe(0)
  expect(game.guildOf(one)).toBe(other)
  other.open = 3
  expect(await status(two, 'lg.nd')).toBe(0)
  // Without a free guild the same request applies to both that fit.
  expect([guild, other].map(({ applications }) => applications.length)).toEqual([1, 1])
  // One guild is full and the other takes nobody, so nothing is left that fits.
  leaveRoom(0)
  other.open = 2
  control(game.server, { player: { uId: one.uId, guild: '' } })
  expect(await status(one, 'lg.nd')).not.toBe(0)
})

test('who has asked is let in once, whoever of the guild is quicker', async () => {
  await one.ask('lg.q', { gId: guild.id })
  expect((await deputy.ask('lg.r')).l).toMatchObject([{ uId: one.uId, uName: one.player.i.uNa, lv: 22 }])
  // The rival runs a guild that this applicant has not asked. His consent is answered with 0 but
  // lets nobody in.
  expect(await status(rival, 'lg.o', { ac: 1, tId: one.uId })).toBe(0)
  expect(game.guildOf(one)).toBeUndefined()
  const accept = { ac: 1, tId: one.uId }
  // Both managers agree at the same time. The later one finds the applicant in this very guild,
  // which is no error and not reported as another guild.
  const answers = await Promise.all([leader.ask('lg.o', accept), deputy.ask('lg.o', accept)])
  expect(answers).toMatchObject([
    { s: 0, alreadyGuild: 0 },
    { s: 0, alreadyGuild: 0 },
  ])
  expect([game.guildOf(one), guild.applications]).toEqual([guild, []])
  await vi.waitFor(() => expect(one.heard('upush.ua')).toEqual([{ guildId: guild.id, guildName: '听雨楼' }]))
  // The guild's message about the newcomer must come once, not once for each manager who agreed.
  const newcomers = leader.heard('push.msg').map(({ msg }) => msg.name)
  expect(newcomers.filter((name) => name === one.player.i.uNa)).toHaveLength(1)
})

test('who has found another guild meanwhile stays there', async () => {
  await one.ask('lg.q', { gId: guild.id })
  // The other guild lets him in at once, while his application to the first still waits there.
  await one.ask('lg.q', { gId: other.id })
  expect(await leader.ask('lg.o', { ac: 1, tId: one.uId })).toMatchObject({ s: 0, alreadyGuild: 1 })
  expect(game.guildOf(one)).toBe(other)
})

test('all are let in while there is room, and the others go on waiting until they are refused', async () => {
  for (const fellow of [one, two]) await fellow.ask('lg.q', { gId: guild.id })
  // One place is left for two applicants: the one who asked first gets it, and the other's
  // application stays.
  leaveRoom(1)
  await leader.ask('lg.o', { ac: 3 })
  expect([game.guildOf(one), game.guildOf(two), guild.applications.length]).toEqual([guild, undefined, 1])
  // Consent fails in a full guild without losing the application. Refusing all with ac 4 then
  // empties the list and tells him.
  expect(await status(leader, 'lg.o', { ac: 1, tId: two.uId })).not.toBe(0)
  await leader.ask('lg.o', { ac: 4 })
  expect(guild.applications).toEqual([])
  await vi.waitFor(() => expect(two.heard('upush.ue')).toHaveLength(1))
})

test('applications wait for those who run the guild, as long as they do', async () => {
  const waiting = async (fellow: Fellow) => (await fellow.ask('u.q')).guild.manage
  await one.ask('lg.q', { gId: guild.id })
  expect([await waiting(leader), await waiting(deputy), await waiting(rival)]).toEqual([1, 1, 0])
  // Looking at the list settles nothing, so the sign stays on for the deputy.
  await deputy.ask('lg.r')
  await leader.ask('lg.u', { tId: deputy.uId, role: ELDER })
  expect(await waiting(deputy)).toBe(1)
  // Set directly in the guild: the sign and the right to read the list both follow the present
  // role, so both are gone at once.
  guild.members[deputy.uId] = MEMBER
  expect(await waiting(deputy)).toBe(0)
  expect(await status(deputy, 'lg.r')).not.toBe(0)
})
