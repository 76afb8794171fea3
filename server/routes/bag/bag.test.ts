/*
 * Tries out what players do with the contents of their bag: using items, making things from
 * others, taking pills, eating dishes and renaming. Each test starts from a new game with a player
 * grown by grow(42), stocks exactly what it needs and asks through the routes. Besides the reply,
 * the tests compare the state before and after, so that a refused request is shown to cost
 * nothing.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { boxOf } from '../../../game/shared/growth/ids'
import { Status } from '../../refusal'
import { enterGame, type GrowthTest } from '../../testing/growth'
import type { Player } from '../../world/player'

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.grow(42)
})
afterEach(() => game.close())

/**
 * Sums the points over all talents, so a gain is noticed whichever talent receives it.
 */
const talents = ({ i }: Player) => Object.values(i.cardTalents).reduce((sum, { val }) => sum + val, 0)
const treasure = 141001

type Case = [
  what: string,
  itemId: number,
  num: number,
  awds: object[],
  /** What grows, and by how much. */
  measure: (player: Player) => number,
  growth: number,
  param?: number,
]

// The two treasure rows show where surplus begins: three boxes bring a new treasure to star 3,
// while of six boxes five fill its stars and the last one becomes 5 btc.
test.each<Case>([
  [
    'a pack of several',
    502,
    2,
    [
      { propId: 109, num: 120 },
      { propId: 485, num: 4 },
    ],
    ({ i }) => i.bc,
    120,
  ],
  ['a gift to the sect', 503, 3, [{ propId: 144, num: 30 }], ({ i }) => i.respect, 30],
  ['a pill', 1001, 2, [], (player) => player.takePill.find(({ cId }) => cId === 1001)!.num, 2],
  ['clothes for the night', 490, 1, [], ({ hideTs, i }) => hideTs && hideTs - i.nowTime, 3600],
  ['what a partner misses', 504, 2, [], ({ partner }) => partner[0]!.af, 20],
  ['pages of insight', 124, 3, [], talents, 3],
  [
    'a box with a choice',
    506,
    1,
    [{ propId: 7112, num: 1 }],
    ({ props }) => props.find(({ cId }) => cId === 7112)?.num ?? 0,
    1,
    7112,
  ],
  [
    'the boxes of a new treasure',
    boxOf(treasure),
    3,
    [],
    ({ bootyList }) => bootyList.find(({ id }) => id === treasure)?.lv ?? 0,
    3,
  ],
  [
    'more boxes than a treasure has stars',
    boxOf(treasure),
    6,
    [{ propId: treasure, num: 1, toId: 130, toNum: 5 }],
    ({ i }) => i.btc,
    5,
  ],
])('%s can be used', async (_what, cId, num, awds, measure, growth, param) => {
  game.have(cId, num)
  const before = measure(game.player)
  const reply = await game.ask('b.c', { cId, num, param })
  expect(reply.awds).toEqual(awds)
  // Measures the difference rather than the total, since the grown player may already own some;
  // the used items must be gone to the last one.
  expect([measure(game.player) - before, game.owned(cId)]).toEqual([growth, 0])
})

test.each([
  ['more than there is', { cId: 485, num: 4 }, Status.itemLack],
  ['less than nothing', { cId: 485, num: -1 }, Status.badParams],
  ['two at once of what is opened one by one', { cId: 501, num: 2 }, Status.failed],
  ['what is no use in the bag', { cId: 175, num: 1 }, Status.failed],
  ['a name card, which has a box of its own', { cId: 174, num: 1 }, Status.failed],
  ['a choice that the box does not hold', { cId: 506, num: 1, param: 20466 }, Status.failed],
  ['more pills than the body bears', { cId: 1001, num: 50 }, Status.failed],
])('%s is refused, and nothing is lost', async (_what, params, status) => {
  // Apart from the 485 in the first case, enough is in stock for the requests on these items, so
  // those refusals come from the item's own rules and not from a shortage.
  for (const [id, num] of [
    [485, 3],
    [501, 3],
    [174, 1],
    [506, 1],
    [1001, 50],
  ] as const)
    game.have(id, num)
  // The text of the whole list also reveals a change in order or in an unrelated item.
  const before = JSON.stringify(game.player.props)
  expect((await game.ask('b.c', params)).s).toBe(status)
  expect(JSON.stringify(game.player.props)).toBe(before)
})

test('a box for later levels waits for them', async () => {
  game.grow(20)
  game.have(505, 1)
  expect((await game.ask('b.c', { cId: 505, num: 1, param: 20515 })).s).toBe(Status.levelLack)
})

