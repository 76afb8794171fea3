/*
 * Tests the guild activities and the gifts for levels with three players: a leader, a member and a
 * stranger without a guild. One server serves all tests, so the guild, the levels and the players'
 * parts are set anew before each, and each test first moves the clock to the week it needs. Status
 * 0 means granted, 1 refused and 100 an unknown or unreadable parameter.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { LEADER, MEMBER } from '../../../game/shared/guild/roles'
import { ZONE } from '../../clock'
import { control } from '../../control'
import { enterGuild, leaveGuild } from '../../features/guilds'
import { type Fellow, GuildTest } from '../../testing/guild'
import { activitiesOf } from '../../world/activities'
import { mondayOf } from '../../world/calendar'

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
/** Of four; at noon. */
const goToWeek = (week: number) =>
  control(game.server, {
    clock: { now: (mondayOf(2979 + week, ZONE) + 12 * 3600) * 1000, speed: 0 },
    calendar: true,
  })
beforeEach(() => {
  game.clear()
  game.gather('听雨楼', [
    [leader, LEADER],
    [member, MEMBER],
  ])
  for (const { player } of [leader, member, stranger]) {
    player.i.lv = player.i.mlv = 30
    // What was taken in an earlier test would otherwise still count, as the players stay the same.
    player.parts = {}
  }
})
afterAll(() => game.close())

/**
 * Gives undefined when the round is not among the player's activities.
 */
const part = ({ player }: Fellow, id: string): any =>
  activitiesOf(game.server.world, player).find((round) => round.id === id)
const status = async (fellow: Fellow, route: string, p: object = {}) => (await fellow.ask(route, p)).s
const sent = (text: string) => encodeURIComponent(text)

test('each member of a guild that is large enough takes the reward once', async () => {
  goToWeek(1)
  const claim = (fellow: Fellow, id: number) => status(fellow, 'ac.ao', { id })
  expect(part(member, 'leagueAssemble').members).toBe(2)
  // Two members reach goal 1. The second claim of the same player fails, but the leader's own
  // claim is not affected by it.
  expect([await claim(member, 1), await claim(member, 1), await claim(leader, 1)]).toEqual([0, 1, 0])
  // Goal 2 needs more members than there are, goal 9 does not exist, and the stranger has no guild
  // to count.
  expect([await claim(member, 2), await claim(member, 9), await claim(stranger, 1)]).toEqual([1, 100, 1])
  goToWeek(2)
  // The assembly does not run in the second week, so even a goal that exists is refused.
  expect(await claim(leader, 2)).toBe(1)
})

test('the leader names the guild once, and whoever takes the name is rewarded, alone and with the others', async () => {
  goToWeek(2)
  const claim = (fellow: Fellow, awardNum: number) => status(fellow, 'ac.ak', { awardNum })
  const name = (fellow: Fellow, pre: string) => status(fellow, 'ac.am', { pre: sent(pre) })
  expect([await name(member, '听雨'), await name(stranger, '听雨')]).toEqual([1, 1])
  // One is empty, one is too long with five characters, and two hold forbidden signs. The refusals
  // may differ in status, so only success is ruled out.
  for (const bad of ['', '五个字太长', '<b', '@']) expect(await name(leader, bad)).not.toBe(0)
  expect(await status(leader, 'ac.am', { pre: '%E4%B' })).toBe(100)
  await leader.forget()
  // Both reminders are answered with 0, yet the leader hears a single push.
  expect([await status(member, 'ac.an'), await status(member, 'ac.an')]).toEqual([0, 0])
  await leader.ask('u.c')
  expect(leader.heard('push.chat')).toHaveLength(1)
  expect([await name(leader, '听雨'), await name(leader, '醉仙')]).toEqual([0, 1])
  // With the name set there is nothing left to remind of, and the note belongs to the leader
  // alone.
  expect([await status(member, 'ac.an'), await status(member, 'ac.al', { msg: 'a' })]).toEqual([1, 1])
  expect(await member.ask('ac.aj')).toMatchObject({ pre: sent('听雨') })
  expect(await status(stranger, 'ac.aj')).toBe(0)
  // The note keeps its angle brackets and travels encoded; only the name is checked for them.
  expect([
    await status(leader, 'ac.al', { msg: sent('速来<b>') }),
    part(member, 'leagueRename'),
  ]).toMatchObject([0, { pre: sent('听雨'), msg: sent('速来<b>'), rename: false, renameNum: 0 }])
  expect([await claim(member, 0), await claim(member, 1)]).toEqual([1, 1])
  member.player.i.gc = 2000
  await member.ask('u.e', { name: sent('听雨客') })
  // Taking a name that starts with 听雨 sets the player's own mark and raises the guild's count to
  // 1.
  expect(part(member, 'leagueRename')).toMatchObject({ rename: true, renameNum: 1 })
  // Goal 0 is for one's own renaming, so the leader, who kept his old name, gets nothing.
  expect([await claim(member, 0), await claim(member, 0), await claim(leader, 0)]).toEqual([0, 1, 1])
  // The shared goal of 1 counts anybody in the guild, so the leader may take it; 3 is not reached.
  expect([await claim(leader, 1), await claim(leader, 3)]).toEqual([0, 1])
  // The next round begins without it.
  goToWeek(4)
  expect(part(member, 'leagueRename')).toMatchObject({ pre: '', rename: false, renameNum: 0, awardNum: [] })
})

test('neighbours follow one by one, and none of them takes the name of another', async () => {
  goToWeek(2)
  const { world, host } = game.server
  const mates = ['慕容长风', '慕容听雪'].map((name) => {
    const mate = world.addPlayer('', 1)
    mate.i.uNa = name
    enterGuild(host, game.guildOf(leader)!, mate)
    return mate
  })
  await leader.ask('ac.am', { pre: sent('听雨楼阁') })
  world.isTalkative = true
  host.goOn()
  for (let times = 0; times < 3; times++) {
    // Three steps of ten minutes give both neighbours time to act.
    control(game.server, { clock: { advance: 600_000 } })
    host.goOn()
  }
  // Four characters of prefix leave room for two of the old name. Both neighbours would become
  // 听雨楼阁慕容, so the second one keeps his name.
  expect(mates.map(({ i }) => i.uNa)).toEqual(['听雨楼阁慕容', '慕容听雪'])
  world.isTalkative = false
  // The server is shared with the next test, so the neighbours must not stay in the guild.
  for (const mate of mates) leaveGuild(world, mate)
})

test('gifts for levels are there once for each player, and some only for so many', async () => {
  const claim = (fellow: Fellow, lv: number) => status(fellow, 'kg.b', { lv })
  // At level 30 the gift for 20 is there once, and the one for 35 is still too high.
  expect([await claim(member, 20), await claim(member, 20), await claim(member, 35)]).toEqual([0, 1, 1])
  member.player.i.lv = leader.player.i.lv = 50
  // With 19 gone, one gift of level 50 is left: the member takes it and the leader comes too late.
  // Level 21 has no gift at all.
  game.server.world.areaStates.get(member.player.i.sId)!.levelGifts[50] = 19
  const ingots = member.player.i.gc
  expect([await claim(member, 50), await claim(leader, 50), await claim(leader, 21)]).toEqual([0, 1, 100])
  expect(member.player.i.gc - ingots).toBe(300)
  expect(await member.ask('kg.a')).toMatchObject({ i: [20, 50], l: { 20: 1, 50: 20 } })
})
