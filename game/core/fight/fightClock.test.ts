/*
 * Checks the clock of fights against a device clock that the test moves by hand.
 */
import { expect, test } from 'vitest'
import { testClock } from '../testing'
import { setServerTime } from '../time/serverClock'
import { fightClock } from './fightClock'

test('the clock of fights goes on evenly while syncs set the time back and forth, and follows real jumps', () => {
  testClock.set(1000)
  testClock.ms = 900
  expect(fightClock()).toBe(1_000_900)
  setServerTime(1000)
  for (const sync of [1000, 1001, 1002, 1002]) {
    const before = fightClock()
    testClock.ms += 500
    expect(fightClock()).toBeCloseTo(before + 500, 1)
    setServerTime(sync)
  }

  const before = fightClock()
  // Each read adds at least 0.02 ms, about 200 in all, which the next 500 ms of real time
  // overtake.
  for (let i = 0; i < 10_000; i++) fightClock()
  testClock.ms += 500
  expect(fightClock()).toBeCloseTo(before + 500, 1)

  const first = fightClock()
  expect(fightClock()).toBeGreaterThan(first)
  // More than two seconds back is a real jump, so here the clock may go backwards.
  setServerTime(990)
  expect(fightClock()).toBe(990_000)
  setServerTime(2000)
  expect(fightClock()).toBe(2_000_000)
})
