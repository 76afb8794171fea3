/*
 * Lets lines fly on an opened stage and checks when they set out, when they are made and what ends
 * them. `pass` drives frames and timers together, `lines` counts what is in flight, and the spied
 * `playSound` counts what has been made.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { activeTweenCount } from '../../../engine/time/tween'
import { assetAdapter } from '../../../engine/ui/image'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { playSound } from '../../core/audio/sounds'
import { changePlayer } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { openGameStage } from '../testing'
import { FlyPropItem } from './flyPropItem'

vi.mock('../../core/audio/sounds', { spy: true })
vi.mocked(playSound).mockReturnValue(undefined)

let time: TestFinger
let stage: Stage
/**
 * A line joins the stage only after its wait, so those still waiting are not counted.
 */
const lines = () => stage.children.filter((each) => each instanceof FlyPropItem)

beforeAll(async () => {
  const opened = await openGameStage(['main', 'item', 'base', 'gp'], ['item'])
  assetAdapter.getAsset = () => {}
  stage = opened.stage
  time = opened.finger
  setServerTime(1000)
})
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.mocked(playSound).mockClear()
  // Ends the session, which clears lines and `busyUntil`; otherwise a test would wait for the
  // batch of the one before.
  changePlayer()
})
afterAll(() => time.dispose())

/** Timers and frames go on together. */
function pass(ms: number): number {
  // At 60 frames a second, 100 ms are 6 frames.
  const frames = Math.round((ms * 60) / 1000)
  for (let i = 0; i < frames; i++) {
    time.frames(1)
    vi.advanceTimersByTime(1000 / 60)
  }
  return lines().length
}

const rewards = (count: number) => Array.from({ length: count }, (_, i) => ({ propId: 175, num: i + 1 }))

test('lines set out one after the other, whoever asks for them', () => {
  const done = vi.fn()
  FlyPropItem.show(rewards(3))
  const counts = [pass(100)]
  FlyPropItem.show(rewards(2), undefined, undefined, done)
  // At 0.35, 0.65, 0.95, 1.25 and 1.55 seconds.
  for (const ms of [250, 300, 300, 300, 300]) counts.push(pass(ms))
  // The first batch sets out at 0.3, 0.6 and 0.9 seconds. The second is asked for at 0.1 but
  // queues behind it, at 1.2 and 1.5.
  expect(counts).toEqual([0, 1, 2, 3, 4, 5])
  expect(lines().map((line) => (line as FlyPropItem).num.text)).toEqual(['x1', 'x2', 'x3', 'x1', 'x2'])
  // The last line leaves at 1.5 and flies for 1.4 seconds, so it is still there at 2.85 and gone
  // at 2.95, when `done` comes.
  expect([pass(1300), done.mock.calls.length]).toEqual([1, 0])
  expect([pass(100), done.mock.calls.length, activeTweenCount()]).toEqual([0, 1, 0])
})

test('of many lines the last ones are made when their turn comes', () => {
  FlyPropItem.show(rewards(23))
  expect([vi.mocked(playSound).mock.calls.length, activeTweenCount()]).toEqual([21, 21])
  // The 22nd line is due at 300 + 21 × 300 = 6600 ms and the 23rd at 6900, so 6650 ms lies between
  // them.
  pass(300 * 22 + 50)
  expect(playSound).toHaveBeenCalledTimes(22)
  pass(300)
  expect(playSound).toHaveBeenCalledTimes(23)
})

test('nothing flies any more when the player has left, and the next one need not wait', () => {
  const done = vi.fn()
  FlyPropItem.show(rewards(25), undefined, undefined, done)
  pass(700)
  changePlayer()
  expect([lines().length, activeTweenCount()]).toEqual([0, 0])
  FlyPropItem.show({ propId: 101 })
  expect(pass(320)).toBe(1)
  // Nine seconds outlast the timers of the four late lines of the old batch, due by 7.5 seconds.
  // They must neither show anything nor call `done`.
  expect([pass(9000), done.mock.calls.length]).toEqual([0, 0])
})

test('whoever waits for the lines goes on when there are none', () => {
  const done = vi.fn()
  FlyPropItem.show([], undefined, undefined, done)
  FlyPropItem.show(null, undefined, undefined, done)
  expect(done).toHaveBeenCalledTimes(2)
})
