/*
 * Holds the server to what the panels promise: both reckon power with growthOf, and each way of
 * growing must end at the same figure. One player goes through all the cases in turn, each
 * starting from what the ones before it left, so the supplies handed out at the start have to last
 * for the whole table.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { growthOf } from '../../game/shared/growth/growth'
import type { Holdings } from '../../game/shared/growth/holdings'
import { gemId } from '../../game/shared/growth/ids'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { enterGame, type GrowthTest } from '../testing/growth'
import { copyOf } from '../world/tracked'

let game: GrowthTest
beforeAll(async () => {
  game = await enterGame()
  game.grow(50)
  const { i } = game.player
  // The player is ahead of what he has.
  Object.assign(i, { lv: 60, mlv: 60, sc: 1e6, cardAc: 1 })
  // Enough of each card that no step fails for want of them.
  for (const card of Object.values(i.cards)) card.num = 50
  const held = { 175: 500, 172: 500, 1065: 50, 166: 10, 210001: 1, [gemId('atk', 8)]: 1 }
  for (const [id, num] of Object.entries(held)) game.have(Number(id), num)
})
afterAll(() => game.close())

type Promised = (holdings: Holdings) => void

/** Panels tell the player what a step will bring, by the same rules. */
test.each<[what: string, route: string, params: object, promised: Promised]>([
  ['strengthening', 'e.d', { pos: 1 }, ({ i }) => i.equip[1]!.lv++],
  [
    'a gem',
    'e.e',
    { pos: 3, grid: 1, cId: gemId('atk', 8) },
    ({ i }) => (i.equip[3]!.gem1 = gemId('atk', 8)),
  ],
  ['a martial art', 'cdn.a', { pos: 4 }, ({ i }) => i.cards[4]!.lv++],
  [
    'the mastery of the arts',
    'cdn.b',
    {},
    (holdings) => {
      holdings.i.cardAc = 2
      holdings.showList = [{ cId: 90102 }]
    },
  ],
  ['points on a meridian', 'cdn.f', { pos: { 2: 7 } }, ({ i }) => (i.cardTalents[2]!.val += 7)],
  ['the weapon', 'u.v', {}, ({ i }) => i.arm++],
  ['a bath', 'gp.xk', { type: 2 }, ({ i }) => i.teachDict[2]!++],
])('%s raises the power by what it promises', async (_, route, params, promised) => {
  // The promise is carried out on a copy; done on the player himself, it would raise him before
  // the route is asked.
  const holdings = copyOf(game.player) as Holdings
  const before = growthOf(holdings, writtenRows).fp
  promised(holdings)
  const { fp } = growthOf(holdings, writtenRows)
  expect((await game.ask(route, params)).s).toBe(0)
  // The first check compares server and promise, the second makes sure that the step brings
  // anything at all.
  expect(game.player.i.fp).toBe(fp)
  expect(fp).toBeGreaterThan(before)
})
