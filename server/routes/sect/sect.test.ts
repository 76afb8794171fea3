/*
 * Plays through life in a sect by asking the routes and reading the server's own player object:
 * joining and leaving, paying off the wait, the first disciple, daily duties, promotion and bouts.
 * One game and one player serve all tests, and the clock moves only when a test advances it. State
 * therefore carries over from test to test, and each begins with game.grow to set the fields it
 * depends on.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { SystemText } from '../../../game/shared/chat'
import { brotherReward } from '../../../game/shared/growth/rows/brotherReward'
import { allSects } from '../../../game/shared/world/sects'
import { nameBrother } from '../../features/sects'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { passTime } from '../../world/player'

let game: GrowthTest
let clock: GrowthTest['test']['server']['clock']
beforeAll(async () => {
  game = await enterGame()
  clock = game.test.server.clock
  // A standing clock lets the waits below be checked to the very second.
  clock.set({ speed: 0 })
})
afterAll(() => game.close())

const DAY = 86_400_000
/**
 * What gp.a asks for apart from the level: no present sect and a main quest that has come far
 * enough.
 */
const ready = { group: 0, sex: 1, mainTask: { id: 17, do: 0, pg: 0 } }
const status = async (route: string, params = {}) => (await game.ask(route, params)).s
/** Chance is on the player's side, or against him. */
const withLuck = async <T>(roll: number, act: () => Promise<T>) => {
  // The server runs in this same process, so the fixed roll reaches its routes too.
  const chance = vi.spyOn(Math, 'random').mockReturnValue(roll)
  try {
    return await act()
  } finally {
    // Restored even when the action fails, or later tests would play with the fixed roll.
    chance.mockRestore()
  }
}

test('every sect is joined, left and joined again, by whom it takes and after its time', async () => {
  game.grow(15, ready)
  const { i } = game.player
  const hasTitle = () => game.player.titleList.some(({ cId }) => cId === 100_001)
  const { id: first } = allSects[0]!
  // Sect 3 does not take sex 1, so the choice is refused and leaves no promise behind.
  expect(await status('gp.d', { gId: 3 })).toBe(1)
  // The choice holds, however often its answer is lost.
  expect([await status('gp.d', { gId: first }), await status('gp.d', { gId: first })]).toEqual([0, 0])
  // The promise to the first sect now blocks another one, both in choosing and in joining.
  expect(await status('gp.d', { gId: 2 })).toBe(1)
  expect(await status('gp.a', { gId: 2 })).toBe(1)
  for (const { id, sex } of allSects) {
    i.sex = sex === 2 ? 2 : 1
    for (let time = 0; time < 2; time++) {
      expect(await status('gp.a', { gId: id })).toBe(0)
      // Joining has to clear preGroup, or the promise would bar the player from the following
      // sects of this loop.
      expect(i).toMatchObject({ group: id, pos: 1, preGroup: 0, hangId: 1, hangTs: clock.seconds })
      expect(hasTitle()).toBe(true)
      expect(await status('gp.a', { gId: id })).toBe(1)
      // Names the next sect, with 6 wrapping round to 1, so it is never the one just joined and
      // the request must fail.
      expect(await status('gp.c', { gId: 1 + (id % 6) })).toBe(1)
      // A series in progress, to show that leaving wipes it.
      i.groupTask = { index: 4, num: 2, cId: 21, pg: 0 }
      expect(await status('gp.c', { gId: id })).toBe(0)
      expect(i).toMatchObject({ group: 0, pos: 0, hangId: 0, groupTask: { index: 0, num: 0 } })
      expect(hasTitle()).toBe(false)
      // One second short of the full day is still cooling. With that second gone the remaining
      // time is 0, which gp.a lets pass, so the next round can join.
      clock.advance(DAY - 1000)
      expect(await status('gp.a', { gId: id })).toBe(1015)
      clock.advance(1000)
    }
  }
})

test('who does not want to wait pays for each hour that has begun, once', async () => {
  game.grow(15, ready)
  // 3601 seconds are two hours begun, so the price is 2 * 20 = 40, one more than the player has.
  Object.assign(game.player.i, { gc: 39, groupTime: { ts: clock.seconds + 3601, cost: 20 } })
  expect(await status('gp.p')).toBe(1011)
  game.have(102, 60)
  // The first payment leaves 60 - 40 = 20 and sets the time to 0, so the second finds no hours
  // left and takes nothing.
  expect([await status('gp.p'), await status('gp.p'), game.owned(102)]).toEqual([0, 0, 20])
  expect(await status('gp.a', { gId: 2 })).toBe(0)
})

