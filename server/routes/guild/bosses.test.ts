/*
 * Follows the guild's bosses from opening through fights to the next day. A leader, an elder and a
 * member share one guild, gathered anew for each test, and a stranger stands outside it. Refusals
 * are checked by the status alone, where 0 means success. What the server does on its own time,
 * such as pushes and the new day, is waited for with waitFor.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { guildBosses } from '../../../game/shared/guild/bosses'
import { ELDER, LEADER, MEMBER } from '../../../game/shared/guild/roles'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { control } from '../../control'
import type { Guild } from '../../features/guilds'
import { type Fellow, GuildTest } from '../../testing/guild'

let game: GuildTest
let leader: Fellow
let elder: Fellow
let member: Fellow
let stranger: Fellow
let guild: Guild
/** Noon in the game. */
const noon = Date.UTC(2027, 0, 4, 4)
beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  elder = await game.enter('elder')
  member = await game.enter('member')
  stranger = await game.enter('stranger')
})
beforeEach(async () => {
  game.server.clock.set({ now: noon })
  game.clear()
  guild = game.gather('听雨楼', [
    [leader, LEADER],
    [elder, ELDER],
    [member, MEMBER],
  ])
  for (const { uId, player } of [leader, elder, member]) {
    control(game.server, { player: { uId, grow: 25 } })
    // The players outlive the single test, so fights from the one before would count against the
    // three of the day.
    player.guildBossFights = 0
  }
  await member.forget()
})
afterAll(() => game.close())

const status = async (fellow: Fellow, route: string, cId = 1) => (await fellow.ask(route, { cId })).s
const [first] = Object.values(guildBosses)

test('who helps to run the guild opens the boss whose turn it is, once, from the funds', async () => {
  for (const fellow of [stranger, member]) expect(await status(fellow, 'lg.ff')).not.toBe(0)
  expect(await status(elder, 'lg.ff', 2)).not.toBe(0)
  // One short of the price, to show that the funds must cover it in full. Later there is enough
  // for two openings, so that a second one would show in what is left.
  guild.wealth = first!.cost - 1
  expect(await status(elder, 'lg.ff')).not.toBe(0)
  guild.wealth = 2 * first!.cost
  // Nine in the morning, when the boss cannot be opened yet.
  game.server.clock.set({ now: noon - 3 * 3_600_000 })
  expect(await status(elder, 'lg.ff')).not.toBe(0)
  game.server.clock.set({ now: noon })
  expect(await status(member, 'lg.fa')).not.toBe(0)
  // Both ask at the same moment, and one of them must fail; otherwise the guild would pay twice
  // for one boss.
  const answers = await Promise.all([status(elder, 'lg.ff'), status(leader, 'lg.ff')])
  expect(answers.filter((answer) => answer === 0)).toHaveLength(1)
  expect(guild.wealth).toBe(first!.cost)
  await vi.waitFor(() =>
    expect(member.heard('push.msg')).toEqual([{ mtype: 43, msg: { name: '断岳刀', cId: 1 } }]),
  )
})

test('what one member takes from a boss the next one finds gone; each fights him three times a day', async () => {
  await leader.ask('lg.ff', { cId: 1 })
  const { i: before } = await member.ask('lg.fd')
  const { fightResult, awds } = await member.ask('lg.fa', { cId: 1 })
  // The hurt of all blows in the log added up; blows without one count as 0. It must equal the
  // total the server tells.
  const own = fightResult.logs.flat().reduce((sum: number, { rht = 0 }) => sum + rht, 0)
  expect([fightResult.trht, own > 0]).toEqual([own, true])
  expect(awds[0]).toEqual({ propId: PropId.jinlanbi, num: 20 })
  const { i, fnum } = await elder.ask('lg.fd')
  // The elder sees the boss weakened by just what the member took, while his own number of fights
  // is still 0.
  expect([i[1], fnum]).toEqual([{ isOpen: 1, hp: before[1].mhp - own, mhp: before[1].mhp, pg: 1 }, 0])
  const { l, self } = await elder.ask('r.a', { type: 'guildBoss', cId: 1, hp: i[1].hp })
  expect([l, self]).toMatchObject([[{ uId: member.uId, score: own, rank: 1 }], { uId: elder.uId, rank: 0 }])
  // These two make three with the fight above, so the next one is refused. The stranger is refused
  // for having no part in the guild.
  for (let n = 0; n < 2; n++) expect(await status(member, 'lg.fa')).toBe(0)
  expect([await status(member, 'lg.fa'), await status(stranger, 'lg.fa')]).not.toContain(0)
})

test('a boss loses no more than he has; then the next one’s turn comes, until all begin anew', async () => {
  await leader.ask('lg.ff', { cId: 1 })
  // So little is left that the first fight kills him, and the hurt booked is cut to these 10
  // however hard the blows were.
  guild.bosses[1]!.hp = 10
  const { fightResult } = await member.ask('lg.fa', { cId: 1 })
  expect([fightResult.trht, fightResult.isWin, guild.bosses[1]!.hurt]).toEqual([
    10,
    true,
    { [member.uId]: 10 },
  ])
  await vi.waitFor(() => expect(elder.heard('upush.ul')).toHaveLength(1))
  expect(await status(elder, 'lg.fa')).not.toBe(0)
  const { i } = await elder.ask('lg.fd')
  // The first boss is dead and the second has his turn, but he still has to be opened.
  expect([i[1].hp, i[2].pg, i[2].isOpen]).toEqual([0, 2, 0])
  // DAY is in seconds, the clock moves in milliseconds.
  game.server.clock.advance(DAY * 1000)
  await vi.waitFor(async () => {
    const { fnum, i } = await member.ask('lg.fd')
    expect([fnum, i[1].isOpen, i[1].hp === i[1].mhp, guild.bosses[1]!.hurt]).toEqual([0, 0, true, {}])
  })
})
