/*
 * Walks through one whole ride, second by second from 2970 to 2999, and expects two seconds each
 * of leaving, away and arriving, then 24 of standing; an overdue departure still gives standing.
 */
import { expect, test } from 'vitest'
import { RIDE } from '../../../shared/events/palace'
import { Phase, phaseAt } from './phases'

test('what is seen of the cart follows from its next departure alone', () => {
  const timer = 3000
  const seen = Array.from({ length: RIDE }, (_, second) => phaseAt(timer - RIDE + second, timer))
  const { leaving, away, arriving, standing } = Phase
  const waits = Array.from({ length: 24 }, () => standing)
  expect(seen).toEqual([leaving, leaving, away, away, arriving, arriving, ...waits])
  // The word of its departure is late: it stands until then.
  expect(phaseAt(timer + 2, timer)).toBe(standing)
})
