/*
 * Rolls 500 pieces from a seeded source, identifies each and compares the shares of entry types
 * with the percentages in identify. A second test covers pieces without entries.
 */
import { expect, test } from 'vitest'
import { equipEntry } from '../../game/shared/growth/rows/equipEntry'
import { seeded } from '../testing/life'
import { identify, isIdentified, rollPiece } from './pieces'

test('what a found piece can do is told once it is identified; the level it asks for falls only once', () => {
  const dice = seeded(7)
  const random = () => dice(1000) / 1000
  const kinds = new Map<number, number>()
  for (let n = 0; n < 500; n++) {
    const piece = rollPiece(3, 6, 2, random)
    expect(piece).toMatchObject({ eId: 20326, qlty: 8, entries: [0, 0, 0] })
    expect(piece.coe).toBeGreaterThanOrEqual(80)
    expect(piece.coe).toBeLessThanOrEqual(120)
    expect(isIdentified(piece)).toBe(false)
    identify(piece, random)
    const types = piece.entries!.map((id) => equipEntry[id]!.type)
    // After the first level entry identify sets that weight to 0, so a piece holds one at most.
    expect(types.filter((type) => type === 4).length).toBeLessThan(2)
    for (const type of types) kinds.set(type, (kinds.get(type) ?? 0) + 1)
  }
  // 500 pieces of three entries make 1500. The last share expects slightly under 0.05: (1 - 0.95³)
  // / 3 is about 0.048.
  const [property, talent, addition, level] = [1, 2, 3, 4].map((type) => kinds.get(type)! / 1500)
  expect(property).toBeCloseTo(0.55, 1)
  expect(talent).toBeCloseTo(0.25, 1)
  expect(addition).toBeCloseTo(0.15, 1)
  expect(level).toBeCloseTo(0.05, 1)
})

test('common pieces have nothing to identify', () => {
  expect(isIdentified(rollPiece(1, 3, 1, Math.random))).toBe(true)
})
