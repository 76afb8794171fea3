/*
 * Checks which boards of the floor are needed at several scroll positions.
 */
import { expect, test } from 'vitest'
import { tilesIn } from './floorTiles'

// In the third row 1400 + 1334 - 1479 is 1255, which reaches into a third board of 535.
test.each([
  [0, 1334, []],
  [0, 1624, [0]],
  [1400, 1334, [0, 1, 2]],
  [3000, 1334, [2, 3, 4, 5]],
])('from %i on, %i pixels show the boards %j', (top, height, tiles) => {
  expect(tilesIn(top, height)).toEqual(tiles)
})
