/*
 * Drives the effects on a plain object with a clock moved by hand. Each step moves the test clock
 * and the fake timers by the same time and then runs one frame, so the expected values can be
 * worked out exactly. After each test the target's tweens are removed, and none may be left on
 * anything else.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { activeTweenCount, removeTweens, tween } from '../../../engine/time/tween'
import type { UIElement } from '../../../engine/ui/uiElement'
import { testClock } from '../../core/testing'
import { blink, breathe, floatBob, popInThenHide, pulse, slamIn, swing, tickFadeIn } from './tweenEffects'

let target: UIElement

beforeEach(() => {
  vi.useFakeTimers()
  testClock.ms = 0
  testClock.set(1000)
  // NaN stands for a placement rule that is not set, so floatBob falls back to y unless a test
  // sets one.
  const still = { x: 0, y: 100, top: NaN, bottom: NaN, verticalCenter: NaN, rotation: 30, alpha: 0.5 }
  target = { ...still, visible: false, shown: true, scaleX: 2, scaleY: 2 } as UIElement
})
afterEach(() => {
  removeTweens(target)
  expect(activeTweenCount()).toBe(0)
})

function pass(ms: number): UIElement {
  testClock.ms += ms
  vi.advanceTimersByTime(ms)
  runFrame(false)
  return target
}

// The values are those at the start, after one period, after two, and after disposal half a period
// later. Breathe stays where it is, at 2.1; swing goes back to the rotation of 30 it found.
test.each([
  [breathe, 1000, 'scaleX', 2, 2.2, 2, 2.1],
  [pulse, 1000, 'scaleX', 0.9, 1, 0.9, 0.95],
  [blink, 600, 'alpha', 0.5, 0, 0.5, 0.5],
  [swing, 1000, 'rotation', 0, 5, 0, 30],
  [floatBob, 1500, 'y', 100, 115, 100, 100],
] as const)(
  '%o in %i ms moves %s to and fro, and leaves it as its callers expect',
  (effect, period, field, ...values) => {
    const handle = effect(target)
    const seen = [target[field], pass(period)[field], pass(period)[field]]
    pass(period / 2)
    handle.dispose()
    handle.dispose()
    expect([...seen, target[field]].map((value) => Number(value.toFixed(6)))).toEqual(values)
  },
)

test.each([breathe, pulse, swing, floatBob])(
  'what was fading in stands there whole when %o begins',
  (effect) => {
    const isThere = vi.fn()
    target.alpha = 0
    // Behind in time, as after a slow frame.
    tween(target).wait(300).to({ alpha: 1 }, 300).call(isThere)
    pass(400)
    const handle = effect(target)
    // The fade was cut short at 400 of 600 ms. Its end value is applied, but the call chained
    // behind it is not made.
    expect([pass(1000).alpha, isThere.mock.calls.length]).toEqual([1, 0])
    handle.dispose()
  },
)

test('what nobody sees rests, and is where it would be when it shows again', () => {
  const view = target as { shown: boolean }
  const bob = floatBob(target)
  view.shown = false
  expect(pass(750).y).toBe(100)
  view.shown = true
  // Hidden time counts: 750 + 350 = 1100 of 1500 ms, and 15 * 1100 / 1500 = 11.
  expect(pass(350).y).toBe(111)
  bob.dispose()
})

test('effects that follow each other all start from how the object was', () => {
  const first = breathe(target)
  pass(500)
  const second = breathe(target)
  pass(500)
  // The second effect has taken over, so this handle must not stop it.
  first.dispose()
  expect(activeTweenCount()).toBe(1)
  second.dispose()
  const fall = slamIn(target, { scale: 3, dur: 0 })
  // The scale was left at 2.1, but slamIn starts from the restored 2, hence 2 * 3 = 6.
  expect([target.scaleX, target.alpha]).toEqual([6, 0])
  pass(100)
  fall.dispose()
  slamIn(target)
  expect([pass(500).scaleX, target.alpha]).toEqual([2, 1])
  // A size set from outside after the effect has ended is kept as the new base: 4 * 1.1 = 4.4.
  target.scaleX = 4
  breathe(target)
  expect(pass(1000).scaleX).toBeCloseTo(4.4)
})

test('a tip pops in and hides again', () => {
  popInThenHide(target, 1.5, 200)
  expect([target.visible, target.alpha, target.scaleX]).toEqual([true, 0, 0])
  expect([pass(300).scaleX, target.alpha, pass(199).visible, pass(1).visible]).toEqual([1.5, 1, true, false])
})

test('rows fade in by the clock of the server, and tell it once', () => {
  const complete = vi.fn()
  tickFadeIn(target, { wait: 100, dur: 200, tickTime: 50, complete })
  // After 150 ms, 100 of them waiting, 50 of 200 ms are spent: 0.25.
  const seen = [target.alpha, pass(50).alpha, pass(100).alpha]
  // Frames were dropped.
  testClock.ms += 100
  expect([...seen, pass(50).alpha, complete.mock.calls.length]).toEqual([0, 0, 0.25, 1, 1])
  pass(500)
  expect(complete).toHaveBeenCalledTimes(1)
  tickFadeIn(target, { wait: 0, dur: 0, complete }).dispose()
  expect(pass(100).alpha).toBe(0)
})

test('what is placed by a distance from the bottom bobs by it', () => {
  target.top = 10
  target.bottom = 20
  floatBob(target, { offsetY: 0, duration: 100 }).dispose()
  floatBob(target, { offsetY: 5, duration: 100 })
  // Bottom is chosen before top, and 20 - 5 = 15. The first call, whose offset of 0 counts as the
  // default, has given back the 20.
  expect([pass(100).bottom, target.top, target.y]).toEqual([15, 10, 100])
})
