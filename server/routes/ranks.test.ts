/*
 * Asks the ranking routes of a server with twelve residents and one client, thirteen players in
 * all. `control` opens competitions whose times are relative to the clock and changes what players
 * have reached; the clock stands still, so a test moves it by hand from one phase to the next. The
 * replies are checked for their rows `l`, the asker's own place `self`, and `ext`, the second
 * until which clients need not ask again.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { compete, competitionOf } from '../features/competitions'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { residentsOf } from '../world/areas'
import { give } from '../world/holdings'

let game: TestServer
let client: BareClient
beforeEach(async () => {
  game = await startTestServer({ residents: 12 })
  // Every ten minutes neighbours gain something in competitions.
  game.server.clock.set({ now: Date.UTC(2027, 0, 4, 4, 1), speed: 0 })
  client = await BareClient.enter(game.url, 'hero')
  await client.request('u.b')
})
afterEach(() => game.close())

test('players are ranked by what they have reached, and each hears of his own place', async () => {
  // `max` cuts only the list. The own place is looked up among all rows before that, so it can be
  // beyond the fifth while five rows come back.
  const { l, self, ext } = await client.request('r.a', { type: 'svFp', max: 5 })
  const scores = l.map(({ score }: { score: number }) => score)
  // `toSorted` returns a new array, so the order that was received is compared with a sorted copy
  // and not with itself.
  expect(scores).toEqual(scores.toSorted((a: number, b: number) => b - a))
  expect([l.length, l[0].rank]).toEqual([5, 1])
  expect(self.rank).toBeGreaterThan(5)
  expect(ext).toBe(game.server.clock.seconds + 60)
  const tower = await client.request('r.a', { type: 'dyTower' })
  // Rank 0 means no place at all: the own row is then made up from the player instead of being
  // found in the list.
  expect(tower.self.rank).toBe(0)
  // Those who live there have climbed as well.
  expect(tower.l[0].score).toBeGreaterThan(40)
  // Every plain object has something under this name. The boards are kept in a Map, so it is as
  // unknown as any other wrong type.
  expect((await client.request('r.a', { type: 'constructor' })).msg).toBe('榜单不存在')
})

test('the city hears of the first ten and of the best of each sect', async () => {
  const { l } = await client.request('r.a', { type: 'mixFp', channel: 1 })
  const best = l.filter(({ type }: { type: number }) => type === 2)
  // Rows of type 2 come on top of the first ten, so somebody who is strong enough appears twice.
  expect(l.length - best.length).toBe(10)
  const sects = best.map(({ groupId }: { groupId: number }) => groupId)
  expect(new Set(sects).size).toBe(sects.length)
  expect(best.every(({ group, groupId }: Record<string, number>) => group === groupId && groupId > 0)).toBe(
    true,
  )
})

test('a competition shows who leads, and after its end who has won', async () => {
  expect((await client.request('ac.k', { type: 'fpRank', max: 3 })).msg).toBe('活动未开启')
  const now = game.server.clock.seconds
  // It began ten seconds ago; between the end at 100 and the awards at 150 lies a gap in which the
  // result can already be seen.
  const times = { start: now - 10, end: now + 100, awardStart: now + 150, awardEnd: now + 200 }
  control(game.server, { activities: [{ id: 'levelRank', idx: 1, cId: 1, ...times }] })
  const ask = async () => (await client.request('ac.k', { type: 'levelRank', max: 100 })).self
  const { rank, uId, lv } = await ask()
  // Twelve residents are ahead of a player of level 1, which makes him the thirteenth.
  expect([rank, lv]).toEqual([13, 1])
  control(game.server, { player: { uId, grow: 90 } })
  expect((await ask()).rank).toBe(1)
  // Now 120 seconds in, past the end at 100: the 90 stands, and growing to 95 no longer changes
  // it.
  control(game.server, { clock: { advance: 120_000 } })
  expect((await ask()).score).toBe(90)
  control(game.server, { player: { uId, grow: 95 } })
  expect((await ask()).score).toBe(90)
  // 120 and 80 make 200, which is `awardEnd` itself, and by then the competition is gone.
  control(game.server, { clock: { advance: 80_000 } })
  expect((await client.request('ac.k', { type: 'levelRank' })).s).toBe(1)
})

test('what was reached before a competition does not count in it, and areas compete too', async () => {
  const { server } = game
  const now = server.clock.seconds
  // The own row comes even without a place, so it serves to learn the player's id and that of his
  // area.
  const { uId, sId } = (await client.request('r.a', { type: 'svFp' })).self
  const times = { idx: 1, cId: 1, start: now + 10, end: now + 100, awardEnd: now + 200 }
  control(server, {
    player: { uId, exp: 5000 },
    activities: ['expRank', 'bcCrossRank'].map((id) => ({ id, ...times })),
  })
  // Eleven seconds go just past the start at 10. The 5000 from before are left out, and only the
  // 300 gained afterwards count.
  control(server, { clock: { advance: 11_000 } })
  server.host.goOn()
  const own = async () => (await client.request('ac.k', { type: 'expRank' })).self
  expect((await own()).score).toBe(0)
  control(server, { player: { uId, exp: 300 } })
  expect(await own()).toMatchObject({ score: 300, rank: 1 })

  give(server.world.players.get(uId)!, [{ propId: PropId.bc, num: 40 }])
  // The same route lists players with `isSv` 0 and areas with 1. Only this player has gained
  // anything, so both show 40.
  const ask = (isSv: number) => client.request('ac.ck', { type: 'bcCrossRank', max: 1, isSv })
  expect((await ask(0)).l).toMatchObject([{ uId, score: 40, rank: 1 }])
  expect((await ask(1)).l).toMatchObject([{ sId, score: 40, rank: 1 }])
  expect((await ask(1)).self.sId).toBe(sId)
})

test('guilds compete together, and who joins one after the end has no part in it', async () => {
  const { server } = game
  const { world, clock, host } = server
  compete('guildBattle', { measure: (player) => player.tower.f, by: 'guild', isLive: true })
  const { uId } = (await client.request('r.a', { type: 'svFp' })).self
  const [own, mate, late, rival] = [uId, ...residentsOf(world, 1).map(({ i }) => i.uId)]
  const join = (who: number, guild: string) => control(server, { player: { uId: who, guild } })
  const climb = (who: number, floors: number) => (world.players.get(who)!.tower.f = floors)
  // Together the two have 3 + 4 = 7 floors against the rival's 5. The third resident, with 50,
  // stays outside for now.
  for (const who of [own!, mate!]) join(who, '青城会')
  join(rival!, '白驼会')
  climb(own!, 3)
  climb(mate!, 4)
  climb(late!, 50)
  climb(rival!, 5)

  const end = clock.seconds + 60
  const times = { start: end - 100, end, awardStart: end + 10, awardEnd: end + 200 }
  control(server, { activities: [{ id: 'guildBattle', idx: 1, cId: 1, ...times }] })
  const ask = () => client.request('ac.k', { type: 'guildBattle' })
  const guildId = world.players.get(own!)!.i.guildId
  const first = { guildId, name: '青城会', flag: 1, score: 7, rank: 1 }
  expect(await ask()).toMatchObject({ l: [first, { name: '白驼会', score: 5, rank: 2 }], self: first })
  // `isLive` shortens the time for which an answer holds from sixty seconds to one.
  expect((await ask()).ext).toBe(clock.seconds + 1)

  // This stops exactly at the end. Had the scores not been settled there, the 50 floors of the
  // newcomer and the rival's 99 would show.
  control(server, { clock: { advance: 60_000 } })
  host.goOn()
  join(late!, '青城会')
  climb(rival!, 99)
  expect((await ask()).l.map(({ score }: { score: number }) => score)).toEqual([7, 5])
})

test('no ranking outlives the phase that it belongs to', async () => {
  const now = game.server.clock.seconds
  const times = { start: now - 10, end: now + 20, awardStart: now + 30, awardEnd: now + 500 }
  control(game.server, { activities: [{ id: 'fpRank', idx: 1, cId: 1, ...times }] })
  const until = async () => (await client.request('ac.k', { type: 'fpRank' })).ext - now
  // `ext` is the earlier of sixty seconds from now and the next phase. At 0 the end at 20 comes
  // first, at 20 the awards at 30; at 30 the next phase is as far as 500, so 30 + 60 = 90 holds.
  expect(await until()).toBe(20)
  control(game.server, { clock: { advance: 20_000 } })
  expect(await until()).toBe(30)
  control(game.server, { clock: { advance: 10_000 } })
  expect(await until()).toBe(90)
})

test('guilds are ranked by all their members together', async () => {
  const { uId } = (await client.request('r.a', { type: 'svFp' })).self
  expect((await client.request('lg.ra')).self).toEqual({ gId: 0, rank: 0 })
  control(game.server, { player: { uId, grow: 60, guild: '听雪楼' } })
  const { l, self } = await client.request('lg.ra')
  // He is the only member, so the guild's power is his own.
  expect(self).toMatchObject({ name: '听雪楼', rank: 1, fp: game.server.world.players.get(uId)!.i.fp })
  expect(l[0]).toEqual(self)
})

test('on its morning an event can be looked at, with nobody in its ranking yet, and says that it lies ahead', async () => {
  const { server } = game
  control(server, { player: { uId: (await client.request('u.b')).i.uId, grow: 90 }, calendar: true })
  server.clock.set({ now: Date.UTC(2027, 0, 3, 23) })
  const seen = new Set<string>()
  for (let day = 0; day < 7; day++) {
    // On the first pass `day` is 0 and the clock does not move, so the first morning is looked at
    // too.
    control(server, { clock: { advance: day && 86_400_000 } })
    server.host.goOn()
    const now = server.clock.seconds
    for (const { id, start } of server.world.activities.list) {
      // Only competitions that are announced but have not begun are of interest; one that already
      // runs may well have places.
      if (start <= now || !competitionOf(id)) continue
      seen.add(id)
      const { l, self, ext } = await client.request('ac.ck', { type: id })
      expect([id, l, self.rank, ext > now]).toEqual([id, [], 0, true])
      expect((await client.request('ac.bg', { type: id, gId: 1 })).msg).toBe('活动尚未开启')
    }
  }
  // Without this count the test would also pass if the loop had found nothing to look at. An event
  // seen on several mornings counts once.
  expect(seen.size).toBe(8)
})
