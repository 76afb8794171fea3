/*
 * Plays duels against the server's own characters: `nar.b` finds a rival, `m.a` begins the fight,
 * and it ends by leaving, skipping, falling or running out of time. All tests share one game whose
 * clock stands still, so time passes only where a test moves it. The arena record is set back
 * before each test, but the world, its news and the rivals' logs live on, which is why some tests
 * count differences or empty a list first.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { DuelKind } from '../../game/shared/arena'
import { freeDuels } from '../../game/shared/growth/rows/arena'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { findRival } from '../features/ladder'
import { enterGame, type GrowthTest } from '../testing/growth'
import { areaOf } from '../world/areas'

let game: GrowthTest
let server: GrowthTest['test']['server']
beforeAll(async () => {
  game = await enterGame(8)
  server = game.test.server
  // At speed 0 a slow machine cannot change how long a duel lasts.
  server.clock.set({ speed: 0 })
})
afterAll(() => game.close())

beforeEach(() => {
  // The duels of a former test leave their marks, so the player's standing is put back to 1000
  // points and a full number of free duels.
  game.grow(15)
  Object.assign(game.player.arena, {
    num: freeDuels,
    log: [],
    unseen: 0,
    met: [],
    score: 1000,
    win: 0,
    ids: [],
  })
})

function pass(seconds: number): void {
  // Fights advance in steps of a quarter of a second: `pass(31)` makes 124 steps. One long leap of
  // the clock would not play the fight through.
  for (let n = 0; n < 4 * seconds; n++) {
    server.clock.advance(250)
    server.host.fights.step()
  }
}

/**
 * Finds a rival and enters the place. The place is named after the player's own `uId`; `tId` and
 * `fType` say whom he fights and how it is paid for.
 */
async function begin(type = DuelKind.free) {
  const { tId, op } = await game.ask('nar.b', { type })
  const place = { name: 'arena', cId: game.player.i.uId }
  const entry = { ...place, tId, fType: type }
  const snapshot = await game.ask('m.a', entry)
  return { tId, op, place, entry, snapshot, rival: server.world.players.get(tId)! }
}

test('a duel is paid for when it begins, found again in the middle, and not begun twice', async () => {
  const { arena } = game.player
  const { op, snapshot, entry, rival, place } = await begin()
  expect(op).toMatchObject({ uId: rival.i.uId, score: rival.arena.score })
  expect(snapshot.ms).toMatchObject([{ name: rival.i.uNa }])
  expect(arena.num).toBe(freeDuels - 1)
  pass(1)
  // Entering again while the duel runs leads back into it and takes no second free duel.
  expect((await game.ask('m.a', entry)).s).toBe(0)
  expect(arena.num).toBe(freeDuels - 1)
  await game.ask('m.b', place)
  // The same entry after the end is refused and adds nothing to the log.
  expect((await game.ask('m.a', entry)).s).toBe(1)
  expect(arena.log).toHaveLength(1)
})

/** Each way in which a duel can end; what comes after changes nothing. */
const ends: [name: string, end: (place: object) => Promise<object | void>][] = [
  ['surrender', (place) => game.ask('m.b', place)],
  ['a skip', (place) => game.ask('nar.f', place)],
  ['a fall', async () => pass(100)],
  ['another place', () => game.ask('m.a', { cId: 201 })],
  [
    'a lost connection',
    async () => {
      server.host.fights.lost(game.player.i.uId)
      // A lost connection does not end the duel at once; after 31 seconds it is over.
      pass(31)
    },
  ],
]

test.each(ends)('ended by %s it moves the points of both once', async (_, end) => {
  const { arena } = game.player
  const { place, rival } = await begin()
  // Neighbours may visit him meanwhile.
  const visits = () => rival.arena.log.filter(({ uId }) => uId === game.player.i.uId).length
  const before = [arena.score, visits()]
  await end(place)
  const [after, remembered] = [arena.score, visits()]
  expect(after).not.toBe(before[0])
  expect(remembered).toBe(before[1]! + 1)
  // The first three ways of ending are tried on the finished duel; neither the points nor the logs
  // may move again.
  for (const [, again] of ends.slice(0, 3)) await again(place)
  expect([arena.score, visits()]).toEqual([after, remembered])
  expect(arena.log).toHaveLength(1)
})

