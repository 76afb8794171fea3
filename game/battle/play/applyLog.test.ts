/*
 * Checks how stamps decide which blows and gains count, on bare objects given only the fields
 * these cases need. Each case hands in its stamps itself, so it alone says which blow is newer.
 */
import { expect, test } from 'vitest'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { applyGains, applyHp } from './applyLog'

const head = (fields: Partial<FightHeadBase> = {}) =>
  ({ hp: 100, extHp: 0, pushTime: 0, a_pushTime: 0, ...fields }) as FightHeadBase

test('of two blows that land in the wrong order the newer one counts', () => {
  const target = head()
  expect(applyHp(target, { hp: 20 }, 1000.002)).toBe(true)
  expect(applyHp(target, { hp: 60 }, 1000.001)).toBe(false)
  expect(target.hp).toBe(20)
})

test('the second hit of a double blow comes after the first, unless a newer blow has landed between them', () => {
  const target = head()
  applyHp(target, { hp: 60 }, 1000)
  // The first blow left pushTime at 1000, so an equal stamp passes only with `again`. Once 1001
  // has landed, even `again` does not help.
  expect(applyHp(target, { hp: 55 }, 1000)).toBe(false)
  expect(applyHp(target, { hp: 50 }, 1000, true)).toBe(true)
  applyHp(target, { hp: 10 }, 1001)
  expect(applyHp(target, { hp: 50 }, 1000, true)).toBe(false)
})

test('a head that another scene left far ahead listens again', () => {
  // 3500 is 2500 ahead of the stamp, beyond the 2000 allowed, so pushTime falls back to 0 and the
  // blow counts. 2900 is 1900 ahead and still bars it.
  expect(applyHp(head({ pushTime: 3500 }), { hp: 5 }, 1000)).toBe(true)
  expect(applyHp(head({ pushTime: 2900 }), { hp: 5 }, 1000)).toBe(false)
  // But nobody rises from his death by a blow that comes late.
  expect(applyHp(head({ pushTime: 3500, hp: 0 }), { hp: 5 }, 1000)).toBe(false)
})

test('what an old blow gave its attacker does not wake him from his death', () => {
  const log = { rhp: { hp: 30, addHp: 5 }, ahp: { hp: 35, addHp: 5 } } as never
  // Both have a newer blow behind them, so health alone makes the difference; the living one gets
  // 35 because `ahp` goes before `rhp`.
  const [living, fallen] = [head({ hp: 25, pushTime: 1001 }), head({ hp: 0, pushTime: 1001 })]
  applyGains(living, log, 1000)
  applyGains(fallen, log, 1000)
  expect([living.hp, fallen.hp]).toEqual([35, 0])
})
