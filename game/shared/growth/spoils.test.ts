/*
 * Checks the drops of spoils against the real item and equipment tables. Where one exact piece
 * matters, chance is replaced by a fixed sequence; elsewhere Math.random will do, because the
 * result is certain or the sample large.
 */
import { expect, test } from 'vitest'
import { equipKind, equipPositions } from './rows/equip'
import { item } from './rows/item'
import { spoils } from './spoils'

const looter = { lv: 8, lacks: () => [5], cards: [69301] }
/** Every chance a little further than the last. */
const steps = (n: number) => {
  // Runs 0, 1/n, up to (n - 1)/n and then starts again, so it stays below 1 as Math.random does.
  let at = 0
  return () => (at++ % n) / n
}

test('the next gear waits in the bag before it fits, first what is still lacking', () => {
  const found = (lv: number, victim: number) => {
    const piece = spoils({ lv: victim, isBoss: true }, { ...looter, lv }, steps(7)).find(
      ({ propId }) => item[propId]!.position,
    )!
    return equipKind(piece.propId)
  }
  expect(found(7, 6)).toMatchObject({ tier: 1, position: 5 })
  expect(found(8, 6)).toMatchObject({ tier: 2, position: 5 })
  // Weak victims have nothing for the strong.
  expect(found(60, 6).tier).toBe(2)
})

test('a boss has cards, and a second piece for whoever was sent to him', () => {
  const pieces = (isWanted: boolean) =>
    spoils({ lv: 6, isBoss: true, isWanted }, looter, Math.random).filter(
      ({ propId }) => item[propId]!.position,
    )
  expect([pieces(false).length, pieces(true).length]).toEqual([1, 2])
  expect(spoils({ lv: 6, isBoss: true }, looter, Math.random)).toContainEqual({ propId: 69301, num: 3 })
})

test('everything that falls is a thing of the game, and each map has its own', () => {
  const kinds = [1, 2, 3, 4].map((drop) => {
    // The rarest drop looked for, herb 1061, comes with a chance of 1/4 × 0.7, so 300 victims miss
    // it practically never.
    const rows = Array.from({ length: 300 }, () =>
      spoils(
        { lv: 40, drop: drop as 1 },
        { ...looter, lv: 40, lacks: () => [...equipPositions] },
        Math.random,
      ),
    ).flat()
    for (const { propId, num } of rows) expect([!!item[propId], num > 0]).toEqual([true, true])
    return [109, 172, 175, 1061].map((id) => rows.some(({ propId }) => propId === id))
  })
  // Expects true only on the diagonal: the ids above stand in the order of the drops 1 to 4.
  expect(kinds).toEqual([0, 1, 2, 3].map((at) => [0, 1, 2, 3].map((other) => at === other)))
})
