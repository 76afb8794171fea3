/*
 * Plays tomb rounds through real requests against one server that the tests share, with a leader
 * and a member of one guild and a stranger outside it. Before each test the server is cleared, a
 * new round begins, the guild is gathered again and the three are set to level 60. Finds are
 * steered by overwriting the counts of what is still hidden, and time moves just when a test
 * advances the clock. Some tests read replies, others what clients were pushed, so it matters who
 * has opened which list before something happens.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { EntryRefusal } from '../../game/shared/fight'
import { tombRows } from '../../game/shared/growth/rows/tomb'
import { LEADER, MEMBER } from '../../game/shared/guild/roles'
import { PropId } from '../../game/shared/propIds'
import { type TombEvent, TombFind, TombStatus } from '../../game/shared/tomb'
import { control } from '../control'
import { enterGuild, leaveGuild } from '../features/guilds'
import { Status } from '../refusal'
import { type Fellow, GuildTest } from '../testing/guild'
import { areaOf } from '../world/areas'
import { owned } from '../world/holdings'
import { addItem } from '../world/player'

let game: GuildTest
let leader: Fellow
let member: Fellow
let stranger: Fellow
/**
 * Grows with each begin(), so two rounds with the same id still differ. The searches a player has
 * left are looked up by this number.
 */
let idx = 0

beforeAll(async () => {
  game = await GuildTest.start()
  leader = await game.enter('leader')
  member = await game.enter('member')
  stranger = await game.enter('stranger')
})
// The round has to run before anybody asks for the tomb, and what the three clients have heard is
// forgotten last, so that no preparation shows up in a test's pushes.
beforeEach(async () => {
  game.clear()
  begin('tomb')
  game.gather('听雨楼', [
    [leader, LEADER],
    [member, MEMBER],
  ])
  for (const { player } of [leader, member, stranger]) player.i.lv = player.i.mlv = 60
  for (const fellow of [leader, member, stranger]) await fellow.forget()
})
afterAll(() => game.close())

/** A round that nobody has been in yet. */
function begin(id: string): void {
  // The clock counts in seconds: the round lasts 40,000 of them, a little over eleven hours, and
  // its awards stay as long again. Steps of a few hours therefore remain inside it.
  const now = game.server.clock.seconds
  const times = { start: now, end: now + 40_000, awardEnd: now + 80_000 }
  const round = { id, idx: ++idx, cId: 1, ...times, mapType: PropId.bc, acId: 20 }
  game.server.host.act(() => game.server.world.setActivities([round]))
}
const status = async (fellow: Fellow, route: string, params?: object) => (await fellow.ask(route, params)).s
const hidden = () => areaOf(game.server.world, 1).tombs.tomb!
/** What is found next is of this kind. */
function leave(type: TombFind): void {
  // With one count at zero just the other kind can be found, which takes chance out of the search.
  // Both counts are overwritten, so tests that check the full 40 and 20 must not call this first.
  game.server.host.act(() =>
    Object.assign(hidden(), type === TombFind.box ? { boxNum: 5, msNum: 0 } : { boxNum: 0, msNum: 5 }),
  )
}
/**
 * The tomb is asked for first, so that the counts changed next are those of the round now running.
 * The searcher also follows Tomb.getInfo from then on.
 */
const find = async (fellow: Fellow, type: TombFind): Promise<TombEvent> => {
  await fellow.ask('ac.tb')
  leave(type)
  return (await fellow.ask('ac.tbfd')) as unknown as TombEvent
}

test('a search costs one of ten, tells everybody that less is hidden, and its find only the guild', async () => {
  const { uInfo, svInfo } = await member.ask('ac.tb')
  expect([uInfo.findNum, uInfo.max, svInfo.boxNum, svInfo.msNum]).toEqual([10, 10, 40, 20])
  // Leader and stranger open the list while it is empty. Both now follow it, and that gives the
  // check further down its meaning: the stranger hears nothing although he is listening.
  for (const fellow of [leader, stranger]) expect((await fellow.ask('ac.tbet')).l).toEqual([])
  const event = await find(member, TombFind.box)
  const row = tombRows[event.cId]!
  expect([row.type, row.mapType, row.lv <= 60, event.findUser]).toEqual([
    TombFind.box,
    PropId.bc,
    true,
    member.player.i.uNa,
  ])
  // Everybody hears that one box less is hidden, whatever his guild. The push carries the
  // difference, not the new count.
  for (const fellow of [leader, member, stranger]) {
    await fellow.ask('u.c')
    expect(fellow.heard('push.tomb')).toEqual([{ tombBox: { reduce: 1 } }])
  }
  const told = ({ client }: Fellow) => JSON.stringify(client.pushes).includes('TombFind.getInfo')
  expect([told(leader), told(stranger)]).toEqual([true, false])
  expect((await stranger.ask('ac.tbet')).l).toEqual([])
  // One of ten searches is gone, which leaves 9, and the next one comes back 3600 seconds from
  // now.
  expect(member.player.tombSearches).toMatchObject({ findNum: 9, ts: game.server.clock.seconds + 3600 })
})

