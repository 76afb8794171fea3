/*
 * Exercises three kinds of honour over requests: baths paid with item 1065, titles and tokens. A
 * new game is made before each test and closed after it, so no test sees what another has left.
 * The tests write straight into the player's state, send a request, then compare both the status
 * and the state.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { enterGame, type GrowthTest } from '../testing/growth'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

// Six salts less the five of the first bath leave one, too few for a second. The 500 points
// gathered then turn into one salt, so two are owned, and asking again adds none.
test('a bath costs salt, and much of it gives some back', async () => {
  const { i } = game.player
  game.have(1065, 6)
  i.teachDict = { 1: 1040, 2: 2000 }
  expect((await game.ask('gp.xk', { type: 1 })).s).toBe(0)
  expect([i.teachDict, i.teachExp, game.owned(1065)]).toEqual([{ 1: 1041, 2: 2000 }, 500, 1])
  expect((await game.ask('gp.xk', { type: 1 })).s).toBe(1054)
  expect((await game.ask('gp.xk', { type: 3 })).s).toBe(100)
  expect((await game.ask('gp.xl')).addVal).toBe(1)
  expect([i.teachExp, game.owned(1065), (await game.ask('gp.xl')).addVal]).toEqual([0, 2, 0])
  i.teachDict[2] = 2100
  expect((await game.ask('gp.xk', { type: 2 })).s).toBe(1)
})

test('one title at a time, once it is complete', async () => {
  const { i, titleList } = game.player
  expect((await game.ask('sh.c', { cId: 90001 })).s).toBe(1)
  for (const title of titleList) title.get = 1
  for (const cId of [90001, 90002]) await game.ask('sh.c', { cId })
  expect(i.title).toBe(90002)
  expect(titleList.map(({ use }) => use)).toEqual([0, 1])
})

// Level 27 is refused with 1013, level 40 is let through. Putting on 81002 must also clear the use
// mark of 81000.
test('one token at a time, from its level on', async () => {
  const { i, tokenList } = game.player
  expect((await game.ask('t.c', { tId: 81000 })).s).toBe(1)
  tokenList.push({ cId: 81000, du: 100, use: 0 }, { cId: 81002, du: 100, use: 0 })
  i.lv = 27
  expect((await game.ask('t.c', { tId: 81000 })).s).toBe(1013)
  i.lv = 40
  for (const tId of [81000, 81002]) await game.ask('t.c', { tId })
  expect(i.token).toEqual({ cId: 81002 })
  expect(tokenList.map(({ use }) => use)).toEqual([0, 1])
})
