/*
 * Drives the delaying helpers by hand: fake timers move the millisecond delays, and `runFrame`
 * moves the calls that wait for a frame. Pending calls, blocked keys and watches are kept per
 * module and not per test, so the tests use callbacks or keys of their own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runFrame } from '../../../engine/time/frame'
import { CallLaterWatch } from './callLaterWatch'
import { callLaterTwice, delayCall, isThrottled } from './delays'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// The calls come at 0, 20 and 40 ms. Without restart the first one's timer runs out at 50; with it
// each call starts anew, and the last fires at 40 + 50 = 90. Their records are not part of the
// key, so all three count as one call.
test.each([
  { restart: false, at: 50, order: 'first' },
  { restart: true, at: 90, order: 'last' },
])('close calls become the $order', ({ restart, at, order }) => {
  const calls: unknown[] = []
  const owner = {}
  const callback = function (this: unknown, { order }: { order: string }) {
    calls.push([this, order, Date.now() - begin])
  }
  const begin = Date.now()
  for (const order of ['first', 'middle', 'last']) {
    delayCall(callback, owner, restart, 50, { order })
    if (order !== 'last') vi.advanceTimersByTime(20)
  }
  vi.advanceTimersByTime(100)
  expect(calls).toEqual([[owner, order, at]])
})

test('calls with other arguments are other calls, and a call may arm itself again', () => {
  const seen: (number | undefined)[] = []
  const callback = (argument?: number) => {
    seen.push(argument)
    if (seen.length < 4) delayCall(callback, null, false, 10, argument)
  }
  // 0 and undefined both leave the key without an argument, so the fourth call is dropped in
  // favour of the third.
  for (const argument of [1, 2, 0, undefined]) delayCall(callback, null, false, 10, argument)
  vi.advanceTimersByTime(10)
  expect(seen).toEqual([1, 2, 0])
  // Arming again works because the key is freed before the callback runs. The fourth entry ends
  // it, as the length is no longer below 4.
  vi.advanceTimersByTime(10)
  expect(seen).toEqual([1, 2, 0, 1, 2, 0])
})

test('a throttle lets one call through in its time', () => {
  const answers = [isThrottled(1000), isThrottled(1000), isThrottled(1000, 'other')]
  vi.advanceTimersByTime(999)
  // A refused call does not lengthen the block, which still ends 1000 ms after the first.
  answers.push(isThrottled(1000))
  vi.advanceTimersByTime(1)
  answers.push(isThrottled(1000))
  expect(answers).toEqual([false, true, false, true, false])
})

test('two rounds of layout pass before a later call, unless it is taken back', () => {
  const callback = vi.fn()
  callLaterTwice(callback)
  callLaterTwice(callback).dispose()
  // The first frame only queues the second wait, so nothing has been called yet.
  runFrame(false)
  expect(callback).not.toHaveBeenCalled()
  runFrame(false)
  expect(callback).toHaveBeenCalledOnce()
})

test('a watch runs once in a frame and may be triggered by its own callback', () => {
  // The mock records a call before running its body: the length is 1 in the first run, which
  // triggers again, and 2 in the second, which does not.
  const callback = vi.fn(() => callback.mock.calls.length < 2 && trigger())
  const trigger = CallLaterWatch.addWatch({ key: 'bag', callback })
  expect(CallLaterWatch.addWatch({ key: 'bag', callback: () => {} })).toBe(trigger)
  for (let i = 0; i < 3; i++) trigger()
  runFrame(false)
  expect(callback).toHaveBeenCalledOnce()
  runFrame(false)
  // A third frame shows that no further run was left waiting.
  runFrame(false)
  expect(callback).toHaveBeenCalledTimes(2)
})
