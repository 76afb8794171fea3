/*
 * Plays the events through a bare client against a server whose clock the tests move by hand. Each
 * test begins on a Monday at nine, an hour before the practice grounds open, with a fresh server
 * and a grown hero. Stamina and experience are counted straight onto the player instead of being
 * fought for, so the tests can check chests, packs, ranks and awards at chosen hours of the round.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { EntryRefusal } from '../../game/shared/fight'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { eventPlace } from '../fight/trials/events'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { count } from '../world/counters'
import { owned } from '../world/holdings'
import type { Player } from '../world/player'

let game: TestServer
let client: BareClient
let player: Player
const HOUR = 3_600_000
/**
 * Hours are given as the game's, eight ahead of UTC: at(4, 9) is one in the morning UTC on 4
 * January.
 */
const at = (day: number, hour: number) => Date.UTC(2027, 0, day, hour - 8)

/** Monday: the practice grounds open at ten. */
beforeEach(async () => {
  game = await startTestServer({ residents: 4 })
  // The clock stands still at speed 0, so that slow requests cannot carry a test past an hour it
  // depends on.
  game.server.clock.set({ now: at(4, 9), speed: 0 })
  control(game.server, { calendar: true })
  client = await BareClient.enter(game.url, 'hero')
  const { uId } = (await client.request('u.b')).i
  player = game.server.world.players.get(uId)!
  control(game.server, { player: { uId, grow: 80 } })
})
afterEach(() => game.close())

/**
 * Parts of an hour are allowed: pass(1.1) from nine leads to six minutes past ten, just after the
 * opening.
 */
const pass = (hours: number) => {
  control(game.server, { clock: { advance: hours * HOUR } })
  game.server.host.goOn()
}
const ask = (route: string, params = {}) => client.request(route, params)
const roundOf = async (id: string) => (await ask('ac.a')).l.find((round: { id: string }) => round.id === id)

test('a round opens one map of the practice grounds, and its chests with the stamina that was spent', async () => {
  expect(await roundOf('practice')).toMatchObject({ phy: 0, awardNode: [], gifts: {} })
  expect((await ask('ac.xc', { num: 0 })).msg).toBe('活动尚未开启')
  pass(1.1)
  const { mapType, servers } = await roundOf('practice')
  expect(servers).toEqual([1, 2, 3, 4, 5, 6])
  const { l } = await ask('cr.a', { name: 'practice', type: mapType })
  expect(l).toHaveLength(5)
  // The list without a type holds the bosses of all maps, so this finds one who is not on the map
  // of the present round. He has a place, but it must not admit anybody now.
  const other = (await ask('cr.a', { name: 'practice' })).l.find(
    ({ id }: { id: number }) => !l.some((boss: { id: number }) => boss.id === id),
  )
  const place = eventPlace({ world: game.server.world, player }, 'practice', other.id)
  expect(() => place.admits!(player, game.server.clock.seconds, false)).toThrow(
    expect.objectContaining({ status: EntryRefusal.notYet }),
  )

  expect((await ask('ac.xc', { num: 0 })).msg).toBe('消耗体力不足')
  // Enough for the first chest and too little for the second, which is why number 1 is still
  // refused at the end.
  count(player, 'costPhy', 70)
  expect((await ask('ac.xc', { num: 0 })).awards).toEqual([{ propId: PropId.bBticket, num: 1 }])
  expect((await ask('ac.xc', { num: 0 })).msg).toBe('宝箱已领取')
  expect((await ask('ac.xc', { num: 1 })).msg).toBe('消耗体力不足')
})

test('packs are those of the event; what was bought is told at once', async () => {
  pass(1.1)
  const { gifts, giftsExpire } = await ask('ac.xb')
  expect([gifts, giftsExpire]).toEqual([{}, (await roundOf('practice')).end])
  const { c, awards } = await ask('ac.xa', { gId: 103 })
  expect(awards[0]).toEqual({ propId: PropId.bBticket, num: 1 })
  expect(c['Practice.getInfo']).toEqual({ gifts: { '@s.103': 1 } })
  // The first purchase used up the limit of this pack, as the count of 1 under its id shows.
  expect((await ask('ac.xa', { gId: 103 })).msg).toBe('已达购买上限')
  // One of the pass, whose round has not begun.
  expect((await ask('ac.xa', { gId: 113 })).msg).toBe('礼包不存在')
  expect((await ask('ac.yb', { gId: 113 })).msg).toBe('活动已结束')
  const [pack] = (await ask('ac.z', { ids: [103] })).conf
  expect(pack.recharge_type).toBe('practice')
})

test('whoever has won most there is first among all servers, and is paid for himself and for his server', async () => {
  pass(1.1)
  count(player, 'practiceExp', 90_000_000)
  pass(3)
  const { l, self } = await ask('ac.ck', { type: 'practice', isSv: 0, max: 50 })
  expect([self.rank, self.uId]).toEqual([1, player.i.uId])
  // Neighbours fight along.
  expect(l.length).toBeGreaterThan(1)
  // It is now 13.1 hours after nine, six minutes past ten in the evening. The round ended at ten,
  // but its ten minutes of settling are not over, so nothing can be claimed yet. The next 0.2
  // hours lead to 22:18, when the awards are out.
  pass(9)
  expect((await ask('ac.cl', { type: 'practice', isSv: 0 })).msg).toBe('没有可领取的奖励')
  pass(0.2)
  const before = owned(player, PropId.bBticket)
  expect((await ask('ac.cl', { type: 'practice', isSv: 0 })).awards).toContainEqual({
    propId: PropId.gc,
    num: 200,
  })
  expect(owned(player, PropId.bBticket)).toBe(before + 3)
  // The award for the server is claimed apart from his own, and each of the two can be had once.
  expect((await ask('ac.cl', { type: 'practice', isSv: 1 })).awards[0]).toEqual({
    propId: PropId.gc,
    num: 60,
  })
  expect((await ask('ac.cl', { type: 'practice', isSv: 1 })).msg).toBe('没有可领取的奖励')
})