test('things are made of others; a token keeps a point of its durability', async () => {
  const { player } = game
  game.have(7101, 10)
  expect((await game.ask('b.f', { cId: 7102, type: 1, num: 3 })).awards).toEqual([{ propId: 7102, num: 3 }])
  // Each 7102 takes three of 7101, so three of them leave 1 of 10.
  expect(game.owned(7101)).toBe(1)
  game.have(185, 4)
  game.have(172, 1)
  // Two materials are needed here. The refusal must leave both at their old number, whichever of
  // them ran short.
  expect((await game.ask('b.g', { cId: 511, num: 2 })).s).toBe(Status.itemLack)
  expect([game.owned(185), game.owned(172), game.owned(511)]).toEqual([4, 1, 0])
  player.tokenList = []
  player.tokenObtained = []
  player.i.gc = 1000
  expect((await game.ask('shop.me', { type: 'normal', id: 9, num: 3 })).s).toBe(0)
  const token = { cId: 81001, type: 2, num: 1 }
  expect((await game.ask('b.f', token)).msg).toBe('获得对应令牌后可合成')
  // Having obtained the token removes the first refusal, but its durability is still too low.
  player.tokenObtained = [81000, 81001]
  expect((await game.ask('b.f', token)).s).toBe(Status.failed)
  // The recipe uses 300 points and one has to remain, so 301 is the least that works. The new
  // token arrives with 100.
  player.tokenList[0]!.du = 301
  expect((await game.ask('b.f', token)).s).toBe(0)
  expect(player.tokenList.map(({ du }) => du)).toEqual([1, 100])
})

test('pills of a grade are made and taken together, all or none', async () => {
  const { player } = game
  for (const id of [1001, 1002, 1003]) game.have(id, 7)
  game.have(1004, 0)
  const made = [1004, 1005].map((propId) => ({ propId, num: 2 }))
  // Two pills of 1004 use six of the seven 1001. The counter rises by the number of pills, 2 + 2,
  // not by the two kinds.
  expect((await game.ask('b.h', { props: made })).s).toBe(0)
  expect([game.owned(1001), game.owned(1003), game.owned(1004), player.counts.formulaPill]).toEqual([
    1, 7, 2, 4,
  ])
  const power = player.i.fp
  const taken = (num: number) => ({
    props: [
      { propId: 1003, num: 1 },
      { propId: 1004, num },
    ],
  })
  // The single 1003 could be taken, but of 1004 only two exist. The whole request fails, and
  // neither the first pill nor any power may have changed.
  expect((await game.ask('b.i', taken(3))).s).toBe(Status.itemLack)
  expect([game.owned(1003), player.i.fp]).toEqual([7, power])
  expect((await game.ask('b.i', taken(2))).s).toBe(0)
  expect(player.i.fp).toBeGreaterThan(power)
})

test('dishes make healthier for good', async () => {
  const { player } = game
  player.cookeds = [
    { id: 1, fId: 2, hp: 100, status: 0 },
    { id: 2, fId: 2, hp: 50, status: 0 },
    { id: 3, fId: 1, hp: 10, status: 1 },
  ]
  const { hp } = player.i.attr
  await game.ask('food.d', { id: 1 })
  // An eaten dish leaves the list, so its id is not found a second time; dish 3 is there but has
  // status 1, which bars it from being eaten.
  expect((await game.ask('food.d', { id: 1 })).s).toBe(Status.failed)
  expect((await game.ask('food.d', { id: 3 })).s).toBe(Status.failed)
  // Id 0 stands for all free dishes, which leaves only the one with status 1.
  await game.ask('food.d', { id: 0 })
  expect(player.cookeds.map(({ id }) => id)).toEqual([3])
  // Both eaten dishes are of kind 2 and are added up: 100 + 50 hp.
  expect((await game.ask('food.e', { all: 1 })).l).toEqual([{ fId: 2, num: 2, hp: 150 }])
  expect(player.i.attr.hp - hp).toBeGreaterThanOrEqual(150)
})

test('a new name costs a card or ingots, and nobody else may have it', async () => {
  const { i } = game.player
  const name = (text: string) => game.ask('u.e', { name: encodeURIComponent(text) }).then(({ s }) => s)
  game.have(174, 1)
  // One ingot short of the price of 988. It does not matter for the first new name, which the card
  // pays, but the second is refused until the stock is set to 988.
  game.have(102, 987)
  for (const bad of ['', '七个字的好名字', '<b>', 'a@b']) expect(await name(bad)).toBe(Status.badName)
  // Sent without encoding it again, because the broken escape sequence itself is being tested.
  expect((await game.ask('u.e', { name: '%E4%B' })).s).toBe(Status.badName)
  expect(await name('晚来风急')).toBe(0)
  expect([i.uNa, game.owned(174)]).toEqual(['晚来风急', 0])
  // Even the player's own present name counts as taken here, so no payment is lost on a change
  // that changes nothing.
  expect(await name('晚来风急')).toBe(Status.nameTaken)
  expect(await name('云中君')).toBe(Status.diamondsLack)
  game.have(102, 988)
  expect([await name('云中君'), i.uNa, i.gc]).toEqual([0, '云中君', 0])
})
