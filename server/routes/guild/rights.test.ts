/*
 * Tests who may send which guild request, with a table that names the allowed senders and
 * parameters for each route. Each sender starts from a freshly gathered guild in which the request
 * could succeed. Those refused must leave the area's guilds, rooms and players as they were, and a
 * rival leader must not touch this guild. Two further tests send competing requests and check that
 * one of them wins.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { guildBosses } from '../../../game/shared/guild/bosses'
import { formationLevels } from '../../../game/shared/guild/formations'
import { DEPUTY, ELDER, LEADER, MEMBER } from '../../../game/shared/guild/roles'
import type { Guild } from '../../features/guilds'
import { callToRoom } from '../../features/rooms'
import { type Fellow, GuildTest } from '../../testing/guild'
import { areaOf } from '../../world/areas'
import { guildRoutes } from '.'

const names = ['leader', 'elder', 'member', 'deputy', 'stranger', 'guest', 'rival'] as const
type Who = (typeof names)[number]

let game: GuildTest
let fellows: Record<Who, Fellow>
let guild: Guild
beforeAll(async () => {
  game = await GuildTest.start()
  // Partial while the players enter one by one; the cast is right once the loop has gone through
  // all names.
  const entered: Partial<typeof fellows> = {}
  for (const name of names) entered[name] = await game.enter(name)
  fellows = entered as typeof fellows
})
afterAll(() => game.close())

/** Everything that a guild can be asked for is possible then. The guest has applied, and swears brotherhood. */
async function gather(): Promise<void> {
  const { leader, elder, member, deputy, guest, rival } = fellows
  game.clear()
  areaOf(game.server.world, 1).rooms = {}
  game.gather('沧浪阁', [[rival, LEADER]])
  guild = game.gather('听雨楼', [
    [leader, LEADER],
    [deputy, DEPUTY],
    [elder, ELDER],
    [member, MEMBER],
  ])
  // Each part lets some request succeed: funds for a boss or a level, formation 1 to be raised,
  // and an application to be answered.
  Object.assign(guild, { wealth: 5000, tactics: { 1: 1 }, applications: [{ uId: guest.uId, time: 0 }] })
  // Open so that members can challenge it; the request to open it closes it again in its own
  // parameters.
  guild.bosses[1]!.isOpen = 1
  for (const { player } of Object.values(fellows)) {
    player.i.sc = 5000
    player.guildBossFights = 0
  }
  // The leader calls the guest to his room and the guest joins it, for otherwise lg.ne would have
  // nobody to remove.
  callToRoom(game.server.host, leader.player, guest.player)
  await guest.ask('lg.nb', { cId: leader.uId, isJoin: 1 })
}

/**
 * These five send the requests. Deputy and guest are there as the ones whom requests are about.
 */
const everybody: Who[] = ['stranger', 'member', 'elder', 'leader', 'rival']
const members: Who[] = ['member', 'elder', 'leader']
const managers: Who[] = ['elder', 'leader']

/**
 * Returns a function because the table is built before beforeAll has filled fellows.
 */
const about = (name: Who) => () => ({ tId: fellows[name].uId })
const first = () => ({ cId: 1 })

/** For each request who may send it, and with what. */
const rights: Record<string, [may: Who[], params?: () => object][]> = {
  'lg.e': [[everybody]],
  'lg.f': [[everybody]],
  'lg.al': [[everybody]],
  'lg.b': [[everybody, () => ({ name: '听' })]],
  'lg.j': [[everybody]],
  'lg.i': [[everybody, () => ({ name: '醉仙会' })]],
  'lg.fd': [[everybody]],
  'lg.a': [[['stranger'], () => ({ name: '醉仙会' })]],
  'lg.q': [[['stranger']]],
  'lg.nd': [[['stranger']]],
  'lg.nb': [[['stranger'], () => ({ cId: fellows.leader.uId, isJoin: 1 })]],
  'lg.ne': [[['leader'], () => ({ cId: fellows.leader.uId, kickId: fellows.guest.uId })]],
  'lg.g': [[members]],
  'lg.h': [[members, () => ({ id: 1 })]],
  'lg.fa': [[members, first]],
  'lg.m': [[['member', 'elder']]],
  'lg.r': [[managers]],
  'lg.o': [1, 2, 3, 4].map((ac) => [managers, () => ({ ac, ...about('guest')() })]),
  'lg.ff': [
    [
      managers,
      () => {
        // Runs after the gathering and before the snapshot, so this change does not count as a
        // trace of the request.
        guild.bosses[1]!.isOpen = 0
        return first()
      },
    ],
  ],
  'lg.n': [
    [managers, () => ({ notice: '今夜聚义' })],
    [['leader'], () => ({ name: '新听雨楼' })],
  ],
  'lg.mc': [[['leader'], first]],
  'lg.md': [[['leader'], first]],
  'lg.u': [[['leader'], () => ({ ...about('deputy')(), role: ELDER })]],
  'lg.s': [[['leader'], about('deputy')]],
  'lg.p': [[['leader'], about('deputy')]],
  'lg.t': [[['leader']]],
}

