/*
 * Tests the costume routes through requests to a running game, with a male player entered afresh
 * for each test. Costumes are either activated from items in the bag or pushed straight into
 * player.fashions, which sets up states such as worn out without playing towards them. The checks
 * read both the reply's status and the player's record.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { fashion } from '../../../game/shared/growth/rows/fashion'
import { enterGame, type GrowthTest } from '../../testing/growth'

// None on sale is for one event only, but the game knows such.
Object.assign(fashion[230002]!, { limitScene: 'tomb' })

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.player.i.sex = 1
})
afterEach(() => game.close())

/**
 * These are the type values of a request, not places in i.fashion: CLOTHES is sent as 1 but lands
 * at index 2, and HAIR is sent as 2 but lands at index 0.
 */
const [HAIR, FACE, CLOTHES] = [2, 3, 1]
const costume = (id: number) => game.player.fashions.find(({ cId }) => cId === id)

test('a costume is activated, worn and taken off; more of the same mend it', async () => {
  expect((await game.ask('fs.a', { cId: 210001 })).s).toBe(1054)
  game.have(210001, 3)
  expect(await game.ask('fs.a', { cId: 210001 })).toMatchObject({ s: 0, toNum: 200 })
  // The first of the three activates the costume with 100, and the other two add the 200 reported
  // as toNum.
  expect([costume(210001)!.durability, game.owned(210001)]).toEqual([300, 0])
  const before = game.player.i.fp
  await game.ask('fs.b', { cId: 210001, type: CLOTHES })
  expect(game.player.i.fashion).toEqual([0, 0, 210001])
  expect(game.player.i.fp).toBeGreaterThan(before)
  await game.ask('fs.b', { cId: 0, type: CLOTHES })
  expect(game.player.i.fashion).toEqual([0, 0, 0])
  expect((await game.ask('fs.b', { cId: 210001, type: HAIR })).s).toBe(100)
})

test.each([
  ["women's clothes on a man", 210011, CLOTHES],
  ['what belongs to a tomb', 230002, FACE],
  ['what nobody has activated', 210002, CLOTHES],
  ['what is worn out', 210001, CLOTHES],
])('cannot be worn: %s', async (_, cId, type) => {
  // These two have durability left, so only sex or scene can be the reason for their refusal;
  // 210002 is deliberately not added.
  for (const id of [230002, 210011]) game.player.fashions.push({ cId: id, durability: 100 })
  game.player.fashions.push({ cId: 210001, durability: 0 })
  expect((await game.ask('fs.b', { cId, type })).s).toBe(1)
  expect(game.player.i.fashion).toEqual([0, 0, 0])
})

test('only clothes are mended, by what is made for their grade, and not beyond new', async () => {
  game.player.fashions.push({ cId: 210001, durability: 70 }, { cId: 250001, durability: 70 })
  game.have(518, 3)
  game.have(515, 1)
  expect((await game.ask('fs.c', { cId: 210001, propId: 515 })).s).toBe(1)
  expect((await game.ask('fs.c', { cId: 250001, propId: 518 })).s).toBe(1)
  // Each item mends 20, but the second stops at 100. The third attempt is refused and uses
  // nothing, so one of the three items remains.
  for (const durability of [90, 100]) {
    await game.ask('fs.c', { cId: 210001, propId: 518 })
    expect(costume(210001)!.durability).toBe(durability)
  }
  expect((await game.ask('fs.c', { cId: 210001, propId: 518 })).s).toBe(1)
  expect(game.owned(518)).toBe(1)
})

test('a costume that was lent goes when its time is over, also while the player is away', async () => {
  game.have(250002, 1)
  await game.ask('fs.a', { cId: 250002 })
  await game.ask('fs.b', { cId: 250002, type: HAIR })
  // Another one lends it for another week.
  game.have(250002, 1)
  // One second short of two weeks, in milliseconds. The costume is still worn here and gone a
  // second later, as the end itself already counts as over.
  game.test.server.clock.advance(14 * 86_400_000 - 1000)
  await game.ask('fs.d')
  expect(game.player.i.fashion[0]).toBe(250002)
  game.test.server.clock.advance(1000)
  await game.ask('u.c')
  expect([costume(250002), game.player.i.fashion[0]]).toEqual([undefined, 0])
})
