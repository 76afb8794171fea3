/*
 * Checks how `give` and `take` change a fresh player. One table sends a single good through `give`
 * for each case and looks at two results: the first row shown as won, and the place where the good
 * should lie afterwards. The longer tests follow smelting, the awards of several levels gained at
 * once, and refused payments. Each case starts from its own player, so the amounts expected
 * include what a new player already has. Where chance matters, a fixed function stands in for
 * `Math.random`.
 */
import { expect, test } from 'vitest'
import { boxOf, cardId, chipOf } from '../../game/shared/growth/ids'
import { level } from '../../game/shared/growth/rows/level'
import { grow } from '../features/grow'
import { Status } from '../refusal'
import { give, owned, take } from './holdings'
import { newPlayer, type Player } from './player'

/**
 * `grow` runs only above level 1, so the default player holds just what `newPlayer` gives.
 */
const somebody = (lv = 1): Player => {
  const player = newPlayer({ account: 'a', uId: 1, sId: 1, name: '', sex: 1, gm: false, now: 1e9 })
  if (lv > 1) grow(player, lv)
  return player
}
/** The middle of everything. */
const half = () => 0.5
const entry = (id: number, lv: number, num = 0) => ({ id, lv, num, special: 0, skip: 0, todayNum: 0 })

const [sword, chip, treasure, token, skin, frame] = [20112, chipOf(140410), 140410, 81000, 80111, 90101]

/**
 * `row` lists what the won row has beyond `propId` and `num`, or in place of them; `there` is what
 * `where` must find after the giving, and `before` prepares the player.
 */
type Case = [
  what: string,
  won: [propId: number, num: number],
  row: object,
  where: (player: Player) => unknown,
  there: unknown,
  before?: (player: Player) => void,
]

// A new player's own goods count in: 5000 coins and 5 make 5005. What can't stay turns into
// something else. Of two new treasures one is kept and the other becomes 5 chips, hence an entry
// of level 1 with 5; four cards of another sect become 32 of item 109, 8 for each.
test.each<Case>([
  ['coins', [101, 5], {}, ({ i }) => i.sc, 5005],
  ['stamina', [108, 5], {}, ({ i }) => i.phyInfo.phy, 105],
  ['things', [172, 5], {}, (player) => owned(player, 172), 25],
  ['boxes', [boxOf(treasure), 1], {}, (player) => owned(player, boxOf(treasure)), 1],
  [
    'equipment',
    [sword, 2],
    { num: 1, coe: 100, qlty: 2 },
    ({ equipList }) => equipList.map(({ cId, eId }) => [cId, eId]),
    [
      [1, sword],
      [2, sword],
    ],
  ],
  ['chips', [chip, 3], {}, ({ bootyList }) => bootyList, [entry(treasure, 0, 3)]],
  [
    'chips of a treasure that has all its stars',
    [chip, 3],
    { toId: 130, toNum: 3, tranNum: 3 },
    ({ i }) => i.btc,
    3,
    ({ bootyList }) => bootyList.push(entry(treasure, 5)),
  ],
  [
    'a new treasure',
    [treasure, 1],
    { auto: 1, tranNum: 1 },
    ({ bootyList }) => bootyList,
    [{ ...entry(treasure, 1, 0), isNew: 1 }],
  ],
  [
    'two of a new treasure',
    [treasure, 2],
    { auto: 1, toId: chip, toNum: 5, tranNum: 1 },
    ({ bootyList }) => bootyList,
    [{ ...entry(treasure, 1, 5), isNew: 1 }],
  ],
  ['a token', [token, 1], {}, ({ tokenList }) => tokenList, [{ cId: token, du: 100, use: 0 }]],
  [
    'a weapon skin that is in use',
    [skin, 1],
    { tranNum: 1, toNum: 100 },
    ({ armSkins }) => armSkins[0]!.du,
    103,
    ({ armSkins }) => armSkins.push({ id: skin, du: 3 }),
  ],
  ['a card that is of use now', [cardId(0, 1, 1), 4], {}, ({ i }) => i.cards[1]!.num, 4],
  ['a card of another sect', [cardId(3, 1, 2), 4], { toId: 109, toNum: 32, tranNum: 4 }, ({ i }) => i.bc, 32],
  ['a head frame', [frame, 1], {}, ({ showList }) => showList, [{ cId: frame }]],
  [
    'the last thing that a title asks for',
    [90013, 1],
    {},
    ({ i, titleList }) => [titleList[0]!.get, i.gc],
    [1, 350],
    (player) =>
      give(
        player,
        [90011, 90012, 90012].map((propId) => ({ propId, num: 1 })),
      ),
  ],
])('%s go where they belong', (_what, [propId, num], row, where, there, before) => {
  const player = somebody()
  before?.(player)
  // Several goods may give several rows, as two swords do, but only the first is compared. There
  // the row's own `num` of 1 replaces the 2 that were asked for.
  const rows = give(player, [{ propId, num }], half)
  expect(rows[0]).toEqual({ propId, num, ...row })
  expect(where(player)).toEqual(there)
})

