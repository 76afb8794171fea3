/*
 * Pins down which turns a sect strikes on, how hard, whom it picks and when the fallen stand up.
 * One memory map goes from call to call, since the rhythm is kept there, and Math.random is fixed
 * where damage is measured.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { type FighterId, FightHeadType, type FightRole } from '../../shared/fight'
import { revive, strike, type Tick } from './strikes'

afterEach(() => vi.restoreAllMocks())

const monster = (id: number): FightRole => ({ id, type: FightHeadType.Monster, hp: 1 })
const memory = () => new Map<FighterId, Tick>()

test.each([
  [1, [1, 5, 9], [1600], [2399]],
  [2, [1, 3, 5, 7, 9], [200, 200, 200, 200], [299, 299, 299, 299]],
  [3, [1, 3, 5, 7, 9], [200, 200, 200, 200], [299, 299, 299, 299]],
  [4, [1, 2, 3, 4, 5, 6, 7, 8, 9], [400], [599]],
  [5, [1, 3, 5, 7, 9], [800], [1199]],
  [6, [1, 5, 9], [1600], [2399]],
])('disciples of sect %i strike in its rhythm, and as hard', (group, turns, least, most) => {
  const known = memory()
  const dummies = [monster(-1)]
  const blows = (luck: number) => {
    vi.spyOn(Math, 'random').mockReturnValue(luck)
    return strike([{ id: 1, group, attr: { atk: 1000 } }], dummies, known, 50, 1)
  }
  // Sect 1 rests three turns after a blow, hence 1, 5 and 9. Without a tick a fighter is ready at
  // once, so each row starts with 1.
  const seen = Array.from({ length: 9 }, (_, turn) => ({ turn: turn + 1, blow: blows(0)[0] }))
  expect(seen.filter(({ blow }) => blow).map(({ turn }) => turn)).toEqual(turns)
  const sum = (hits: number[]) => hits.reduce((a, b) => a + b)
  expect(seen[0]!.blow).toMatchObject({
    fId: 1,
    tId: -1,
    hp: 1,
    ht: sum(least),
    cht: least.map((ht) => ({ ht })),
  })
  // After turn 9 every sect but 4 would have to rest. At a luck of 0.9999 sect 1 deals 1600 + 799
  // = 2399.
  known.clear()
  expect(blows(0.9999)[0]!.cht).toEqual(most.map((ht) => ({ ht })))
})

test('who has fallen is left alone, and stands up with the next second', () => {
  const monsters = [monster(-1), monster(-2)]
  const known = memory()
  const trainee = { id: 1, group: 4, attr: { atk: 10 } }
  const [first] = strike([trainee], monsters, known, 50, 0)
  // strike only reports the blow and leaves the monsters' health alone, so the fall is made by
  // hand.
  const fell = (id?: FighterId) => Object.assign(monsters.find((one) => one.id === id)!, { hp: 0 })
  fell(first!.tId)
  const [second] = strike([trainee], monsters, known, 50, 0)
  expect(second!.tId).not.toBe(first!.tId)
  fell(second!.tId)
  expect([strike([trainee], monsters, known, 50, 0), known.get(1)!.target]).toEqual([[], 0])
  // The last blow set nextTime to 51, and a turn with nobody standing does not move it.
  revive(monsters, 50)
  expect(monsters.map(({ hp }) => hp)).toEqual([0, 0])
  revive(monsters, 51)
  expect(monsters.map(({ hp }) => hp)).toEqual([1, 1])
})