test('who comes back when a duel is over hears how it ended', async () => {
  const { entry } = await begin()
  server.host.fights.lost(game.player.i.uId)
  pass(31)
  // He is told the result in place of a new duel.
  expect((await game.ask('m.a', entry)).msg).toBe('切磋已结束，你败了')
})

test('only who was beaten quickly is told of: nobody who gives up, and a skipped duel took its time', async () => {
  const area = areaOf(server.world, game.player.i.sId)
  const { uNa } = game.player.i
  area.arenaNews = []
  // He gives up in the same moment in which the duel begins, so counting that as a quick victory
  // would show here.
  await game.ask('m.b', (await begin()).place)
  // Neighbours have duels of their own.
  expect(area.arenaNews.filter(({ win, lose }) => win === uNa || lose === uNa)).toEqual([])
  // A skipped fight needs no time on the clock, yet its news must not claim less than a second.
  // Four duels give more than one chance to see it.
  for (let n = 0; n < 4; n++) await game.ask('nar.f', (await begin()).place)
  expect(area.arenaNews.filter(({ fightTime }) => fightTime! < 1)).toEqual([])
})

test('whoever looks at the arena hears of the next quick victory at once', async () => {
  // Asking once makes the client follow this view, so later changes come along with other replies.
  await game.ask('nar.a')
  const area = areaOf(server.world, game.player.i.sId)
  const told = { uId: 7, win: '甲', lose: '乙', kill: 1, fightTime: 3, time: server.clock.seconds }
  area.arenaNews = [...area.arenaNews, told]
  // With `sv: 0` the reply itself holds only his own log; the news can only come from the followed
  // view in `c`.
  const { c } = await game.ask('nar.c', { sv: 0 })
  expect(JSON.stringify(c?.['NewArena.getInfo'])).toContain('甲')
})

test('who has struck already strikes on when the rest is skipped', async () => {
  const { place } = await begin()
  const scene = server.host.fights.find(`arena_${game.player.i.uId}`)!
  // The player has just struck and everybody else has 1 hp left, so the skipped rest has to end in
  // his victory.
  for (const one of scene.all())
    if (one.player) one.own.struckAt = scene.ms
    else scene.change(one, { hp: 1 })
  expect((await game.ask('nar.f', place)).addScore).toBeGreaterThan(0)
})

test('whoever has not won after two minutes has lost', async () => {
  const { place, rival } = await begin()
  const scene = server.host.fights.find(`arena_${game.player.i.uId}`)!
  // With everybody guarded nobody falls, and only the time limit can end the duel.
  for (const one of scene.all()) scene.guard(one, true)
  // One second more than the two minutes.
  pass(121)
  expect(game.player.arena.log).toMatchObject([{ uId: rival.i.uId, win: 0, atk: 1 }])
  // The duel has been settled already, so skipping it only reports its end.
  expect(await game.ask('nar.f', place)).toMatchObject({ state: 1 })
})

test('who has no free duel left needs a ticket, and an order to choose whom he fights', async () => {
  game.player.arena.num = 0
  expect((await game.ask('nar.b', { type: DuelKind.free })).s).toBe(1)
  expect((await game.ask('nar.b', { type: DuelKind.ticket })).s).not.toBe(0)
  game.have(PropId.duelTicket, 1)
  const { place } = await begin(DuelKind.ticket)
  // Finding a rival only checks for the ticket; it is gone once `begin` has entered the duel.
  expect(game.owned(PropId.duelTicket)).toBe(0)
  await game.ask('m.b', place)
  game.have(PropId.challengeOrder, 1)
  const own = game.player.i.uId
  // An order does not help against oneself, since the player is not among his own rivals.
  expect((await game.ask('nar.b', { type: DuelKind.challenge, tId: own })).s).toBe(1)
})

