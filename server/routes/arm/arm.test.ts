/*
 * Raises a weapon with `u.v`, lets time take what was not spent on it, and wears, mends and takes
 * off skins with the `arm` routes. Levels, forms and items are set directly on the player, so each
 * test starts just before the step it looks at.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { enterGame, type GrowthTest } from '../../testing/growth'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

test('the weapon rises with its bearer, and each new form is rewarded', async () => {
  const { i } = game.player
  game.have(172, 45)
  expect((await game.ask('u.v')).s).toBe(1013)
  Object.assign(i, { lv: 30, mlv: 30 })
  expect((await game.ask('u.v')).awds).toEqual([])
  // The first rise costs 10 of the 45.
  expect([i.arm, game.owned(172), i.armTs]).toEqual([1, 35, 0])
  i.arm = 4
  expect((await game.ask('u.v')).s).toBe(0)
  expect((await game.ask('u.v')).awds).toHaveLength(2)
  expect([i.arm, game.owned(172)]).toEqual([6, 5 + 10])
  expect((await game.ask('u.v')).s).toBe(1054)
})

test('the greatest weapons lose what is not spent on them in time', async () => {
  const { i } = game.player
  game.have(172, 1000)
  Object.assign(i, { lv: 200, mlv: 200, arm: 42 })
  await game.ask('u.v')
  const begun = i.armTs
  // One second short of three days everything is still there; the next request after that second
  // finds it gone.
  game.test.server.clock.advance(3 * 86_400_000 - 1000)
  await game.ask('u.c')
  expect(game.owned(172)).toBeGreaterThan(0)
  game.test.server.clock.advance(1000)
  await game.ask('u.c')
  // The start of the period moves on by exactly three days, not to the time of the request.
  expect([game.owned(172), i.armTs - begun]).toEqual([0, 3 * 86_400])
})

test('a skin has to last for an attack of its bearer', async () => {
  const { player } = game
  game.have(80111, 2)
  expect((await game.ask('arm.a', { id: 80111 })).toNum).toBe(100)
  player.i.group = 1
  // 3 is too little to wear it. One item 511 adds 20, which gives the 23 below; 512 does not fit
  // this skin.
  player.armSkins[0]!.du = 3
  expect((await game.ask('arm.b', { id: 80111 })).s).toBe(1)
  game.have(512, 1)
  game.have(511, 1)
  expect((await game.ask('arm.c', { id: 80111, pId: 512, num: 1 })).s).toBe(1)
  expect((await game.ask('arm.c', { id: 80111, pId: 511, num: 1 })).s).toBe(0)
  expect((await game.ask('arm.b', { id: 80111 })).s).toBe(0)
  expect([player.armSkins[0]!.du, player.i.armSkin]).toEqual([23, 80111])
  // Id 0 takes the skin off.
  await game.ask('arm.b', { id: 0 })
  expect(player.i.armSkin).toBe(0)
})
