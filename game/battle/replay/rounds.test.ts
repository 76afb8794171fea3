/*
 * Checks the waits between rounds and the spreading of companions over them, both without any UI.
 */
import { expect, test } from 'vitest'
import { calledByRound, waitBefore } from './rounds'

test('rounds come as they were recorded; without times, and where these say nothing, each second', () => {
  expect([0, 1, 2].map((round) => waitBefore(round))).toEqual([1000, 1000, 1000])
  // 500 for the first, then 1500 - 0. Equal times give 0 and a missing one NaN, and both fall back
  // to 1000.
  expect([0, 1, 2, 3].map((round) => waitBefore(round, [0, 1500, 1500]))).toEqual([500, 1500, 1000, 1000])
})

test('companions are there from the first to the last round of each call', () => {
  const rounds = calledByRound({ 7: { 31: [[1, 2]], 32: [[2, 2]] } })
  expect([0, 1, 2, 3].map((round) => rounds.get(round)?.map(({ npc }) => npc))).toEqual([
    undefined,
    [31],
    [31, 32],
    undefined,
  ])
})
