/*
 * Tests donations and formations by sending requests to a started test game. Three players enter
 * once; before each test the game is cleared and a guild gathered from a leader and a member,
 * while the stranger stays outside. Tests set fields of guild and players directly as a starting
 * point, then check answers, live objects and pushed messages.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { ELDER, LEADER, MEMBER } from '../../../game/shared/guild/roles'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { control } from '../../control'
import type { Guild } from '../../features/guilds'
import { Status } from '../../refusal'
import { type Fellow, GuildTest } from '../../testing/guild'

let game: GuildTest
let leader: Fellow
let member: Fellow
let stranger: Fellow
let guild: Guild
beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  member = await game.enter('member')
  stranger = await game.enter('stranger')
})
beforeEach(async () => {
  game.clear()
  guild = game.gather('听雨楼', [
    [leader, LEADER],
    [member, MEMBER],
  ])
  // Known purses make the differences readable: donation 1 leaves 5000 of these 10,000 sc and
  // brings 40 guildContri.
  for (const { player } of [leader, member]) Object.assign(player.i, { sc: 10_000, guildContri: 0 })
  await stranger.forget()
})
afterAll(() => game.close())

const status = async (fellow: Fellow, route: string, params?: object) => (await fellow.ask(route, params)).s
/**
 * Boils the answer down to which row he gave here, whether he gave in another guild today, and how
 * many have given here.
 */
const given = async (fellow: Fellow) => {
  const { l, isTrans, buildNum } = await fellow.ask('lg.g')
  return [l.map(({ num }: { num: number }) => num), isTrans, buildNum]
}

test('members give once a day, to one guild, and all have something of it', async () => {
  const { awds } = await member.ask('lg.h', { id: 1 })
  expect(awds).toEqual([{ propId: PropId.jinlanbi, num: 40 }])
  expect(member.player.i).toMatchObject({ sc: 5000, guildContri: 40 })
  // The guild starts with 500, so this donation brought 100 to its funds.
  expect(guild).toMatchObject({ wealth: 600, exp: 10 })
  expect(await status(member, 'lg.h', { id: 2 })).not.toBe(0)
  expect([await given(member), await given(leader)]).toEqual([
    [[1, 0, 0], 0, 1],
    [[0, 0, 0], 0, 1],
  ])
  expect((await leader.ask('lg.f')).l.at(-1)).toMatchObject({ uId: member.uId, buildId: 1 })

  // He changes guilds, but today's donation stays recorded in the first one. Hence isTrans is 1
  // while his new guild counts no donors.
  game.gather('沧浪阁', [[member, LEADER]])
  expect(await given(member)).toEqual([[0, 0, 0], 1, 0])
  expect(await status(member, 'lg.h', { id: 1 })).not.toBe(0)
  // On a quick machine the server has not planned its first midnight yet.
  game.server.host.goOn()
  // A new day clears the record, so he can give in his new guild. The stranger is still refused,
  // having no guild at all.
  control(game.server, { clock: { advance: DAY * 1000 } })
  game.server.host.goOn()
  expect(await given(member)).toEqual([[0, 0, 0], 0, 0])
  expect(await status(member, 'lg.h', { id: 1 })).toBe(0)
  expect(await status(stranger, 'lg.h', { id: 1 })).not.toBe(0)
})

test('a token stands in for the price, and who cannot pay gives nothing', async () => {
  // 40 gc do not cover donation 2. With a token the same request passes, and the gc stay untouched
  // because the token is taken instead.
  leader.player.i.gc = 40
  expect(await status(leader, 'lg.h', { id: 2 })).toBe(Status.diamondsLack)
  control(game.server, { player: { uId: leader.uId, items: [[PropId.buildToken, 1]] } })
  expect(await status(leader, 'lg.h', { id: 2 })).toBe(0)
  expect(leader.player.i.gc).toBe(40)
  expect(leader.player.props.some(({ cId }) => cId === PropId.buildToken)).toBe(false)
})

test('the guild has something of as many donations as it can have members; the donor always', async () => {
  // Ten made-up donors fill the count for a guild with ten places. The eleventh donation then
  // leaves the funds at 500, while the donor still gets his 40.
  for (let id = 1; id <= 10; id++) guild.donations[id] = 1
  await member.ask('lg.h', { id: 1 })
  expect([guild.wealth, member.player.i.guildContri]).toEqual([500, 40])
})

test('formations come with their first use, cost the guild’s funds, and are seen by the whole area', async () => {
  // Before its first use a formation has no level to raise. Formation 2 is refused even to the
  // leader, and a plain member may not choose one.
  expect(await status(leader, 'lg.mc', { cId: 1 })).not.toBe(0)
  expect(await status(leader, 'lg.md', { cId: 2 })).not.toBe(0)
  expect(await status(member, 'lg.md', { cId: 1 })).not.toBe(0)
  expect(await status(leader, 'lg.md', { cId: 1 })).toBe(0)
  expect([guild.tactics, member.player.i.tactics]).toEqual([{ 1: 1 }, 1])
  expect(await status(leader, 'lg.mc', { cId: 1 })).not.toBe(0)
  // The step from level 1 to 2 costs 2000: the 500 from the start were refused just above, and
  // 2100 leave 100.
  guild.wealth = 2100
  expect([await status(leader, 'lg.mc', { cId: 1 }), guild.wealth, guild.tactics[1]]).toEqual([0, 100, 2])
  // Pushes arrive in their own time, so the test waits for them. The stranger hears both without
  // being in the guild: type 1 for the choice, type 2 for the new level.
  await vi.waitFor(() =>
    expect(stranger.heard('upush.utc')).toEqual([
      { id: guild.id, type: 1, to: 1, lv: 1 },
      { id: guild.id, type: 2, to: 2 },
    ]),
  )
  // Level 10 is the last, so even ample funds buy no further one.
  guild.tactics[1] = 10
  guild.wealth = 1e6
  expect(await status(leader, 'lg.mc', { cId: 1 })).not.toBe(0)
  // Gathering under the same name adds him to the existing guild, and he takes on the formation it
  // stands in.
  game.gather('听雨楼', [[stranger, ELDER]])
  expect(stranger.player.i.tactics).toBe(1)
})
