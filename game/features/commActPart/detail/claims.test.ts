/*
 * Checks the rules of claims.ts against tables of cases. The rows lay their changes over one
 * practice round from 10 to 20, or over one standing that may claim, and name the result, so they
 * also pin the order in which the checks run.
 */
import { expect, test } from 'vitest'
import { badgeOf, claimRefusal, isTaken, phaseOf, type Standing } from './claims'

const round = { id: 'practice', idx: 1, cId: 1, start: 10, end: 20, awardStart: 25, awardEnd: 40 }

// An undefined awardEnd falls back to end, so the last row is already gone at 20 and never
// settles.
test.each([
  [9, {}, 'coming'],
  [10, {}, 'running'],
  [20, {}, 'settling'],
  [25, {}, 'awards'],
  [40, {}, 'gone'],
  // Somebody has won before its end.
  [12, { status: 2 }, 'awards'],
  [9, { status: 2 }, 'coming'],
  [20, { awardStart: undefined, awardEnd: undefined }, 'gone'],
])('at %i with %j it is %s', (now, more, phase) => {
  expect(phaseOf({ ...round, ...more }, now)).toBe(phase)
})

const standing: Standing = { phase: 'awards', isTaken: false, waits: true, rank: 3, lastRank: 100 }

// Rank 0 passes because 0 > 100 is false. The row that is both taken and gone shows that isTaken
// is asked before the phase.
test.each<[Partial<Standing>, string | undefined]>([
  [{}, undefined],
  [{ rank: 0 }, undefined],
  [{ isTaken: true, phase: 'gone' }, 'commActPart@tip1'],
  [{ phase: 'gone' }, 'main@activityTip3'],
  [{ phase: 'running' }, 'main@activityTip1'],
  [{ phase: 'settling' }, 'main@activityTip1'],
  [{ rank: 101 }, 'commActPart@tip2'],
  [{ waits: false }, 'commActPart@tip3'],
])('with %j the claim is refused by %s', (change, refusal) => {
  expect(claimRefusal({ ...standing, ...change })).toBe(refusal)
})

test('each tab has a mark and a reward of its own', () => {
  const taken = { ...round, award: 0, svAward: 1, psAward: 1 }
  expect([badgeOf('practice', 'personal'), badgeOf('practice', 'sv')]).toEqual(['practice', 'svPractice'])
  expect([badgeOf('tomb', 'locale'), badgeOf('tomb', 'guild')]).toEqual(['psTomb', 'tomb'])
  expect([isTaken(taken, 'personal'), isTaken(taken, 'sv')]).toEqual([false, true])
  const tomb = { ...taken, id: 'tomb' }
  expect([isTaken(tomb, 'locale'), isTaken(tomb, 'guild')]).toEqual([true, false])
})
