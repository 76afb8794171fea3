/*
 * Runs Countdown on fake timers and a server clock moved by hand. The timers bring the ticks while
 * the clock decides how much time is left, so the two have to advance together, which pass takes
 * care of. Besides the texts, the tests watch the pending timers, since a countdown that restarts
 * itself or is begun by another's end could leave an interval behind.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { pendingTimers } from '../../../engine/time/timers'
import { testClock, useTexts } from '../testing'
import { Countdown, type CountdownOptions } from './countdown'

/**
 * Having neither label nor labelFunction, it is treated as a text label; textFlow receives
 * coloured texts.
 */
const label = () => ({ text: '', textFlow: [] as { text: string }[] })
const countdown = (options: object) => new Countdown(options as CountdownOptions)

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  useTexts()
  testClock.ms = 0
  testClock.set(1000)
})

function pass(seconds: number): void {
  for (let i = 0; i < seconds; i++) {
    // The clock moves first, because the tick reads it to work out the seconds left.
    testClock.ms += 1000
    vi.advanceTimersByTime(1000)
  }
}

// 90,061 seconds are one day, one hour, one minute and one second; beyond a day the isAct form
// leaves out the seconds. 3725 under mm:ss gives 62:05, as the hours go into the minutes.
test.each([
  [{}, 90_061, '1天01:01:01'],
  [{ isAct: true }, 90_061, '1天1时1分'],
  [{ isAct: true }, 3725, '1时2分5秒'],
  [{ format: 'mm:ss' }, 3725, '62:05'],
  [{ trKey: 'main@time4' }, 3725, '{m}月{d}日{h}时'],
  [{ trKey: (left: number) => `${left} s` }, 3725, '3725 s'],
])('%o with %i seconds left', (options, left, text) => {
  const component = label()
  // The constructor makes the first tick itself, so the text is there before any time passes.
  countdown({ component, endTime: 1000 + left, ...options }).dispose()
  expect(component.text).toBe(text)
})

test('it ends once, and may begin again from its end', () => {
  const complete = vi.fn()
  const component = label()
  const timer = countdown({ component, endTime: 1002, complete })
  pass(5)
  expect([component.text, complete.mock.calls.length, pendingTimers()]).toEqual(['00:00:00', 1, []])
  // Restarts the same countdown from inside its own end. At server second 1005 the new end at 1010
  // leaves five seconds, and again is not called a second time because complete was cleared before
  // the call.
  const again = vi.fn(() => timer.start({ endTime: 1010 }))
  timer.start({ endTime: 900, complete: again })
  expect([component.text, again.mock.calls.length, pendingTimers().length]).toEqual(['00:00:05', 1, 1])
  pass(8)
  expect(component.text).toBe('00:00:00')
  // Without a complete left, the interval goes on ticking at zero until it is disposed.
  timer.dispose()
  expect(pendingTimers()).toEqual([])
})

test('from end to end it goes on by the second, and whoever holds the first holds what followed', () => {
  const component = label()
  // Assigned after the constructor returns. When the first countdown ends inside its constructor,
  // the one begun by that end is stored here first and then overwritten by the first.
  let held: Countdown | null = null
  const show = vi.fn((): void => {
    held?.dispose()
    held = countdown({ component, endTime: 900, complete: show })
  })
  show()
  // The second countdown has passed its end too, but waits for its next tick; otherwise this would
  // recurse without end.
  expect(show).toHaveBeenCalledTimes(2)
  pass(3)
  // Each second ends one countdown and begins the next: two calls plus three, with a single timer
  // alive.
  expect([show.mock.calls.length, pendingTimers().length]).toEqual([5, 1])
  held!.dispose()
  expect(pendingTimers()).toEqual([])
  show()
  // Held is the first countdown, whose own timer is already cleared; disposing it also stops the
  // one it began.
  held!.dispose()
  expect(pendingTimers()).toEqual([])
})

test('an end that is not known yet is waited for', () => {
  const complete = vi.fn()
  const component = label()
  const timer = countdown({ component, complete })
  pass(2)
  // Without an end the ticks go on, but nothing is shown or completed.
  expect([component.text, complete.mock.calls.length]).toEqual(['', 0])
  timer.start({ endTime: 1004 })
  expect(component.text).toBe('00:00:02')
  pass(2)
  expect(complete).toHaveBeenCalledTimes(1)
})

test('buttons, coloured labels and bars', () => {
  const button = { label: '' }
  const [coloured, written] = [label(), label()]
  const bar = { labelFunction: (_: number) => '', maximum: 0, value: 0 }
  const all = [
    countdown({ component: button, endTime: 1020 }),
    countdown({ component: coloured, endTime: 1020, timeColor: 0xff0000 }),
    countdown({
      component: written,
      endTime: 1020,
      // The font tag in the text itself is enough to have it split into coloured pieces, without
      // timeColor.
      trKey: (left: number) => `<font color='#ff0000'>${left}</font>秒`,
    }),
    countdown({ component: bar, endTime: 1020, max: () => 60, reverse: true }),
  ]
  expect(button.label).toBe('00:00:20')
  expect(coloured.textFlow).toMatchObject([{ text: '00:00:20', style: { textColor: 0xff0000 } }])
  expect(written.textFlow.map(({ text }) => text)).toEqual(['20', '秒'])
  // With 20 of 60 seconds left a reversed bar stands at 40, and its label turns 40 back into the
  // 20 seconds left.
  expect([bar.maximum, bar.value, bar.labelFunction(40)]).toEqual([60, 40, '00:00:20'])
  for (const each of all) each.dispose()
})
