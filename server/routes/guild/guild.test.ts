/*
 * Tests the life of a guild through requests: roles, leaving, dissolving, settings, member lists
 * and levels. Before each test a guild of three and a rival guild of one are gathered anew, and a
 * stranger is left without one. Most expectations read the live guild and player objects, which
 * the server changes in place. The last test plays random requests and checks after each step that
 * guilds and players still agree.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { DEPUTY, ELDER, LEADER, MEMBER } from '../../../game/shared/guild/roles'
import { control } from '../../control'
import { earn, type Guild, matesOf } from '../../features/guilds'
import { type Fellow, GuildTest } from '../../testing/guild'
import { areaOf } from '../../world/areas'

let game: GuildTest
let leader: Fellow
let elder: Fellow
let member: Fellow
let stranger: Fellow
let rival: Fellow
let guild: Guild
beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  elder = await game.enter('elder')
  member = await game.enter('member')
  stranger = await game.enter('stranger')
  rival = await game.enter('rival')
})
beforeEach(async () => {
  // One test below leaves a guild battle running, and during it leaving, throwing out and
  // dissolving are refused.
  control(game.server, { activities: [] })
  game.clear()
  game.gather('沧浪阁', [[rival, LEADER]])
  guild = game.gather('听雨楼', [
    [leader, LEADER],
    [elder, ELDER],
    [member, MEMBER],
  ])
  // Drops what they have heard so far, so that the tests see only the pushes they cause
  // themselves.
  await Promise.all([leader, elder, member].map((fellow) => fellow.forget()))
})
afterAll(() => game.close())

const about = ({ uId }: Fellow) => ({ tId: uId })

test('each place has one holder, and those who get another one hear of it', async () => {
  // Read anew on each call, in the order leader, elder, member by first role, whatever they have
  // become since.
  const roles = () => [leader, elder, member].map(({ uId }) => guild.members[uId])
  // The place of elder is taken, so its holder drops to plain member, and both are told their new
  // role.
  await leader.ask('lg.u', { ...about(member), role: ELDER })
  expect(roles()).toEqual([LEADER, MEMBER, ELDER])
  await vi.waitFor(() => expect(elder.heard('upush.uc')).toEqual([{ role: MEMBER }]))
  expect(member.heard('upush.uc')).toEqual([{ role: ELDER }])
  // Handing over the lead swaps the two places: the old leader becomes elder, as the member was.
  // He then lacks the right to do it again.
  await leader.ask('lg.s', about(member))
  expect(roles()).toEqual([ELDER, MEMBER, LEADER])
  expect((await leader.ask('lg.s', about(elder))).s).not.toBe(0)
})

test('who leaves waits before he joins another guild, who is thrown out does not', async () => {
  const { clock } = game.server
  expect((await leader.ask('lg.m')).msg).toBe('帮主不可退出帮会')
  // Naming a guild that is not his present one is refused, so a late request cannot take him out
  // of a guild he joined since.
  expect((await elder.ask('lg.m', { gId: guild.id + 1 })).msg).toBe('你已不在此帮会中')
  await elder.ask('lg.m', { gId: guild.id })
  // Leaving by his own wish sets guildTime an hour ahead, 3600 seconds. Being thrown out, further
  // down, leaves it at 0.
  expect(elder.player.i).toMatchObject({ guildId: 0, guildLv: 0, guildTime: clock.seconds + 3600 })
  await vi.waitFor(() => expect(member.heard('upush.ui')).toEqual([{ memberId: 0 }]))
  // upush.ub is for those thrown out, so he who left of himself does not get it.
  expect(elder.heard('upush.ub')).toEqual([])
  await leader.ask('lg.p', about(member))
  expect(member.player.i).toMatchObject({ guildId: 0, guildTime: 0 })
  await vi.waitFor(() =>
    expect(member.heard('upush.ub')).toEqual([{ guildId: guild.id, guildName: '听雨楼' }]),
  )
})

test('a guild that is dissolved is gone for everybody; its name is free, its number is not', async () => {
  await leader.ask('lg.t')
  expect([leader, elder, member].map(game.guildOf)).toEqual([undefined, undefined, undefined])
  await vi.waitFor(() => expect(member.heard('upush.ud')).toHaveLength(1))
  // He gave the order himself, and its answer tells him enough; the push goes to the others.
  expect(leader.heard('upush.ud')).toEqual([])
  const next = game.gather('听雨楼', [[stranger, LEADER]])
  // Requests may name a guild by its id, so a reused number would let a late one hit the new
  // guild.
  expect(next.id).not.toBe(guild.id)
})

test('nobody goes while guilds fight each other', async () => {
  const now = game.server.clock.seconds
  // The round is just ending, but its awards run for ten more seconds, and the refusals hold
  // during that time as well.
  const round = { id: 'guildBattle', idx: 1, cId: 1, start: now - 10, end: now, awardEnd: now + 10 }
  control(game.server, { activities: [round] })
  const answers = [
    await member.ask('lg.m'),
    await leader.ask('lg.p', about(member)),
    await leader.ask('lg.t'),
  ]
  expect(answers.map(({ msg }) => msg)).toEqual(Array(3).fill('武林大会期间不可进行此操作'))
  expect(matesOf(game.server.world, guild)).toHaveLength(3)
})

test('a new name is paid for and nobody else has it; only the leader says how he is reached', async () => {
  // A refused request is refused whole: the notice sent with the taken name is not stored, and the
  // 300 gc stay.
  expect((await leader.ask('lg.n', { name: '沧浪阁', notice: '改' })).s).not.toBe(0)
  expect((await leader.ask('lg.n', { name: 'a<b' })).s).not.toBe(0)
  expect([guild.notice, leader.player.i.gc]).toEqual(['', 300])
  const name = encodeURIComponent('天机堂')
  await leader.ask('lg.n', { name, encode: 1, contactInfo: '飞鸽' })
  // The elder sends the name the guild already has, which costs nothing, and his contactInfo is
  // passed over while his other settings count. So 100 gc are paid once: 300 - 100 = 200.
  await elder.ask('lg.n', { name, encode: 1, contactInfo: '快马', open: 3, limitLv: 0, icon: 6 })
  expect(guild).toMatchObject({ name: '天机堂', contactInfo: '飞鸽', open: 3, icon: 6 })
  expect(leader.player.i.gc).toBe(200)
})

test('members know each other, whichever screen has asked for them', async () => {
  // The list is followed under both keys, since clients may keep it under either.
  const keys = ['guild_member.getMembers', 'GuildMember.getList']
  const { l } = await member.ask('lg.f')
  expect(l.map(({ uId, role, online }: Record<string, number>) => [uId, role, online])).toEqual([
    [leader.uId, LEADER, 1],
    [elder.uId, ELDER, 1],
    [member.uId, MEMBER, 1],
  ])
  // The changed level must come along under both keys with the next answer, not just under one.
  elder.player.i.lv = 9
  expect(Object.keys((await member.ask('lg.f')).c)).toEqual(keys)
  expect(await stranger.ask('lg.f')).toMatchObject({ l: [] })
})

test('members rise with their guild, and the funds are the guild’s', async () => {
  const { world } = game.server
  // A rise uses up its exp: 950 - 200 = 750, which is short of 800. The funds go from 500 to 540.
  earn(world, guild, 950, 40)
  // 200 lead to the second level, 800 to the third.
  expect(guild).toMatchObject({ lv: 2, exp: 750, wealth: 540 })
  // Far more than is needed, yet the level stops at 10. The members' own guildLv follows, and the
  // rival's guild is not touched.
  earn(world, guild, 1e9, 0)
  expect([guild.lv, member.player.i.guildLv, rival.player.i.guildLv]).toEqual([10, 10, 1])
  expect(await member.ask('lg.e')).toMatchObject({ lv: 10, mNum: 3, mMaxNum: 28, role: MEMBER })
})

test('whatever five players ask for, guilds have one leader each and agree with their members', async () => {
  const fellows = [leader, elder, member, stranger, rival]
  // A fixed seed makes all 300 steps the same in every run, so a failure can be repeated. The
  // first pick computes 7 * 16807 = 117649, and 117649 % 5 = 4 chooses the rival. The products
  // stay far below 2^53 and so are exact.
  let seed = 7
  const pick = <T>(list: readonly T[]): T => {
    seed = (seed * 16807) % 2147483647
    return list[seed % list.length]!
  }
  for (let step = 0; step < 300; step++) {
    const [one, other] = [pick(fellows), pick(fellows)]
    // join fills three of the eight places, so that guilds go on getting members while the other
    // requests empty them.
    const route = pick(['lg.m', 'lg.t', 'lg.p', 'lg.u', 'lg.s', 'join', 'join', 'join'])
    if (route === 'join')
      control(game.server, { player: { uId: one.uId, guild: pick(['听雨楼', '沧浪阁', '醉仙会']) } })
    else await one.ask(route, { ...about(other), role: pick([DEPUTY, ELDER]) })
    const guilds = Object.values(areaOf(game.server.world, 1).guilds)
    for (const { members } of guilds) {
      const roles = Object.values(members)
      for (const place of [LEADER, DEPUTY, ELDER])
        expect(roles.filter((role) => role === place).length).toBeLessThanOrEqual(1)
      // Together with the limit above this means exactly one leader where there are members, and
      // none in an empty guild.
      expect(roles.includes(LEADER)).toBe(roles.length > 0)
    }
    // Checks the link from both sides: the guild in guildId is the one that lists him, and with 0
    // no guild does.
    for (const { uId, player } of fellows)
      expect(guilds.filter(({ members }) => members[uId]).map(({ id }) => id)).toEqual(
        player.i.guildId ? [player.i.guildId] : [],
      )
  }
})
