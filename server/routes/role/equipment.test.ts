/*
 * Puts on, strengthens, smelts and exchanges pieces of equipment through requests, and checks the
 * player's state after each. Pieces are placed straight into the player's list by `find`, so a
 * test decides their tier, grade and entries, while wearing them is left to the server. An entry
 * of 0 stands for one not identified yet. Refusals are checked by their status and by what was
 * left untouched.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { pieceValue } from '../../../game/shared/growth/equipment'
import { equipId } from '../../../game/shared/growth/ids'
import { equipPositions } from '../../../game/shared/growth/rows/equip'
import { writtenRows } from '../../../game/shared/growth/rows/tables'
import { powerBy } from '../../../game/shared/power'
import { enterGame, type GrowthTest } from '../../testing/growth'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

/** Pieces of this tier for all positions, as they were found. */
function find(tier: number, grade = 2, positions = equipPositions, entries: number[] = []): number[] {
  const { player } = game
  // The ids come back in the order of the positions, which lets a test compare them directly with
  // `worn`.
  return positions.map((position) => {
    const cId = ++player.pieces
    player.equipList.push({ cId, eId: equipId(tier, position, grade), coe: 100, entries })
    return cId
  })
}

/**
 * The worn piece of each position in order, 0 where there is none.
 */
const worn = () => Object.values(game.player.i.equip).map(({ cId }) => cId)

test('a piece that is put on raises the power by what it promises, and only where it belongs', async () => {
  const [helmet] = find(1)
  const { player } = game
  const before = player.i.fp
  expect(await game.ask('e.a', { cId: helmet })).toMatchObject({ s: 0, awds: [] })
  expect(worn()).toEqual([helmet, 0, 0, 0, 0, 0])
  const [piece] = player.equipList
  // The first tier of the mastery adds its two percent.
  const worth = powerBy((key) => pieceValue(key, piece!, writtenRows, { masterPer: 2 }))
  expect(player.i.fp - before).toBe(worth)
  // An id that is not in the list is refused.
  expect((await game.ask('e.a', { cId: 999 })).s).toBe(1)
})

test('the best of everything is put on at once; six pieces of a tier bring its mastery and the reward', async () => {
  game.grow(20, { equipMaster: 1 })
  const { player } = game
  // Clears the list and the slots that `grow` may have filled, so that only the pieces found below
  // can be chosen.
  player.equipList = []
  for (const slot of Object.values(player.i.equip)) slot.cId = 0
  // Three sets compete: a low tier of high grade, the tier expected to win, and a higher one that
  // is not put on at this level.
  find(1, 6, [3])
  const good = find(3)
  find(4)
  const stones = game.owned(175)
  const { awds } = await game.ask('e.a', { cId: 0 })
  expect(worn()).toEqual(good)
  // From mastery 1 to 3 in one go, so the rewards of 2 and of 3 are both due.
  expect(player.i.equipMaster).toBe(3)
  // Both tiers on the way are paid.
  expect(game.owned(175) - stones).toBe(60 + 90)
  expect(awds).toHaveLength(4)
  expect(await game.ask('e.a', { cId: 0 })).toMatchObject({ s: 0, awds: [] })
})

test('what nobody has identified is found out when it is put on, and stays known when it cannot be worn yet', async () => {
  const [high] = find(2, 6, [2], [0, 0, 0])
  const reply = await game.ask('e.a', { cId: high })
  // Looked up again by its id at each call, to see the piece as the last request left it.
  const piece = () => game.player.equipList.find(({ cId }) => cId === high)!
  expect(piece().entries).not.toContain(0)
  // A lucky one may be worn at once.
  if (!piece().entries!.some((id) => id > 4000)) {
    expect(reply).toMatchObject({ s: 1013 })
    expect(worn()).toEqual([0, 0, 0, 0, 0, 0])
  }
  // Its entries are known by now, so there is nothing left to identify; the next piece still has
  // unknown ones.
  expect((await game.ask('e.h', { cId: high })).s).toBe(1)
  const [other] = find(1, 5, [1], [0, 0])
  expect((await game.ask('e.h', { cId: other })).s).toBe(0)
  // Beside a worn piece, what is not known is no better.
  await game.ask('e.a', { cId: find(1, 1, [4])[0] })
  // A far better grade than the worn piece of grade 1, yet it is not chosen while its entries are
  // unknown.
  const [unknown] = find(1, 6, [4], [0, 0, 0])
  await game.ask('e.a', { cId: 0 })
  expect(worn()[3]).not.toBe(unknown)
})

