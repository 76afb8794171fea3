/*
 * Drives a fresh ListFadeAnimator by hand: the clock reads the variable now, and pass() moves it
 * on and runs the frames.
 */
import { beforeEach, expect, test } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { runFrame } from '../../../engine/time/frame'
import { ListFadeAnimator } from './listFade'

let now = 1_000_000
let fade: ListFadeAnimator

beforeEach(() => {
  setClock(() => now)
  fade = new ListFadeAnimator()
  pass(0)
})

function pass(ms: number): void {
  // Frames run every 10 ms up to the end, with one more at the end itself, so pass(0) still runs
  // one.
  for (const end = now + ms; now < end; now += 10) runFrame(false)
  runFrame(false)
}

const cell = (itemIndex: number) => ({ alpha: 1, itemIndex })
const show = (cells: ReturnType<typeof cell>[], key = 'all') => {
  for (const each of cells) fade.show(each, key)
}
const alphas = (cells: { alpha: number }[]) => cells.map(({ alpha }) => Math.round(alpha * 10) / 10)

test('cells come one after the other, and those that scrolling brings follow them', () => {
  const cells = [0, 1, 10].map(cell)
  show(cells)
  expect(alphas(cells)).toEqual([0, 0, 0])
  pass(100)
  expect(alphas(cells)).toEqual([0.5, 0.4, 0])
  // The fade of cell 10 ends at 400 ms and cell 15 comes 5 × 20 ms later, at 500. After 400 ms in
  // all it is therefore half there.
  const late = cell(15)
  show([late])
  pass(300)
  expect(alphas([...cells, late])).toEqual([1, 1, 1, 0.5])
  pass(100)
  // One that has been there does not fade in again, whoever shows it.
  const other = cell(3)
  show([other])
  expect(alphas([late, other])).toEqual([1, 1])
})

test('another list begins anew, and a former one is there at once', () => {
  const cells = [0, 5].map(cell)
  show(cells)
  // The other key stops the fades under way, and its own list starts from nothing.
  show(cells, 'gems')
  expect(alphas(cells)).toEqual([0, 0])
  pass(400)
  show(cells, 'all')
  expect(alphas(cells)).toEqual([1, 1])
  fade.reset()
  show(cells)
  expect(alphas(cells)).toEqual([0, 0])
  fade.reset()
  expect(alphas(cells)).toEqual([1, 1])
})