// With `half` all three pieces are smelted, each row with `eBreak` being followed by the two goods
// it yields.
test('a piece of a grade to be smelted stays when it is better than what is worn', () => {
  const player = somebody(10)
  player.i.autoSmelt = [1, 3]
  const before = player.equipList.length
  const rows = give(
    player,
    [20211, 20213, 20213].map((propId) => ({ propId, num: 1 })),
    half,
  )
  expect(rows.map(({ propId, eBreak }) => [propId, eBreak])).toEqual([
    [20211, 1],
    [186, undefined],
    [175, undefined],
    [20213, 1],
    [186, undefined],
    [175, undefined],
    [20213, 1],
    [186, undefined],
    [175, undefined],
  ])
  // The same id now stays, because the higher draw makes it a better piece. It adds one to the
  // list and nothing to the smelting currency, which remains at 6 for the first piece and 12 for
  // each of the other two.
  give(player, [{ propId: 20213, num: 1 }], () => 0.99)
  expect([player.equipList.length - before, player.i.smeltCurrency]).toEqual([1, 6 + 12 + 12])
})

test('each level pays what its box shows', () => {
  const player = somebody()
  const [coins, books] = [player.i.sc, player.i.bc]
  give(player, [{ propId: 105, num: 500 }])
  expect(player.i.lv).toBe(4)
  // `gainExp` raises the level before it pays, so going from 1 to 4 pays the boxes of 2, 3 and 4,
  // but not that of 1.
  const due = (id: number) =>
    [2, 3, 4]
      .flatMap((lv) => level[lv]!.awards.filter(({ propId }) => propId === id))
      .reduce((sum, { num }) => sum + num, 0)
  expect([player.i.sc - coins, player.i.bc - books]).toEqual([due(101), due(109)])
})

test('nothing is taken from somebody who has too little', () => {
  const player = somebody()
  // Answers the refusal's status, or what is left once the taking went through.
  const taken = (id: number, num: number) => {
    try {
      take(player, id, num)
    } catch (refusal) {
      return (refusal as { status: number }).status
    }
    return owned(player, id)
  }
  // Each amount is one more than the player has. The exact amounts taken afterwards from the same
  // player show that the refusals left everything in place.
  expect(taken(101, 5001)).toBe(Status.coinsLack)
  expect(taken(102, 301)).toBe(Status.diamondsLack)
  expect(taken(108, 101)).toBe(Status.staminaLack)
  expect(taken(172, 21)).toBe(Status.itemLack)
  expect([taken(101, 5000), taken(108, 30), taken(172, 20)]).toEqual([0, 70, 0])
  // Only the 30 that were really spent count: `hold` throws before `spend` is reached, so the
  // refused 101 leave no trace.
  expect(player.counts.costPhy).toBe(30)
})
