/*
 * Plays signing, the packs with a returned price and the naming of a guild through whole rounds.
 * The clock stands still, and time passes only when a test calls later, so day limits can be hit
 * exactly. Each test starts on a Monday at level 30 with 1000 ingots, and compares status numbers
 * with what the player then owns.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { DAY } from '../../../game/shared/time'
import { ZONE } from '../../clock'
import { control } from '../../control'
import { guildsOf } from '../../features/guilds'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { activitiesOf } from '../../world/activities'
import { mondayOf } from '../../world/calendar'

/** The second week of four, early on Monday. */
const MONDAY = mondayOf(2981, ZONE) + 3600

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  control(game.test.server, { clock: { now: MONDAY * 1000, speed: 0 }, calendar: true })
  game.grow(30)
  game.have(PropId.gc, 1000)
  await later(0)
})
afterEach(() => game.close())

const part = (id: string): any =>
  activitiesOf(game.test.server.world, game.player).find((round) => round.id === id)
/**
 * Takes days, also fractions of them. After moving the clock it runs what has fallen due and then
 * sends a request as the player; later(0) does just that after the clock was set.
 */
async function later(days: number): Promise<void> {
  const { clock, host, world } = game.test.server
  clock.advance(days * DAY * 1000)
  host.act(() => world.agenda.run(host))
  await game.ask('u.i')
}
const status = async (route: string, p: object = {}) => (await game.ask(route, p)).s

test('seven days are signed one after the other, however long somebody stays away; then that is over', async () => {
  // The second try on the same day is refused and does not count as a day.
  expect([await status('s.c'), await status('s.c'), game.player.sevenDaySign]).toEqual([
    0,
    1,
    { in: 1, days: 1 },
  ])
  // Five days away do not matter: the next sign is still the second.
  await later(5)
  for (let day = 2; day <= 7; day++) {
    expect([await status('s.c'), game.player.sevenDaySign.days]).toEqual([0, day])
    if (day === 7) expect(part('sevenDayLogin').end).toBe(game.player.i.nextDayTime)
    await later(1)
  }
  expect([part('sevenDayLogin'), await status('s.c')]).toEqual([undefined, 1])
})

test('days of a round are signed as they come, missed ones for ingots, and after the last it begins anew', async () => {
  const signs = () => game.player.i.signIn.data
  // The clock was moved, the player was not.
  game.player.i.signIn = { data: '', initTime: game.player.i.nextDayTime - DAY }
  expect([await status('s.a'), await status('s.a'), signs()]).toEqual([0, 1, '1'])
  await later(2)
  const ingots = game.owned(PropId.gc)
  // Today is day 3, so only 1 and 2 can be made up: 3 is out of range, and 1 is already signed.
  expect([await status('s.b', { day: 3 }), await status('s.b', { day: 1 })]).toEqual([100, 1])
  expect([await status('s.b', { day: 2 }), await status('s.b', { day: 2 }), signs()]).toEqual([0, 1, '11'])
  // The repeated request for day 2 was refused without a second charge of 20.
  expect(game.owned(PropId.gc)).toBe(ingots - 20)
  expect([await status('s.a'), signs()]).toEqual([0, '111'])
  await later(27)
  // This is day 30: three signed days, 26 missed ones and today make 30 marks.
  expect([signs(), await status('s.a'), signs()]).toEqual(['111', 0, `111${'0'.repeat(26)}1`])
  await later(1)
  // Day 31 lies beyond the round, so the marks are empty and signing begins at the first again.
  expect([signs(), await status('s.a'), signs()]).toEqual(['', 0, '1'])
})

test('a pack is paid back once, after its days, also when none is sold any more', async () => {
  const buy = (gId: number) => status('ac.fb', { gId })
  const refund = (gId: number) => status('ac.fr', { gId })
  // Pack 2 waits for pack 1, pack 1 is not bought yet, and pack 9 does not exist.
  expect([await buy(2), await refund(1), await buy(9)]).toEqual([1, 1, 100])
  // The packs cost 100 and 500, which leaves 400 of the 1000.
  expect([await buy(1), await buy(1), await buy(2), game.owned(PropId.gc)]).toEqual([0, 1, 0, 400])
  expect(await refund(1)).toBe(1)
  await later(3)
  // After three days only the 100 for pack 1 is due, and it is paid a single time.
  expect([await refund(1), await refund(1), await refund(2), game.owned(PropId.gc)]).toEqual([0, 1, 1, 500])
  await later(5)
  // On the eighth day the sale is over, but the 500 can still be fetched, and all 1000 are back.
  expect([await buy(1), await refund(2), game.owned(PropId.gc)]).toEqual([1, 0, 1000])
  expect(part('freeBuy').l.map(({ status }: { status: number }) => status)).toEqual([2, 2])
})

test('residents name their guild when somebody asks for it, and take the name one after the other', async () => {
  // This test needs residents, so the game from beforeEach is closed and replaced; afterEach
  // closes the new one.
  await game.close()
  game = await enterGame(8)
  const { server } = game.test
  const { uId } = game.player.i
  control(server, { clock: { now: MONDAY * 1000, speed: 0 }, calendar: true, talkative: true })
  game.grow(30)
  await later(0)
  const { sId } = game.player.i
  control(server, { player: { uId, guild: guildsOf(server.world, sId)[0]!.name } })
  const rounds = () => part('leagueRename')
  expect([rounds().pre, await status('ac.an')]).toEqual(['', 0])
  // Later counts in days, so this is 61 seconds, enough for the asked leader to choose a name.
  await later(61 / DAY)
  const name = decodeURIComponent(rounds().pre)
  expect(name).toHaveLength(2)
  await later(600 / DAY)
  const named = [...server.world.players.values()].filter(({ i }) => i.uNa.startsWith(name))
  // Ten minutes later exactly one of them carries it, so they do not all rename at once.
  expect([named.length, rounds().renameNum]).toEqual([1, 1])
})