/**
 * A string keeps the state of that moment, while the live objects go on changing, and two of them
 * compare in depth.
 */
const everything = () => {
  const { guilds, rooms } = areaOf(game.server.world, 1)
  return JSON.stringify([guilds, rooms, names.map((name) => fellows[name].player.i)])
}
/**
 * Leaves out the rival and his guild, since his request may rightly change those.
 */
const ours = () => JSON.stringify([guild, members.map((name) => fellows[name].player.i)])

// The names come from the real route table, so a route without an entry in rights fails here.
test.each(Object.keys(guildRoutes))('only who may sends %s, and others leave no trace', async (route) => {
  for (const [may, params] of rights[route]!) {
    for (const name of everybody) {
      await gather()
      // gId names this guild for every sender, which gets the rival refused where a request acts
      // on his own guild.
      const asked = { gId: guild.id, ...params?.() }
      const before = everything()
      const { s } = await fellows[name].ask(route, asked)
      // The name stands on both sides so that a failure shows whose request it was.
      expect([name, s === 0]).toEqual([name, may.includes(name)])
      if (s) expect(everything()).toBe(before)
    }
    // Who leads another guild has every right there, and none here.
    await gather()
    // No gId is added this time, so the request means the rival's own guild, where he leads. Ids
    // of our members in it must still have no effect here.
    const asked = params?.()
    const before = ours()
    await fellows.rival.ask(route, asked)
    expect(ours()).toBe(before)
  }
})

test('funds that suffice for one thing are spent once, whoever wants them', async () => {
  const { leader, elder } = fellows
  await gather()
  guild.bosses[1]!.isOpen = 0
  const costs = [guildBosses[1]!.cost, formationLevels[1]![0]!.wealth]
  // The dearer price is enough for either wish, but not for both together.
  guild.wealth = Math.max(...costs)
  const answers = await Promise.all([elder.ask('lg.ff', first()), leader.ask('lg.mc', first())])
  // costs and answers are in the same order, so the index pairs each price with its request.
  const spent = costs.filter((_, at) => answers[at]!.s === 0)
  expect(spent).toHaveLength(1)
  expect(guild.wealth).toBe(Math.max(...costs) - spent[0]!)
  // Opening gives isOpen 1, and the upgrade takes tactics from 1 to 2, less 1 again 1. So the
  // change must show exactly where the answer was 0.
  expect([guild.bosses[1]!.isOpen, guild.tactics[1]! - 1]).toEqual(answers.map(({ s }) => Number(s === 0)))
})

test('of two who throw each other out one stays, and leads', async () => {
  const { leader, deputy } = fellows
  await gather()
  // The two swap places: the deputy leads now, and the old leader is deputy.
  await leader.ask('lg.s', about('deputy')())
  // The new leader's request comes first and works. By then the other is out of the guild, so his
  // own is refused.
  const answers = await Promise.all([
    deputy.ask('lg.p', about('leader')()),
    leader.ask('lg.p', about('deputy')()),
  ])
  expect(answers.map(({ s }) => s === 0)).toEqual([true, false])
  expect([game.guildOf(leader), game.guildOf(deputy)]).toEqual([undefined, guild])
  expect(guild.members[deputy.uId]).toBe(LEADER)
})