test('counts that pushes tell do not come a second time as a change; when more is hidden the new time does', async () => {
  await member.ask('ac.tb')
  const { c } = await member.ask('ac.tbfd')
  // A box or boss less is hidden now, yet svInfo is missing here: the followed view keeps the
  // counts from when it was opened, because clients subtract what the pushes tell them.
  expect(c['Tomb.getInfo']).toEqual({ uInfo: { '@s.findNum': 9, '@s.ts': expect.any(Number) } })
  await member.forget()
  const { ts } = hidden()
  // The clock advances in milliseconds while ts is in seconds, hence the factor. This lands
  // exactly on the moment when more is hidden.
  control(game.server, { clock: { advance: 1000 * (ts - game.server.clock.seconds) } })
  game.server.host.goOn()
  await member.ask('u.c')
  expect(member.heard('push.tomb')).toHaveLength(1)
  // The tomb is back at 40 boxes and 20 bosses, and the next time is four hours after the old one,
  // not after the moment of the search.
  expect(hidden()).toMatchObject({ boxNum: 40, msNum: 20, ts: ts + 4 * 3600 })
  expect(JSON.stringify(member.client.pushes)).toContain(`"svInfo":{"@s.ts":${ts + 4 * 3600}}`)
})

test('who still has the last round before him does not wipe out what is found in the next', async () => {
  // The stranger's view holds the tomb of the round running now. After the next begin() his u.c
  // request brings that old view up again, and the member's find must survive it.
  await stranger.ask('ac.tb')
  begin('tomb')
  const event = await find(member, TombFind.box)
  await stranger.ask('u.c')
  expect((await leader.ask('ac.tbet')).l).toMatchObject([{ id: event.id }])
})

test('whoever is too young for a round has no part in it', async () => {
  const [round] = game.server.world.activities.list
  // The same round is put back with a level of 61, one above the 60 that all three players have.
  game.server.host.act(() => game.server.world.setActivities([{ ...round!, lv: 61 }]))
  expect(await status(member, 'ac.tbfd')).toBe(Status.levelLack)
  expect(await status(member, 'ac.tbby', { num: 1, isCross: 0 })).toBe(Status.levelLack)
})

test('searches run out, come back hour by hour, and can be bought and used up as tickets', async () => {
  await member.ask('ac.tb')
  // Sets the searches to zero directly instead of using up ten. The next is an hour away, so none
  // comes back during the test.
  Object.assign(member.player.tombSearches, { findNum: 0, ts: game.server.clock.seconds + 3600 })
  expect(await status(member, 'ac.tbfd')).toBe(Status.failed)
  // A refused search takes nothing out of the tomb.
  expect([hidden().boxNum, hidden().msNum]).toEqual([40, 20])
  // The number says which purchase this is, not how many searches are wanted. Sent as 1, 1, 2 it
  // gives one search, a refusal and another search, so a double tap is paid once and findNum ends
  // at 2.
  const buy = (num: number) => status(member, 'ac.tbby', { num, isCross: 0 })
  // The second tap has the number of the first one.
  expect([await buy(1), await buy(1), await buy(2)]).toEqual([0, Status.failed, 0])
  expect([member.player.i.gc, member.player.tombSearches.findNum]).toEqual([150, 2])
  addItem(member.player, PropId.tombTicket, 2)
  expect(await status(member, 'b.c', { cId: PropId.tombTicket, num: 1 })).toBe(0)
  expect(member.player.tombSearches.findNum).toBe(3)
  // Without a round the ticket is refused and must not be used up: two were given, one was used
  // above, one is left.
  game.server.world.setActivities([])
  expect(await status(member, 'b.c', { cId: PropId.tombTicket, num: 1 })).toBe(Status.failed)
  expect(owned(member.player, PropId.tombTicket)).toBe(1)
})

test('a box is opened once, with a key, by anybody of the guild', async () => {
  const { id, cId } = await find(member, TombFind.box)
  const open = (fellow: Fellow) => fellow.ask('ac.tbob', { id })
  // Nobody has a key yet. Once all three have one, the stranger's refusal can no longer come from
  // a missing key.
  expect((await open(leader)).s).toBe(Status.itemLack)
  for (const { player } of [leader, member, stranger]) addItem(player, PropId.vkey, 1)
  expect((await open(stranger)).s).toBe(Status.failed)
  const { awds, endUserName } = await open(leader)
  expect([awds[0], endUserName]).toEqual([tombRows[cId]!.awards[0], leader.player.i.uNa])
  expect((await open(member)).s).toBe(Status.failed)
  // The leader's key is spent, while the member, who came second, keeps his.
  expect([leader, member].map(({ player }) => owned(player, PropId.vkey))).toEqual([0, 1])
  expect((await member.ask('ac.tbet')).l).toMatchObject([{ id, status: TombStatus.finished }])
  // The player listed is the leader, who opened the box, not the member who found it.
  expect((await member.ask('ac.k', { type: 'tomb', isPs: 1 })).l).toMatchObject([{ uId: leader.uId }])
})