test('a step of strengthening costs stones alone, all or nothing', async () => {
  const { player } = game
  // With `sc` at 0 the step still succeeds, so it is not part of the price.
  Object.assign(player.i, { sc: 0 })
  // The first step takes 2 of the 4, and the second would need 3.
  game.have(175, 4)
  expect((await game.ask('e.d', { pos: 5 })).s).toBe(0)
  expect([player.i.equip[5]!.lv, game.owned(175)]).toEqual([1, 2])
  // Two stones of three.
  expect((await game.ask('e.d', { pos: 5 })).s).toBe(1054)
  expect([player.i.equip[5]!.lv, game.owned(175)]).toEqual([1, 2])
  // There are six positions, so 7 is a bad request, while level 100 below is a valid one that can
  // go no further.
  expect((await game.ask('e.d', { pos: 7 })).s).toBe(100)
  player.i.equip[5]!.lv = 100
  expect((await game.ask('e.d', { pos: 5 })).s).toBe(1)
})

test('the furnace takes each piece once and never a worn one', async () => {
  const [first, second, third] = find(2, 3)
  game.grow(10)
  const pieces = find(2, 3)
  const [coins, stones] = [game.owned(186), game.owned(175)]
  // The repeated id counts once: the 24 and 12 below are for two pieces, not three.
  const { awds } = await game.ask('e.b', { cIds: [pieces[0], pieces[0], pieces[1]] })
  expect(awds.map(({ propId, num }: { propId: number; num: number }) => [propId, num])).toEqual([
    [186, 24],
    [175, 12],
  ])
  expect([game.owned(186) - coins, game.owned(175) - stones]).toEqual([24, 12])
  // One worn piece refuses the whole list, so the loose one beside it is kept as well.
  expect((await game.ask('e.b', { cIds: [pieces[2], worn()[0]] })).s).toBe(1)
  expect((await game.ask('e.b', { cIds: [first, second, third] })).s).toBe(1)
  expect((await game.ask('e.b', { cIds: [] })).s).toBe(1)
  // Twelve pieces less the two smelted; the refused requests took none.
  expect(game.player.equipList).toHaveLength(10)
  // The grades are stored in rising order, whatever order they came in.
  await game.ask('e.c', { auto: [3, 1] })
  expect(game.player.i.autoSmelt).toEqual([1, 3])
  expect((await game.ask('e.c', { auto: [7] })).s).toBe(100)
})

test('only the best pieces are exchanged, for one of another position', async () => {
  const [best, common] = [...find(3, 6, [2], [0, 0, 0]), ...find(3, 3, [2])]
  // Refused for want of smelting currency, which is given next.
  expect((await game.ask('e.k', { cId: best })).s).toBe(1054)
  game.player.i.smeltCurrency = 100
  const { cId, awds } = await game.ask('e.k', { cId: best })
  const got = game.player.equipList.find((piece) => piece.cId === cId)!
  expect(got.eId).toBe(awds[0].propId)
  // Same tier and same grade (the last digit), but not the id of position 2 that was handed in.
  expect([Math.floor(got.eId / 100), got.eId % 10, got.eId === equipId(3, 2, 6)]).toEqual([203, 6, false])
  expect(game.player.equipList.map((piece) => piece.cId)).toEqual([common, cId])
  expect(game.player.i.smeltCurrency).toBe(100 - 56)
  // 44 would not cover another 56, but the answer is 1 and not 1054: the grade is refused before
  // the price matters.
  expect((await game.ask('e.k', { cId: common })).s).toBe(1)
})
