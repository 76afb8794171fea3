/*
 * Checks the nearest spots beyond both edges, down to the pixel: from 775 the spot at 750 is still
 * seen, since 750 + 25 = 775, and from 776 it lies beyond.
 */
import { expect, test } from 'vitest'
import { beyondEdges } from './beyondEdges'

const spots = [{ x: 400 }, { x: 750 }, { x: 1250 }, { x: 1700 }]

test.each([
  ['in the middle both edges lead to the nearest one', 900, 300, 750, 1250],
  ['a building that only just left the screen counts as seen', 775, 900, 400, 1700],
  ['one pixel more, and it lies beyond the edge', 776, 900, 750, 1700],
  ['at the right end nothing lies farther', 1500, 750, 1250, undefined],
  ['what begins at the edge itself is seen', 300, 950, undefined, 1700],
])('%s', (_, from, width, left, right) => {
  const beyond = beyondEdges(spots, from, width)
  expect([beyond.left?.x, beyond.right?.x]).toEqual([left, right])
})