test('a first disciple is liked once and challenged; the quickest are remembered; who leaves is none any more', async () => {
  game.grow(40, { group: 2, worship: [] })
  const { host } = game.test.server
  const { i } = game.player
  const card = async () => (await game.ask('gp.j', { gId: 2 })).l
  expect(await card()).toMatchObject({ uId: 52, pic: 52, group: 2, isLiked: false })
  // 53 does not hold the title, as if it had changed hands since the card was shown.
  expect(await status('gp.n', { tId: 53 })).toBe(1)
  expect((await game.ask('gp.n', { tId: 52 })).awards).toEqual([{ propId: 144, num: 5 }])
  expect([await status('gp.n', { tId: 52 }), await card()]).toMatchObject([1, { like: 1, isLiked: true }])
  expect([await status('r.k', { type: 'groupFp_1' }), await status('r.k', { type: 'groupFp_1' })]).toEqual([
    0, 1,
  ])

  const { isWin, timeConsume, rank, fightResult } = await game.ask('gp.m')
  expect([isWin, fightResult.isWin, rank > 0]).toEqual([true, true, true])
  const { l, self } = await game.ask('r.a', { type: 'groupPro', group: 2 })
  expect(self).toMatchObject({ uId: i.uId, rank, score: timeConsume })
  // Quickest first: the scores are seconds, so the list has to rise.
  expect(l.map(({ score }: any) => score)).toEqual(
    l.map(({ score }: any) => score).sort((a: number, b: number) => a - b),
  )
  expect((await game.ask('r.j', { type: 'groupFp', gId: 2 })).l[0]).toMatchObject({ uId: i.uId, score: i.fp })

  // The Monday after brings what the place is worth, and so does each that follows.
  const prizes = () => game.player.mails.filter(({ mtype }) => mtype === SystemText.brotherRank)
  // The first row whose rankMax is not below the rank decides the prize.
  const { awards } = Object.values(brotherReward).find(({ rankMax }) => rank <= rankMax)!
  // Seven days contain exactly one Monday, whichever day the test runs on. The sync after each
  // step gives the server a request on which to turn the day.
  for (const weeks of [1, 2]) {
    for (let day = 0; day < 7; day++) {
      clock.advance(DAY)
      await game.ask('u.c')
    }
    expect(prizes().length).toBe(weeks)
  }
  expect(prizes()[0]).toMatchObject({ award: awards, params: { rank } })

  nameBrother(host, i.sId, 2, i.uId)
  // The new holder starts with no likes; those given to the former one do not pass to him.
  const own = await card()
  expect(own).toMatchObject({
    uId: i.uId,
    like: 0,
    isLiked: false,
    equips: { 1: {} },
    atk: expect.any(Number),
  })
  // He holds the title himself now, and nobody can challenge himself.
  expect(await status('gp.m')).toBe(1)
  await game.ask('gp.c', { gId: 2 })
  // Leaving the sect gives the title back to the built-in person.
  expect(await card()).toMatchObject({ uId: 52 })
  // In his next sect he has beaten nobody yet.
  i.group = 3
  const next = await game.ask('r.a', { type: 'groupPro', group: 3 })
  expect(next.l.filter(({ uId }: any) => uId === i.uId)).toEqual([])
})

test('a day in the sect: its series and the lottery, guidance at noon, mates in the training room', async () => {
  game.grow(20, { group: 2, hangId: 1, patrolTimes: 0 })
  const { i } = game.player
  expect([await status('gp.ta'), await status('gp.ta'), i.groupTask.index]).toEqual([0, 0, 1])
  expect(await status('gp.td')).toBe(1)
  // Puts the series at its draw without playing it; gp.td accepts no other cId.
  i.groupTask.cId = 999
  const coins = i.sc
  const { awds } = await withLuck(0.5, () => game.ask('gp.td'))
  expect(awds).toMatchObject({ propId: 101, uid: 2, isGood: 0 })
  // The draw closes the series and resets cId, so a second one is refused.
  expect([i.sc - coins, i.groupTask.index, await status('gp.td')]).toEqual([awds.num, 9999, 1])

  // The player's local time of day in hours with a fraction, from 0 up to 24.
  const noon = () => ((clock.seconds + i.zone * 3600) / 3600) % 24
  // Goes to one minute before the next local noon. Counting from 36 instead of 12 keeps the
  // difference positive: at 15 o'clock it is 21 hours, at 9 o'clock 27 % 24 = 3.
  clock.advance(((36 - noon()) % 24) * 3_600_000 - 60_000)
  expect(await status('gp.ab')).toBe(1)
  clock.advance(60_000)
  // One may grow back in that minute.
  passTime(game.player, clock.seconds)
  const stamina = i.phyInfo.phy
  expect([await status('gp.ab'), await status('gp.ab'), i.phyInfo.phy - stamina]).toEqual([0, 1, 30])

  const { ps } = await game.ask('h.ah', { hId: i.hangId, gId: 2 })
  expect(ps[0]).toMatchObject({ uId: i.uId, group: 2, attr: { atk: i.attr.atk } })
  expect((await game.ask('h.ah', { hId: 8, gId: 2 })).ps).toEqual([])
  expect(await status('h.ah', { hId: 1, gId: 3 })).toBe(1)
  // The gate opens below one half, so 0.4 passes.
  expect([(await withLuck(0.4, () => game.ask('gp.s', { groupId: 3 }))).passRlt]).toEqual([1])
})

test('whoever is ready wins the next position with all it brings; bouts with the sects are paid once a day', async () => {
  game.grow(45, { group: 2, pos: 1, hangId: 1 })
  const { i } = game.player
  i.equipMaster = 1
  expect(await status('gp.v')).toBe(1)
  game.grow(45, { pos: 1 })
  let reply = await game.ask('gp.v')
  // The bout can be lost by chance, hence up to five more tries after the first.
  for (let more = 5; more && !reply.fightResult.isWin; more--) reply = await game.ask('gp.v')
  expect(reply.award).toMatchObject([{ propId: 100_002 }])
  expect(i).toMatchObject({ pos: 2, hangId: 2 })

  const paid = async () => (await game.ask('gp.r', { npcId: 43 })).award
  // A second bout on the same day is answered with an empty award, not with a refusal.
  expect([await paid(), await paid()]).toEqual([[{ propId: 101, num: 2250 }], []])
  clock.advance(DAY)
  expect(await paid()).toHaveLength(1)
  expect(await status('gp.r', { npcId: 137 })).toBe(1)
})
