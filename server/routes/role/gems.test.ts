/*
 * Tests how gems are put into holes, taken out, improved and exchanged, through requests to a
 * running game. Each test sets gems directly in the slots or the bag, then compares both after the
 * request, since a gem that leaves one has to turn up in the other.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { gemId } from '../../../game/shared/growth/ids'
import { enterGame, type GrowthTest } from '../../testing/growth'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  // All holes but the fifth tier's are open.
  game.player.i.equipMaster = 4
})
afterEach(() => game.close())

const slot = (position: number) => game.player.i.equip[position]!

test('a gem goes where it fits, and the former one comes back', async () => {
  const [small, big] = [gemId('atk', 1), gemId('atk', 4)]
  game.have(small, 1)
  game.have(big, 1)
  for (const cId of [small, big]) expect((await game.ask('e.e', { pos: 2, grid: 1, cId })).s).toBe(0)
  expect([slot(2).gem1, game.owned(small), game.owned(big)]).toEqual([big, 1, 0])
  // Hole 2 is open but takes another type. Hole 7 is within the range but still locked, which is
  // why it answers 1 and not 100.
  expect((await game.ask('e.e', { pos: 2, grid: 2, cId: small })).s).toBe(1)
  expect((await game.ask('e.e', { pos: 2, grid: 7, cId: small })).s).toBe(1)
  // The gem would fit hole 5, but the only big one already sits in hole 1, so the bag has none to
  // give.
  expect((await game.ask('e.e', { pos: 2, grid: 5, cId: big })).s).toBe(1054)
  await game.ask('e.e', { pos: 2, grid: 1, cId: 0 })
  expect([slot(2).gem1, game.owned(big)]).toEqual([0, 1])
  expect((await game.ask('e.e', { pos: 2, grid: 1, cId: 0 })).s).toBe(1)
})

test('the best gems find their holes at once, and nothing is lost', async () => {
  slot(1).gem1 = gemId('atk', 2)
  slot(6).gem5 = gemId('atk', 5)
  game.have(gemId('atk', 3), 2)
  game.have(gemId('hp', 1), 1)
  game.have(gemId('perHit', 1), 1)
  expect((await game.ask('e.e', { pos: 0, grid: 0, cId: 0 })).s).toBe(0)
  // Position 1 comes first: its hole 1 takes one atk 3 and frees the atk 2, and its hole 5 takes
  // the other atk 3. The freed atk 2 is then the best left for position 2.
  expect([slot(1).gem1, slot(1).gem5, slot(2).gem1]).toEqual([
    gemId('atk', 3),
    gemId('atk', 3),
    gemId('atk', 2),
  ])
  expect([slot(6).gem5, slot(1).gem3, slot(1).gem4]).toEqual([gemId('atk', 5), gemId('hp', 1), 0])
  expect(game.owned(gemId('atk', 2)) + game.owned(gemId('atk', 3))).toBe(0)
})

test('a gem grows in its hole, and two are worth another of their quality', async () => {
  slot(3).gem1 = gemId('atk', 1)
  game.have(gemId('atk', 1), 1)
  expect((await game.ask('e.g', { pos: 3, grid: 1, cId: gemId('atk', 2) })).s).toBe(1054)
  game.have(gemId('atk', 1), 5)
  // The recipe for the third grade starts from the second, which is not what the hole holds.
  expect((await game.ask('e.g', { pos: 3, grid: 1, cId: gemId('atk', 3) })).s).toBe(1)
  expect((await game.ask('e.g', { pos: 3, grid: 1, cId: gemId('atk', 2) })).s).toBe(0)
  expect([slot(3).gem1, game.owned(gemId('atk', 1))]).toEqual([gemId('atk', 2), 3])
  const swap = (tId: number, num: number) => game.ask('e.f', { cId: gemId('atk', 1), tId, num })
  expect((await swap(gemId('def', 1), 1)).awds).toEqual([{ propId: gemId('def', 1), num: 1 }])
  // One exchange takes two gems, so three become one. That is too few for the hp swap below, which
  // is otherwise allowed and so fails with 1054; the other two fail on type and quality before the
  // bag is touched.
  expect([game.owned(gemId('atk', 1)), game.owned(gemId('def', 1))]).toEqual([1, 1])
  const refused = [
    await swap(gemId('hp', 1), 1),
    await swap(gemId('perHit', 1), 1),
    await swap(gemId('def', 2), 1),
  ]
  expect(refused.map(({ s }) => s)).toEqual([1054, 1, 1])
  expect((await swap(gemId('def', 1), -3)).s).toBe(100)
})
