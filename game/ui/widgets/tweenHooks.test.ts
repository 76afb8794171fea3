/*
 * Drives entrance hooks with a clock that the tests move by hand. A pass moves the clock, fires
 * the timers that are due and runs one frame, and the plain target objects then show what the hook
 * has written. After a test no stepper may be left among the frame ticks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runFrame, tickNames } from '../../../engine/time/frame'
import { testClock } from '../../core/testing'
import { MoveTweenHook, TweenHook } from './tweenHooks'

beforeEach(() => {
  vi.useFakeTimers()
  testClock.set(1000)
})
afterEach(() => expect(tickNames().filter((name) => name.includes('stepAll'))).toEqual([]))

function pass(ms: number): void {
  // The clock goes first, because the timer that ends a delay reads it as the start of the
  // movement.
  testClock.ms += ms
  vi.advanceTimersByTime(ms)
  runFrame(false)
}

const times = { delay: 0, time: 300, pt: 'add' }

test('an element grows in after its delay, whole scales only', () => {
  const target = { scaleX: 1, scaleY: 1 }
  // The 0.8 is cut to 0. The delay ends at 1100, so 150 ms later the hook is at 150 / 300 = 0.5.
  const hook = new TweenHook(target, { ...times, delay: 100, from: 0.8, to: 1 })
  hook.play()
  const seen = [target.scaleX]
  for (const ms of [100, 150, 150]) {
    pass(ms)
    seen.push(target.scaleX)
  }
  expect(seen).toEqual([0, 0, 0.5, 1])
})

test('gone before its time, it lies at its end and starts no more', () => {
  const target = { scaleX: 1, scaleY: 1 }
  const hook = new TweenHook(target, { ...times, delay: 100, from: 0, to: 1 })
  hook.play()
  hook.dispose()
  pass(200)
  expect(target).toMatchObject({ scaleX: 1, scaleY: 1, __originAniScale__: 1 })
})

test.each([
  [{ left: 10, right: 20, x: 5, y: 7 }, { left: 60 }],
  [{ left: Number.NaN, x: 5, y: 7 }, { x: 55 }],
])('%j slides by what places it', (place, start) => {
  const target = { ...place }
  const hook = new MoveTweenHook(target, { ...times, fromX: 50, fromY: 0 })
  // Making the hook already moves the target: left to 10 + 50 = 60, or x to 5 + 50 = 55 where left
  // is NaN.
  expect(target).toEqual({ ...place, ...start })
  hook.play()
  pass(300)
  expect(target).toEqual(place)
})