test('free duels come back one by one, and boxes are opened once a week', async () => {
  const { arena } = game.player
  expect((await game.ask('r.a', { type: 'arenaScore' })).self).toMatchObject({ rank: 0, score: 1000 })
  const { place } = await begin()
  await game.ask('m.b', place)
  pass(1)
  // Half an hour brings back the one duel that was spent.
  server.clock.advance(1_800_000)
  await game.ask('nar.a')
  expect(arena.num).toBe(freeDuels)
  expect((await game.ask('nar.e', { index: 1 })).s).toBe(1)
  // Three wins reach the first box. The second claim fails because its id is then in `ids`, so
  // exactly 50 are added.
  arena.win = 3
  const before = game.owned(PropId.anc)
  expect(await game.ask('nar.e', { index: 1 })).toMatchObject({ s: 0, awards: [{ num: 50 }] })
  expect((await game.ask('nar.e', { index: 1 })).s).toBe(1)
  expect(game.owned(PropId.anc)).toBe(before + 50)
})

test('whoever was visited finds it in his log, and looks at it once', async () => {
  const { place } = await begin()
  await game.ask('m.b', place)
  server.clock.advance(3 * 3_600_000)
  server.host.goOn()
  expect(game.player.arena.unseen).toBe(1)
  const { l } = await game.ask('nar.c', { sv: 0 })
  expect(l.at(-1)).toMatchObject({ atk: 0 })
  expect(game.player.arena.unseen).toBe(0)
  // `time` is exclusive: asking with the time of the last entry gives nothing, and the client
  // never gets an entry twice.
  expect((await game.ask('nar.c', { sv: 0, time: l.at(-1).time })).l).toEqual([])
  server.clock.advance(3 * 3_600_000)
  server.host.goOn()
  const [next] = (await game.ask('nar.c', { sv: 0, time: l.at(-1).time })).l
  // The next visitor is somebody else than the one before.
  expect(next.uId).not.toBe(l.at(-1).uId)
})

test('between servers the player meets others than his own, for points that begin anew, and only while it runs', async () => {
  const { player } = game
  const now = server.clock.seconds
  const round = (idx: number, end: number) =>
    control(server, {
      activities: [
        { id: 'crossArena', idx, cId: 1, start: now - 10, end, awardStart: end, awardEnd: end + 500 },
      ],
    })
  round(1, now + 5000)
  const own = async () => (await game.ask('ac.ck', { type: 'crossArena' })).self
  // Who has not fought yet shows 0 points, although his first duel counts from 1000, as the sum
  // below shows.
  expect(await own()).toMatchObject({ rank: 0, score: 0 })

  const { tId, op } = await game.ask('ac.caa', { type: DuelKind.free })
  expect(op.sId).not.toBe(player.i.sId)
  const place = { name: 'crossArena', cId: player.i.uId }
  expect((await game.ask('m.a', { ...place, tId, fType: DuelKind.free })).ms).toHaveLength(1)
  const { addScore } = await game.ask('ac.cad', place)
  expect((await own()).score).toBe(1000 + addScore)
  // Each ladder has its own free duels: one is spent here and none in the own server's arena.
  expect([player.crossArena.num, player.arena.num]).toEqual([freeDuels - 1, freeDuels])
  expect((await game.ask('ac.cab', { sv: 0 })).l).toMatchObject([{ uId: tId, atk: 1 }])

  // Of the own server one meets only whom one has chosen.
  game.have(PropId.challengeOrder, 1)
  const neighbour = findRival(server.world, player)!
  const order = { type: DuelKind.challenge }
  // With an order both are found by id, the neighbour from his own server as well as the stranger.
  for (const uId of [neighbour.i.uId, tId])
    expect((await game.ask('ac.caa', { ...order, tId: uId })).tId).toBe(uId)

  // A new `idx` makes it another round, and the points of the former are gone.
  round(2, now + 5000)
  expect(await own()).toMatchObject({ rank: 0, score: 0 })
  // The same round, now with its end in the past, refuses new duels.
  round(2, now - 1)
  expect((await game.ask('ac.caa', { type: DuelKind.free })).s).toBeGreaterThan(0)
})
