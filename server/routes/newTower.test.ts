/*
 * Plays climbing and the daily reward through one game that both tests share, so what the first
 * leaves behind is still there for the second. Far floors, diamonds and days are written straight
 * into the player or the clock, as only the steps around them matter.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { PropId } from '../../game/shared/propIds'
import { DAY } from '../../game/shared/time'
import { towerFloors } from '../../game/shared/world/tower'
import { enterGame, type GrowthTest } from '../testing/growth'

let game: GrowthTest
beforeAll(async () => {
  game = await enterGame()
})
afterAll(() => game.close())

const climb = (cId: number, more: object = {}) => game.ask('dy.d', { cId, ...more })

test('floors are won one after the other and paid once, whatever becomes of the answer', async () => {
  expect((await climb(1)).s).toBe(1)
  game.grow(40)
  const { tower, i } = game.player
  expect((await climb(2)).msg).toBe('尚未到达此层')
  const before = i.sc
  // The same `once` must bring back the win whose answer was lost. Handled anew, floor 1 would be
  // refused, as `tower.f` is 1 by then.
  await game.loseAnswer('dy.d', { cId: 1, once: 3 })
  const first = await climb(1, { once: 3 })
  expect(first).toMatchObject({ fightResult: { isWin: true }, awds: [{}, { propId: PropId.sc }] })
  expect([tower, i.dyFloor, i.sc - before]).toEqual([
    { f: 1, mf: 1, t: 0 },
    1,
    towerFloors[1]!.awards[1]!.num,
  ])
  expect((await climb(1)).s).toBe(1)
  tower.f = 1999
  // A lost fight returns before any floor is written, so 1999 and 1 stay.
  expect(await climb(2000)).toMatchObject({ fightResult: { isWin: false }, awds: [] })
  expect([tower.f, i.dyFloor]).toEqual([1999, 1])
  tower.f = 2000
  expect((await climb(2001)).s).toBe(1)
})

test('each day brings what the highest floor is worth, once for nothing and once for a price', async () => {
  const { tower, i } = game.player
  tower.f = 19
  expect((await game.ask('dy.b')).s).toBe(1)
  tower.f = 20
  i.gc = 300
  const claim = async () => (await game.ask('dy.b')).s
  // Read from left to right: the free claim leaves 300 diamonds, the second takes them, the third
  // is refused.
  expect([await claim(), i.gc, await claim(), i.gc, await claim()]).toEqual([0, 300, 0, 0, 1])
  game.test.server.clock.advance(DAY * 1000)
  game.have(PropId.towerItem, 1)
  // With no diamonds left, the second claim can only be paid by the token.
  expect([await claim(), await claim(), game.owned(PropId.towerItem), i.gc]).toEqual([0, 0, 0, 0])
  game.test.server.clock.advance(DAY * 1000)
  expect([await claim(), await claim(), tower.t]).toEqual([0, Number((await game.ask('dy.b')).s), 1])
})
