/*
 * Sends the requests for arts, mastery, meridians, ultimates and manuals to a game that is entered
 * anew for each test. The tests set levels, cards and items on the player directly, then compare
 * both the status that comes back and what the player has left. The change to the manual's row
 * above the tests is made once and holds for the whole file.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { uniqueSkinSkill } from '../../../game/shared/growth/rows/uniqueSkinSkill'
import { enterGame, type GrowthTest } from '../../testing/growth'

// None that players come by is for one event only, but the game knows such.
Object.assign(uniqueSkinSkill[1510901]!, { limitScene: 'tomb' })

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

const levels = () => Object.values(game.player.i.cards).map(({ lv }) => lv)
const hold = (...cards: number[]) => {
  // Positions count from 1 and the arguments from 0, so `hold(9, 2, 0, 1)` fills positions 1 to 4
  // and leaves 5 and 6 as they were.
  for (const [at, num] of cards.entries()) game.player.i.cards[at + 1]!.num = num
}

test('an art rises by its own cards, as far as level and sect let it', async () => {
  const { i } = game.player
  hold(3)
  expect((await game.ask('cdn.a', { pos: 2 })).s).toBe(1054)
  for (const lv of [2, 3]) {
    expect((await game.ask('cdn.a', { pos: 1 })).s).toBe(0)
    expect(i.cards[1]).toMatchObject({ lv, num: 4 - lv })
  }
  // One card is still there, and the answer is 1013, not the 1054 that position 2 got for having
  // none.
  expect((await game.ask('cdn.a', { pos: 1 })).s).toBe(1013)
  Object.assign(i, { lv: 40, mlv: 40 })
  Object.assign(i.cards[1]!, { lv: 30, num: 9 })
  // Without a sect, and with none remembered on the card, nine cards do not help at level 30.
  expect((await game.ask('cdn.a', { pos: 1 })).s).toBe(1)
  i.group = 3
  expect((await game.ask('cdn.a', { pos: 1 })).s).toBe(0)
  expect(i.cards[1]).toMatchObject({ lv: 31, num: 5, group: 3 })
  // What the sect has taught, its former pupil goes on with.
  i.group = 0
  expect((await game.ask('cdn.a', { pos: 1 })).s).toBe(0)
  expect(i.cards[1]).toMatchObject({ lv: 32, num: 1, group: 3 })
})

test('all arts at once: the least known first, and each as far as its cards reach', async () => {
  Object.assign(game.player.i, { lv: 5 })
  hold(9, 2, 0, 1)
  expect((await game.ask('cdn.a', { pos: 'all' })).s).toBe(0)
  // Two cards take the second art from 1 to 3, one card takes the fourth to 2, and arts without
  // cards stay at 1.
  expect(levels()).toEqual([6, 3, 1, 2, 1, 1])
  // A round in which no art can move is refused instead of answered with nothing done.
  expect((await game.ask('cdn.a', { pos: 'all' })).s).toBe(1)
  expect((await game.ask('cdn.a', { pos: 'some' })).s).toBe(100)
})

test('six arts of a grade bring the next tier, with its frame in place of the former', async () => {
  game.grow(30, { cardAc: 1 })
  const { i, showList } = game.player
  expect(showList).toEqual([{ cId: 90102 }])
  expect((await game.ask('cdn.b')).awds).toMatchObject([
    { propId: 109, num: 120 },
    { propId: 102, num: 40 },
  ])
  // The route filters the frame's group out before it pushes, so there is one entry and not two.
  // It also assigns a new array, which is why the list is read from the player again.
  expect([i.cardAc, game.player.showList]).toEqual([2, [{ cId: 90102 }]])
  expect((await game.ask('cdn.b')).s).toBe(1)
})

test('points go to the meridians all or none, and come back for diamonds', async () => {
  const { i } = game.player
  const points = () => Object.values(i.cardTalents).map(({ val }) => val)
  game.have(166, 5)
  // The first asks for 6 points where 5 are owned, so its second half fails after 3 were taken.
  // The others break the rules on range, position and whole numbers.
  for (const pos of [{ 2: 3, 5: 3 }, { 2: -1 }, { 7: 1 }, { 1: 0.5 }])
    expect((await game.ask('cdn.f', { pos })).s).not.toBe(0)
  expect([points(), game.owned(166)]).toEqual([[0, 0, 0, 0, 0, 0], 5])
  expect((await game.ask('cdn.g')).s).toBe(1)
  await game.ask('cdn.f', { pos: { 2: 3, 5: 1 } })
  expect([points(), game.owned(166)]).toEqual([[0, 3, 0, 0, 1, 0], 1])
  i.gc = 499
  // One diamond short, and the four points stay where they are: the next request still returns
  // them all.
  expect((await game.ask('cdn.g')).s).toBe(1011)
  i.gc = 500
  expect((await game.ask('cdn.g')).awds).toEqual([{ propId: 166, num: 4 }])
  expect([points(), game.owned(166), i.gc]).toEqual([[0, 0, 0, 0, 0, 0], 5, 0])
})

test('experience becomes points, points teach about ultimates, and that becomes books', async () => {
  const { i } = game.player
  i.talentExp = 2730
  expect((await game.ask('cdn.h')).s).toBe(0)
  // 500 experience make a point: 2730 gives 5 of them and leaves 230, too little for the next
  // request.
  expect([i.talentExp, game.owned(166), i.cardSkillExp]).toEqual([230, 5, 5])
  expect((await game.ask('cdn.h')).s).toBe(1)
  expect((await game.ask('cdn.i')).s).toBe(0)
  expect([i.cardSkillExp, i.csc]).toEqual([0, 1])
  expect((await game.ask('cdn.i')).s).toBe(1)
})

test("an ultimate waits for the player's position in the sect", async () => {
  const { i } = game.player
  Object.assign(i, { csc: 3, pos: 1 })
  // Position and books would do, but there is no sect.
  expect((await game.ask('cdn.e', { id: 'atk' })).s).toBe(1)
  i.group = 2
  for (const lv of [1, 2]) {
    expect((await game.ask('cdn.e', { id: 'atk' })).s).toBe(0)
    expect(i.cardSkill).toEqual({ atk: lv, def: 0 })
  }
  // At level 2 the position has to be above 1.
  expect((await game.ask('cdn.e', { id: 'atk' })).s).toBe(1)
  i.pos = 2
  // Both former steps took a book, this one takes two.
  expect((await game.ask('cdn.e', { id: 'atk' })).s).toBe(1054)
  // Every plain object inherits this name, so looking it up without asking for own keys would find
  // something.
  expect((await game.ask('cdn.e', { id: 'constructor' })).s).toBe(100)
  Object.assign(i, { pos: 99, cardSkill: { atk: 11, def: 0 } })
  // Position 99 is high enough for level 11, so it is the missing row for level 12 that ends it.
  expect((await game.ask('cdn.e', { id: 'atk' })).s).toBe(1)
})

test('a manual is activated, made ready, mended and put away', async () => {
  const { player } = game
  game.have(1510403, 1)
  expect(await game.ask('cde.a', { cId: 1510403 })).toMatchObject({ s: 0, toNum: 0 })
  expect((await game.ask('cde.b', { cId: 1510403 })).s).toBe(0)
  expect(player.i.cardEso).toBe(1510403)
  player.cardEsos[0]!.durability = 0
  expect((await game.ask('cde.b', { cId: 0 })).s).toBe(0)
  expect((await game.ask('cde.b', { cId: 1510403 })).s).toBe(1)
  game.have(514, 1)
  game.have(511, 1)
  // Both items are owned, but only 514 mends this manual.
  expect((await game.ask('cde.c', { cId: 1510403, propId: 511 })).s).toBe(1)
  expect((await game.ask('cde.c', { cId: 1510403, propId: 514 })).s).toBe(0)
  expect(player.cardEsos).toEqual([{ id: 1510403, durability: 20 }])
  // The entry is pushed directly with durability left, so that `limitScene` is what refuses it.
  player.cardEsos.push({ id: 1510901, durability: 100 })
  expect((await game.ask('cde.b', { cId: 1510901 })).s).toBe(1)
})
