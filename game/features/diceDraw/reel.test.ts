/*
 * Runs the Reel in steps of 33 ms, about 30 frames a second, and checks its geometry on the way as
 * well as where it stops.
 */
import { expect, test } from 'vitest'
import { PITCH, Reel, ROW } from './reel'

test.each([
  [12, 0],
  [12, 5],
  [12, 11],
  [14, 8],
])(
  'a reel of %i stops with prize %i in the middle below, and no icon has left its distance',
  (count, prize) => {
    const reel = new Reel(count, prize)
    let ms = 0
    for (; !reel.isOver && ms < 60_000; ms += 33) {
      reel.advance(33)
      const places = Array.from({ length: count }, (_, icon) => reel.placeOf(icon))
      const above = places.filter(({ y }) => y < 0).map(({ x }) => x)
      // sort orders above itself, so above[at - 1] is the neighbour on the left. The first icon
      // has none and counts as one PITCH.
      const gaps = above.sort((a, b) => a - b).map((x, at) => (at ? x - above[at - 1]! : PITCH))
      for (const gap of gaps) expect(gap).toBeCloseTo(PITCH)
    }
    const { x, y } = reel.placeOf(prize)
    expect([Math.abs(x) <= 25, y]).toEqual([true, ROW])
    expect(ms).toBeLessThan(20_000)
  },
)

test('without a prize it turns until somebody stops it', () => {
  const reel = new Reel(12, -1)
  reel.advance(120_000)
  expect(reel.isOver).toBe(false)
})
