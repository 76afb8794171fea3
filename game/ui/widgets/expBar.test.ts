/*
 * Drives the bar with two separate clocks: fake timers for the 20 ms in which updates are
 * gathered, and a clock of its own for the runs. `change` moves only the first, `pass` only the
 * second, so a run stands still until a test lets time pass.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { runFrame } from '../../../engine/time/frame'
import { ExpBar, type ExpBarParts } from './expBar'

let time = 0
let player: ReturnType<ExpBarParts['read']>
let progress: { value: number; maximum: number; img_bg: { width: number }; img_light: { x: number } }
let bar: ExpBar

beforeEach(() => {
  time = 0
  setClock(() => time)
  vi.useFakeTimers()
  progress = { value: 0, maximum: 100, img_bg: { width: 700 }, img_light: { x: 0 } }
  bar = new ExpBar({ progress: progress as unknown as ExpBarParts['progress'], read: () => player })
  change(5, 100, 1000)
})
afterEach(() => {
  bar.dispose()
  setClock(null)
  vi.useRealTimers()
})

function change(lv: number, exp: number, needed: number): void {
  player = { lv, exp, needed }
  bar.update()
  vi.advanceTimersByTime(20)
}

function pass(ms: number): number {
  time += ms
  runFrame(false)
  return progress.value
}

// A step of 1 in 1000 would take 14 ms, under the least of 80, so it jumps. A step of 100 takes
// 478 ms, hence 151 after half of them.
test('it begins where the player stands, jumps over small steps and runs over larger ones', () => {
  expect([progress.value, progress.maximum, progress.img_light.x]).toEqual([100, 1000, 70])
  change(5, 101, 1000)
  expect(progress.value).toBe(101)
  change(5, 201, 1000)
  expect(pass(239)).toBe(151)
  expect(pass(239)).toBe(201)
  change(5, 50, 1000)
  expect(progress.value).toBe(50)
})

test('a new level fills the old one first', () => {
  change(6, 300, 2000)
  expect(progress.maximum).toBe(1000)
  expect(pass(500)).toBe(0)
  pass(0)
  expect(pass(500)).toBe(300)
  expect(progress.maximum).toBe(2000)
})

test('while rewards fly it waits for them', () => {
  bar.hold(true)
  change(5, 104, 1000)
  expect(progress.value).toBe(100)
  // The check made while held has passed without effect, so letting go plans a new one.
  bar.hold(false)
  vi.advanceTimersByTime(20)
  expect(progress.value).toBe(104)
})
