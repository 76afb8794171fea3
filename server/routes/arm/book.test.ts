/*
 * Plays the treasure routes through a real game session: each test enters a new game, writes
 * records straight into the player's bootyList, sends requests and then reads the same records
 * back. Replies are checked together with the stored state, because a claim or a raise has to show
 * in both. The session is shared through `game` and closed after each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { BookRecord } from '../../../game/shared/growth/holdings'
import { boxOf } from '../../../game/shared/growth/ids'
import { PropId } from '../../../game/shared/propIds'
import { Status } from '../../refusal'
import { enterGame, type GrowthTest } from '../../testing/growth'

const [lamp, inkstone] = [140410, 140601]
let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

/**
 * Hands back the element found in the list rather than `made`, so later changes and checks work on
 * what the game itself holds.
 */
const entry = (id: number, set: Partial<BookRecord> = {}): BookRecord => {
  const made = { id, lv: 0, num: 0, special: 0, skip: 0, todayNum: 0, ...set }
  game.player.bootyList.push(made)
  return game.player.bootyList.find((each) => each.id === id)!
}

test('chips activate a treasure and raise it star by star; those beyond the last become essence', async () => {
  expect((await game.ask('bt.a', { id: lamp })).s).toBe(Status.failed)
  entry(lamp, { num: 4 })
  expect((await game.ask('bt.a', { id: lamp })).s).toBe(Status.itemLack)
  const own = game.player.bootyList[0]!
  // Four chips were refused above; of six, five go into the first star and one stays.
  own.num = 6
  expect((await game.ask('bt.a', { id: lamp })).awds).toEqual([])
  expect(own).toMatchObject({ lv: 1, num: 1, isNew: 1 })
  // The last star takes 50 of the 53 chips, and the 3 left over turn into btc one for one.
  Object.assign(own, { lv: 4, num: 53 })
  expect((await game.ask('bt.a', { id: lamp })).awds).toEqual([{ propId: PropId.btc, num: 3 }])
  expect([own.lv, own.num, game.owned(PropId.btc)]).toEqual([5, 0, 3])
  expect((await game.ask('bt.a', { id: lamp })).s).toBe(Status.failed)
})

test('one tap opens all boxes, another spends all chips', async () => {
  entry(lamp, { lv: 5 })
  const own = entry(inkstone, { num: 16 })
  game.have(boxOf(lamp), 2)
  game.have(boxOf(inkstone), 1)
  // The finished lamp turns two boxes into 5 btc each, while the inkstone's single box activates
  // it.
  expect((await game.ask('bt.f')).awds).toEqual([
    { propId: lamp, num: 2, toId: PropId.btc, toNum: 10 },
    { propId: inkstone, num: 1 },
  ])
  expect([game.owned(boxOf(lamp)), game.owned(PropId.btc), own.lv]).toEqual([0, 10, 1])
  // Ten of the 16 chips pay for the second star; the remaining 6 do not reach the third, so a
  // second tap raises nothing.
  expect(await game.ask('bt.e')).toMatchObject({ ids: [inkstone], awds: [] })
  expect([own.lv, own.num]).toEqual([2, 6])
  expect((await game.ask('bt.e')).ids).toEqual([])
})

test('a step of its counter is claimed once, and only so often a day', async () => {
  const own = entry(inkstone, { lv: 1 })
  // A counter of 45 covers the steps 10 to 40. The fourth claim still fails on the first day, as
  // three were made; the next day it brings 40, and 50 would exceed the counter.
  game.player.counts.furnace = 45
  const claim = async () => (await game.ask('bt.h', { id: inkstone })).s
  for (const special of [10, 20, 30]) {
    expect([await claim(), own.special]).toEqual([0, special])
  }
  expect(await claim()).toBe(Status.failed)
  game.test.server.clock.advance(86_400_000)
  await game.ask('u.c')
  expect([await claim(), await claim(), own.special]).toEqual([0, Status.failed, 40])
})

test('what was looked at is no longer new', async () => {
  for (const id of [lamp, inkstone]) entry(id, { lv: 1, isNew: 1 })
  const news = () => game.player.bootyList.map(({ isNew }) => isNew)
  await game.ask('bt.b', { id: lamp })
  expect(news()).toEqual([0, 1])
  await game.ask('bt.b', { id: [lamp, inkstone] })
  expect(news()).toEqual([0, 0])
})

test('somebody grown by a command has done what his treasures have grown by', () => {
  game.grow(62)
  const { bootyList, counts } = game.player
  expect(counts.costPhy).toBeGreaterThanOrEqual(bootyList[0]!.special)
})
