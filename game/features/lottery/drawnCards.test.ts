/*
 * Checks how drawn awards are split into cells, in which order they come and how a converted
 * amount is shared out.
 */
import { expect, test } from 'vitest'
import { drawnCards } from './drawnCards'

test('what became something else lies behind all that stayed, one by one', () => {
  const cells = drawnCards([
    { propId: 1, num: 1 },
    { propId: 2, num: 1, toId: 109, toNum: 8, tranNum: 1 },
    { propId: 3, num: 3, toId: 109, toNum: 4, tranNum: 1 },
    { propId: 4, num: 2 },
    { propId: 5, num: 2, toId: 109, toNum: 16, tranNum: 2 },
  ])
  // Of three pieces of item 3 one was changed, leaving a cell of 2; the 16 for item 5 are split
  // over two cells of 8.
  expect(cells.map(({ propId, num, toNum }) => [propId, num, toNum])).toEqual([
    [1, 1, undefined],
    [3, 2, undefined],
    [4, 1, undefined],
    [4, 1, undefined],
    [2, 1, 8],
    [3, 1, 4],
    [5, 1, 8],
    [5, 1, 8],
  ])
})
