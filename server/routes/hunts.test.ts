/*
 * Checks the free draws, payments and odds of the two hunts and of the equipment pavilion. The
 * first two tests send requests to one shared game, so their order matters: the second starts with
 * the clock, bag and used free draws that the first leaves behind. The last two skip the server
 * and draw 100,000 times for a player made on the spot, comparing the shares found with the
 * tables.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { bootyDraw, bootySeniorDraw } from '../../game/shared/growth/rows/bootyDraw'
import { equipDraw } from '../../game/shared/growth/rows/equipDraw'
import { item } from '../../game/shared/growth/rows/item'
import { DAY } from '../../game/shared/time'
import { drawEquipment, hunt } from '../features/hunts'
import { enterGame, type GrowthTest } from '../testing/growth'
import { addItem, newPlayer } from '../world/player'

let game: GrowthTest
beforeAll(async () => {
  game = await enterGame()
  game.grow(60)
  game.player.i.mainTask.id = 99
})
afterAll(() => game.close())

const status = async (route: string, params: object) => (await game.ask(route, params)).s
const bag = (...ids: number[]) => ids.map((id) => game.owned(id))

test('a hunt is free, takes maps, or ingots if the player has agreed to that', async () => {
  const { player } = game
  game.have(102, 1000)
  game.have(137, 11)
  const { free } = await game.ask('bt.d')
  // The free hunt is due from the moment the player was made, so the first single hunt below takes
  // neither maps nor ingots.
  expect(free).toBe(player.i.initTime)
  const one = { isTen: false, useGc: false }
  expect((await game.ask('bt.c', one)).awards).toHaveLength(1)
  expect(bag(102, 137)).toEqual([1000, 11])
  expect((await game.ask('bt.c', { isTen: true, useGc: false })).awards).toHaveLength(10)
  // Eleven maps less ten leave one, which pays for this hunt. With none left the next is refused,
  // until useGc allows ingots.
  expect(await status('bt.c', one)).toBe(0)
  expect(bag(102, 137)).toEqual([1000, 0])
  expect(await status('bt.c', one)).not.toBe(0)
  expect(await status('bt.c', { isTen: false, useGc: true })).toBe(0)
  // Nine maps don't pay for ten hunts, and they are not used up in part: ingots pay for all ten
  // and the nine stay. Together with the single hunt before, that makes 500 ingots.
  game.have(137, 9)
  expect(await status('bt.c', { isTen: true, useGc: true })).toBe(0)
  expect(bag(102, 137)).toEqual([500, 9])
  // The clock advances in milliseconds. After eight hours the hunt is free again, which shows in
  // the nine maps being untouched.
  game.test.server.clock.advance(8 * 3600 * 1000)
  expect(await status('bt.c', one)).toBe(0)
  expect(bag(102, 137)).toEqual([500, 9])
})

test('the senior hunt waits for its function, and the pavilion renews its free draw at midnight', async () => {
  const { player } = game
  player.i.mlv = 46
  expect(await status('bt.g', { times: 1 })).not.toBe(0)
  player.i.mlv = 60
  expect(await status('bt.g', { times: 3 })).not.toBe(0)
  expect(await status('bt.g', { times: 1 })).toBe(0)
  // Without item 973 just the free draw can succeed, so the second request has to fail.
  game.have(973, 0)
  const one = { isTen: false, useGc: false }
  expect([await status('e.j', one), (await status('e.j', one)) !== 0]).toEqual([0, true])
  // DAY counts seconds, hence the factor of 1000 for the clock.
  game.test.server.clock.advance(1000 * DAY)
  expect(await status('e.j', one)).toBe(0)
})

const draws = 100_000
/** Nobody follows what he has. */
const somebody = () => {
  const player = newPlayer({ account: '', uId: 1, sId: 1, name: '', sex: 1, gm: false, now: 0 })
  player.i.lv = 60
  // A free time that is never reached makes him pay for each draw with the items he is handed, so
  // free draws can't blur the counts.
  player.bootyDraw.free = player.bootyDraw.sFree = player.equipDraw.free = Number.POSITIVE_INFINITY
  return player
}
test.each([0, 1] as const)('hunt %i brings what its preview says, and a treasure in time', (kind) => {
  const player = somebody()
  const groups = (kind ? bootySeniorDraw : bootyDraw)[1]!.show
  const limit = kind ? 20 : 30
  // The place of the group in the preview tells the kind of find: 0 is the treasure, 1 the chips,
  // 2 the materials.
  const groupOf = (id: number) => groups.findIndex(({ showItem }) => showItem.some(({ item }) => item === id))
  const found = [0, 0, 0]
  let [without, longest] = [0, 0]
  for (let n = 0; n < draws / 10; n++) {
    addItem(player, kind ? 969 : 137, 10)
    for (const { propId } of hunt(player, kind, 10, 0)) {
      const group = groupOf(propId)
      found[group]!++
      // Counts the draws since the last treasure. It runs on across the rounds of ten, so a dry
      // spell that spans two rounds is seen as well.
      without = group ? without + 1 : 0
      longest = Math.max(longest, without)
    }
  }
  expect(longest).toBeLessThan(limit)
  // Dividing each count by its promised share should give the same number for both groups,
  // whatever the treasures take away from them. The quotient may be off by 0.05.
  const [chips, materials] = [found[1]! / groups[1]!.showPro, found[2]! / groups[2]!.showPro]
  expect(chips / materials).toBeCloseTo(1, 1)
  // Those that come in time are more than those of chance alone.
  expect(found[0]! / draws).toBeGreaterThan(groups[0]!.showPro / 10_000)
  // The guarantee adds at most one treasure in each stretch of limit draws, so 1 / 30 or 1 / 20
  // bounds what it brings beyond chance.
  expect(found[0]! / draws).toBeLessThan(groups[0]!.showPro / 10_000 + 1 / limit)
})

test('the pavilion brings pieces for the player, one in ten of the better kinds', () => {
  const player = somebody()
  const found: Record<number, number> = {}
  let [without, longest] = [0, 0]
  for (let n = 0; n < draws / 10; n++) {
    addItem(player, 973, 10)
    // Emptied before each ten, so that pieces don't pile up over the 10,000 rounds.
    player.equipList.length = 0
    for (const { propId } of drawEquipment(player, 10, 0)) {
      const { quality, lv } = item[propId]!
      expect(lv).toBe(60)
      found[quality] = (found[quality] ?? 0) + 1
      without = quality >= 6 ? 0 : without + 1
      longest = Math.max(longest, without)
    }
  }
  // At most nine draws in a row may lack a piece of quality 6 or more.
  expect(longest).toBeLessThan(10)
  // With 0 digits the ratio may differ from 1.875 by less than a half.
  expect(found[3]! / found[4]!).toBeCloseTo(6000 / 3200, 0)
  // The rows must start at levels 1, 10, 20 and so on up to 210, without a gap.
  expect(Object.values(equipDraw).map(({ lv }) => lv)).toEqual([
    1,
    ...Array.from({ length: 21 }, (_, n) => 10 * n + 10),
  ])
})
