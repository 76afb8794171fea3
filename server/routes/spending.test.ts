/*
 * Checks that a request repeated after a lost answer does not charge or reward twice. Each row of
 * `steps` names a route, its parameters and the holdings it needs; one shared test sets these up,
 * sends the request, loses the answer, sends it again and compares copies of the player.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { boxOf } from '../../game/shared/growth/ids'
import { enterGame, type GrowthTest } from '../testing/growth'
import type { Player } from '../world/player'
import { copyOf } from '../world/tracked'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.grow(60)
})
afterEach(() => game.close())

const [treasure, skin, refill] = [141001, 80112, 511]

const chips = (num: number) => ({ id: treasure, lv: 0, num, special: 0, skip: 0, todayNum: 0 })

/**
 * `has` maps item ids to amounts; `prepare` runs after these are set and arranges whatever is not
 * a holding.
 */
type Step = [
  what: string,
  route: string,
  params: object,
  has: Record<number, number>,
  prepare?: (player: Player) => unknown,
]

/** All that spends something, with just enough for once. */
const steps: Step[] = [
  ['a pack', 'b.c', { cId: 502, num: 1 }, { 502: 1 }],
  ['a choice', 'b.c', { cId: 506, num: 1, param: 7112 }, { 506: 1 }],
  ['a gem', 'b.f', { cId: 7103, type: 1, num: 1 }, { 7102: 3 }],
  ['a repair', 'b.g', { cId: refill, num: 1 }, { 185: 2, 172: 1 }],
  ['pills to make', 'b.h', { props: [{ propId: 1004, num: 1 }] }, { 1001: 3 }],
  ['pills to take', 'b.i', { props: [{ propId: 1001, num: 1 }] }, { 1001: 1 }],
  ['a new name', 'u.e', { name: encodeURIComponent('晚来风急') }, { 174: 1, 102: 0 }],
  ['a dish', 'food.d', { id: 7 }, {}, (player) => (player.cookeds = [{ id: 7, fId: 2, hp: 99, status: 0 }])],
  ['a grade of the weapon', 'u.v', {}, { 172: 10 }, ({ i }) => (i.arm = 0)],
  ['a skin', 'arm.a', { id: skin }, { [skin]: 1 }, (player) => (player.armSkins = [])],
  [
    'the repair of a skin',
    'arm.c',
    { id: skin, pId: refill, num: 1 },
    { [refill]: 1 },
    (player) => (player.armSkins = [{ id: skin, du: 5 }]),
  ],
  ['the boxes of the book', 'bt.f', {}, { [boxOf(treasure)]: 1 }],
  ['a star of a treasure', 'bt.a', { id: treasure }, {}, (player) => (player.bootyList = [chips(5)])],
  ['stars of all treasures', 'bt.e', {}, {}, (player) => (player.bootyList = [chips(5)])],
]

/**
 * A copy is needed because the player object goes on changing between the comparisons.
 */
const state = () => copyOf(game.player)

test.each(steps)(
  '%s is paid for once, though its answer is lost and the player asks again',
  async (...step) => {
    const [, route, params, has, prepare] = step
    for (const [id, num] of Object.entries(has)) game.have(Number(id), num)
    prepare?.(game.player)
    const before = state()
    await game.loseAnswer(route, params)
    const paid = state()
    // Without this, a step that was refused both times would pass, since nothing would have
    // changed at all.
    expect(paid).not.toEqual(before)
    // Only the state matters here, not whether the second request is refused or answered again.
    await game.ask(route, params)
    expect(state()).toEqual(paid)
  },
)