test('a boss keeps his wounds when everybody has left, and ends for the whole guild when he falls', async () => {
  const event = await find(member, TombFind.boss)
  // A fight is entered by the id of the find, not by its row. The scene name joins both, since
  // several finds may share a row.
  const place = { name: 'tomb', cId: event.id }
  const { fights } = game.server.host
  expect(await status(stranger, 'm.a', place)).toBe(Status.failed)
  const { ms, scene } = await member.ask('m.a', place)
  expect([scene, ms[0].hp]).toEqual([`tomb_${event.id}_${event.cId}`, event.hp])
  fights.command({ uId: member.uId, who: ms[0].cId, set: { hp: 777 } })
  // The leader is not in the fight, yet he reads the 777 of the living boss: while a find is open,
  // the boss in the scene counts before the number stored with it.
  expect((await leader.ask('ac.tbms', { id: event.id, isCross: 0 })).hp).toBe(777)
  await member.ask('m.b', place)
  // The member was the only one there, so the scene stood empty in between, and the wounds are
  // still there.
  expect((await leader.ask('m.a', place)).ms[0].hp).toBe(777)
  fights.command({ uId: leader.uId, attack: ms[0].id, blows: 1 })
  // Read after the first blow, so that whatever this one brought is not counted in the gain
  // checked below.
  const gained = leader.player.tombGains
  // With one point left, the first of the twenty blows that hits ends the fight.
  fights.command({ uId: leader.uId, who: ms[0].cId, set: { hp: 1 } })
  // Some miss.
  fights.command({ uId: leader.uId, attack: ms[0].id, blows: 20 })
  await leader.ask('u.c')
  const [result] = leader.heard('2003')
  expect(result).toMatchObject({ phy: 10, owner: leader.uId })
  expect(result.awds).toContainEqual({ propId: PropId.vkey, num: 1 })
  expect(result.ownerAwds).toHaveLength(1)
  expect(leader.player.tombGains).toBe(gained + tombRows[event.cId]!.awards[0]!.num)
  // The find is no longer open, so this is the stored number, which the kill has set to zero.
  expect((await member.ask('ac.tbms', { id: event.id, isCross: 0 })).hp).toBe(0)
  await leader.ask('m.b', place)
  expect(await status(member, 'm.a', place)).toBe(EntryRefusal.notYet)
})

test('where several servers search, everybody sees what was found, and the list says how to get there', async () => {
  // The list of rounds now holds this one alone, so the tomb round begun before the test is gone.
  begin('crossTomb')
  const [round] = (await member.ask('ac.a')).l
  expect(round).toMatchObject({ id: 'crossTomb', pt: 1, servers: [1, 2, 3, 4, 5, 6] })
  expect([typeof round.h, typeof round.p, typeof round.t]).toEqual(['string', 'string', 'string'])
  expect((await member.ask('ac.tb', { isCross: 1 })).gId).toBe(1)
  // Clients end there by themselves what they have opened: changes would come on top.
  await stranger.ask('ac.tbet', { isCross: 1 })
  await stranger.forget()
  const { search } = await import('../features/tombs')
  // Searches through the feature itself, under host.act, instead of through a request of the
  // member.
  game.server.host.act(() => search(game.server.host, member.player, 'crossTomb'))
  await stranger.ask('u.c')
  // On cross servers the list is handed over as a fixed copy, so a new find changes nothing in the
  // stranger's view. He sees it when he asks again.
  expect(JSON.stringify(stranger.client.pushes)).not.toContain('TombFind')
  expect((await stranger.ask('ac.tbet', { isCross: 1 })).l).toMatchObject([{ findUser: member.player.i.uNa }])
})

test('neighbours search for their guild, and end later what they have found; the player’s finds stay', async () => {
  const { world, host } = game.server
  const neighbour = world.addPlayer('', 1)
  neighbour.i.lv = neighbour.i.mlv = 60
  enterGuild(host, game.guildOf(leader)!, neighbour)
  const { id } = await find(member, TombFind.box)
  world.isTalkative = true
  host.goOn()
  // Six steps of 1,800,000 milliseconds are three hours. The host goes on after each half hour, so
  // neighbours act step by step and not once after a long gap.
  for (let hours = 0; hours < 6; hours++) {
    control(game.server, { clock: { advance: 1_800_000 } })
    host.goOn()
  }
  const { l } = await member.ask('ac.tbet')
  expect(l.filter(({ user_id }: TombEvent) => user_id === neighbour.i.uId).length).toBeGreaterThan(3)
  const finished = l.filter(({ status }: TombEvent) => status === TombStatus.finished)
  // Exactly two finds have ended, both through the neighbour, although more than three of his are
  // in the list.
  expect(finished.map(({ endUser }: TombEvent) => endUser)).toEqual([neighbour.i.uId, neighbour.i.uId])
  expect(l.find((event: TombEvent) => event.id === id).status).toBe(TombStatus.open)
  // World and players outlive a test, so the switch is turned back and the neighbour taken out of
  // the guild.
  world.isTalkative = false
  leaveGuild(world, neighbour)
})
