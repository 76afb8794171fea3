/*
 * Drives a finger scroll through whole gestures on a clock that moves only when a test adds to it,
 * so speeds and distances are exact. `setUp` ties the scroll to a plain state object: each
 * position it reports lands in `state.at`, and the tests hand that back as the current scroll. A
 * gesture is a drag, perhaps a rest, then `finish`, after which frames run until the motion is
 * over.
 */
import { afterEach, beforeEach, expect, it } from 'vitest'
import { setClock } from '../time/clock'
import { runFrame } from '../time/frame'
import { TouchScroll } from './touchScroll'

let time = 0
beforeEach(() => {
  time = 1000
  setClock(() => time)
})
afterEach(() => setClock(null))

/** A scroll with its viewport: 2000 px of way. */
function setUp(settings: Partial<TouchScroll> = {}) {
  const state = { at: 500, ended: 0, seen: [] as number[] }
  const scroll = Object.assign(
    new TouchScroll(
      (position) => state.seen.push((state.at = position)),
      () => state.ended++,
    ),
    settings,
  )
  // `way` counts scrolled pixels, so the finger goes the other way: 137 takes it from 800 to 663
  // and the content from 500 to 637.
  const drag = (way: number, ms: number, max = 2000) => {
    scroll.start(800)
    for (let i = 1; i <= 10; i++) {
      time += ms / 10
      scroll.move(800 - (way * i) / 10, max, state.at)
    }
  }
  const run = () => {
    for (let i = 0; i < 600 && scroll.isPlaying; i++) {
      time += 1000 / 60
      runFrame()
    }
  }
  return { state, scroll, drag, run }
}

it('keeps the content under the finger, and stands still after a rested finger', () => {
  const { state, scroll, drag, run } = setUp()
  drag(137, 300)
  expect(state.at).toBe(637)
  time += 200
  scroll.finish(state.at, 2000)
  run()
  expect(state).toMatchObject({ at: 637, ended: 1 })
})

it('throws on at the speed of the finger, slowing down without a jump', () => {
  const { state, scroll, drag, run } = setUp()
  drag(100, 100)
  state.seen = []
  scroll.finish(state.at, 2000)
  run()
  const steps = [600, ...state.seen].flatMap((at, i, all) => (i ? [at - all[i - 1]] : []))
  // One pixel per millisecond at first, then ever less.
  expect(steps[0]).toBeGreaterThan(14)
  expect(steps[0]).toBeLessThan(18)
  // The last step is left out: it also takes up the remainder below half a pixel, so it may be
  // longer than the one before.
  for (let i = 1; i < steps.length - 1; i++) expect(steps[i]).toBeLessThan(steps[i - 1])
  expect(state.at).toBe(1100)
  expect(state.ended).toBe(1)
})

it('resists beyond an edge and comes back to it', () => {
  const { state, scroll, drag, run } = setUp()
  drag(-700, 500)
  // 200 pixels beyond the edge are halved to 100, then damped to 100 / (1 + 100 / 600), about 86.
  expect(state.at).toBeLessThan(-50)
  expect(state.at).toBeGreaterThan(-100)
  time += 200
  scroll.finish(state.at, 2000)
  run()
  expect(state.at).toBe(0)
})

it('runs out over the edge softly, within the limit', () => {
  const { state, scroll, drag, run } = setUp({ bounceLimit: 20 })
  drag(400, 100)
  scroll.finish(state.at, 2000)
  run()
  expect(Math.max(...state.seen)).toBe(2020)
  expect(state.at).toBe(2000)
})

it('stays within the edges without bouncing, also with nothing to scroll', () => {
  const { state, scroll, drag, run } = setUp({ bounces: false })
  drag(-700, 100)
  expect(state.at).toBe(0)
  scroll.finish(state.at, -300)
  run()
  drag(300, 100, -300)
  scroll.finish(state.at, -300)
  run()
  expect(new Set(state.seen.filter((at) => at < 0 || at > 500))).toEqual(new Set())
  expect(state.at).toBe(0)
})

it('takes another position set by code for its own from then on', () => {
  const { state, scroll } = setUp()
  scroll.start(800)
  scroll.move(790, 2000, state.at)
  state.at = 100
  // The scroll had reported 510, so 100 makes it take its origin anew from the last finger place:
  // 100 + 790 - 780 is 110.
  scroll.move(780, 2000, state.at)
  expect(state.at).toBe(110)
})

it('lets a replaced throw choose its target', () => {
  class Pages extends TouchScroll {
    override throwTo(target: number, ms: number) {
      // One pixel per millisecond aims at 50 + 500 = 550, which rounds to one page of 750.
      super.throwTo(Math.round(target / 750) * 750, ms / 3)
    }
  }
  const state = { at: 0 }
  const scroll = new Pages(
    (position) => {
      state.at = position
    },
    () => {},
  )
  scroll.start(800)
  time += 50
  scroll.move(750, 3000, 0)
  scroll.finish(state.at, 3000)
  while (scroll.isPlaying) {
    time += 16
    runFrame()
  }
  expect(state.at).toBe(750)
})
