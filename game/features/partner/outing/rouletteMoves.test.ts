/*
 * Checks the deck and the motion of its cards as plain data. Where a card ends is found by laying
 * the targets of its moves over the start look, one after the other, so no clock and no display is
 * needed.
 */
import { expect, test } from 'vitest'
import { chosenAt, deckFor, deckSize, movesOf, start, stays } from './rouletteMoves'

const asTheyAre = (list: number[]) => list

// Four others are repeated up to 24 and cut to 22 places, one other fills all 22.
test.each([[[1, 2, 3, 4, 5]], [[1, 2]], [Array.from({ length: 40 }, (_, i) => i + 1)]])(
  'the chosen one lies once in a deck of %j',
  (people) => {
    const deck = deckFor(1, people, asTheyAre)
    expect([deck.length, deck.filter((id) => id === 1).length, deck[chosenAt]]).toEqual([deckSize, 1, 1])
  },
)

test('whoever is alone has no deck', () => {
  expect(deckFor(1, [1], asTheyAre)).toEqual([])
})

test('the chosen one comes to lie in the middle, two on each side, in the light alone', () => {
  const ends = Array.from({ length: deckSize }, (_, at) =>
    Object.assign({}, start, ...movesOf(at).map(({ to }) => to)),
  )
  const staying = ends.map((look, at) => ({ ...look, at })).filter(({ at }) => stays(at))
  expect(staying.map(({ at, x }) => [at, x])).toEqual([
    [18, -270],
    [19, -160],
    [20, 0],
    [21, 160],
    [22, 270],
  ])
  expect(staying.filter(({ light }) => light === 1).map(({ at }) => at)).toEqual([chosenAt])
})
