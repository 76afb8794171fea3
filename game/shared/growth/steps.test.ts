/*
 * Pins the costs, level limits and ends of each growth step to the written rows, so a change of
 * balance in the tables shows up here too. The later tests start from a typical player of some
 * level and spoil one thing at a time. Their changes add up, so the order of the expectations
 * matters.
 */
import { expect, test } from 'vitest'
import { writtenRows as rows } from './rows/tables'
import {
  bathStep,
  cardMasterDue,
  cardStep,
  equipMasterDue,
  partnerStep,
  pillsLeft,
  starStep,
  strengthStep,
  weaponStep,
  wearLevel,
} from './steps'
import { incomeOf } from './trainIncome'
import { typical } from './typical'

test('steps cost what their rows say, until there is none left', () => {
  expect(strengthStep({ cId: 0, lv: 0 }, 1, rows)?.costs).toEqual([{ propId: 175, num: 2 }])
  expect(strengthStep({ cId: 0, lv: 100 }, 1, rows)).toBeUndefined()
  // The cost comes from the present grade, the level from the one after it.
  expect(weaponStep(0, rows)).toEqual({ costs: [{ propId: 172, num: 10 }], lv: 10 })
  // A step without cost still waits for the player's level.
  expect(weaponStep(5, rows)).toEqual({ costs: [], lv: 25 })
  expect(weaponStep(59, rows)).toBeUndefined()
  // Beyond the thirtieth level an art is a sect's, and so are its cards.
  expect(cardStep({ num: 0, lv: 30 }, 3, 2, rows)).toEqual({
    costs: [{ propId: 69301, num: 4 }],
    lv: 26,
    needsSect: true,
  })
  expect(cardStep({ num: 0, lv: 31 }, 3, 2, rows)?.costs).toEqual([{ propId: 2302, num: 4 }])
  // Row 1010 is level 10 of the first line: 1 + floor(10 / 10) = 2 salts. Row 1100 is its last,
  // and 1101 does not exist.
  expect(bathStep(1010, rows)?.costs).toEqual([{ propId: 1065, num: 2 }])
  expect(bathStep(1100, rows)).toBeUndefined()
})

test('who is not there yet is won over first: partners by an invitation, treasures by their chips', () => {
  // An af of 0 means that she is not won yet, and then her level is not looked at.
  const partner = (af: number, lv: number) => partnerStep({ cId: 1002, af, lv }, rows)?.costs
  expect(partner(0, 0)).toEqual([{ propId: 60102, num: 1 }])
  expect(partner(5, 10)).toEqual([{ propId: 60002, num: 7 }])
  expect(partner(5, 50)).toBeUndefined()
  const entry = { id: 140601, num: 0, special: 0, skip: 0, todayNum: 0 }
  expect([0, 4, 5].map((lv) => starStep({ ...entry, lv }, rows)?.costs[0]?.num)).toEqual([5, 50, undefined])
})

test('the mastery of the arts waits for all six and for the player', () => {
  const { i } = typical(26)
  expect(cardMasterDue({ ...i, cardAc: 1 }, rows)).toBe(true)
  expect(cardMasterDue({ ...i, cardAc: 1, lv: 25 }, rows)).toBe(false)
  // A single art that lags behind holds back the whole mastery.
  i.cards[6]!.lv = 30
  expect(cardMasterDue({ ...i, cardAc: 1 }, rows)).toBe(false)
})

test('an entry that lowers the level of a piece counts once', () => {
  const piece = { cId: 1, eId: 20644 }
  // The 0 is an empty place and is skipped. In the last case 4002 takes off 10 and ends the
  // search; adding 4001 as well would give 35.
  const worn = [[], [0, 4001], [4002, 4001]].map((entries) => wearLevel({ ...piece, entries }, rows))
  expect(worn).toEqual([50, 45, 40])
})

test('the equipment mastery makes up for all tiers that are due, and stops at a gap', () => {
  const player = typical(30)
  player.i.equipMaster = 1
  expect(equipMasterDue(player, rows)).toBe(4)
  player.equipList[3]!.eId = 20244
  expect(equipMasterDue(player, rows)).toBe(2)
  // With one position empty no further tier can be reached, so the tier already held comes back.
  player.i.equip[4]!.cId = 0
  expect(equipMasterDue(player, rows)).toBe(1)
})

test('pills end at the limit of the level', () => {
  // The limit at level 15 is 7, so six taken leave one. Nine are past it, and the rest stays at 0
  // instead of going negative.
  expect(pillsLeft(1001, { ...typical(15), takePill: [{ cId: 1001, num: 6 }] }, rows)).toBe(1)
  expect(pillsLeft(1001, { ...typical(15), takePill: [{ cId: 1001, num: 9 }] }, rows)).toBe(0)
})

test('idle training: the level counts for experience and coins, never for the killing', () => {
  const room = { id: 1, exp: 45, skiiCoin: 1.1, kill: 0.2 } as Parameters<typeof incomeOf>[0]
  const trainee = { train: 1.1, hasMartialArts: true }
  const income = [
    { propId: 105, num: 49 },
    { propId: 107, spNum: 0.2 },
    { propId: 109, spNum: 1.21 },
  ]
  expect(incomeOf(room, trainee)).toEqual(income)
  // Only the part that the level adds: 45 × 0.1 is cut to 4, which with the base of 45 makes the
  // 49 above.
  expect(incomeOf(room, trainee, 'lv')).toEqual([
    { propId: 105, num: 4 },
    { propId: 109, spNum: 0.11 },
  ])
  expect(incomeOf(room, { ...trainee, hasMartialArts: false }, 'base')).toEqual([
    { propId: 105, num: 45 },
    income[1],
  ])
  expect(incomeOf(undefined, trainee)).toEqual([])
})
