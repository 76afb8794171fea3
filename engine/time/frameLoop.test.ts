/*
 * Drives the frame loop on fake time, with a stubbed screen that shows a picture every 16.7 ms.
 * The stub counts the pictures it delivers in passes, the draw step counts in frames, and the
 * tests compare the two.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const screen = 1000 / 60
let passes = 0
let frames = 0

beforeEach(() => {
  passes = frames = 0
  vi.useFakeTimers()
  vi.stubGlobal('document', { hidden: false })
  // The next picture of the screen, whenever it is asked for.
  vi.stubGlobal('requestAnimationFrame', (run: (time: number) => void) => {
    // The half millisecond keeps a request made at a picture's own time from getting that picture
    // again.
    const at = Math.ceil((performance.now() + 0.5) / screen) * screen
    return setTimeout(() => {
      passes++
      run(at)
    }, at - performance.now())
  })
  vi.stubGlobal('cancelAnimationFrame', clearTimeout)
  // The loop's module takes setTimeout and performance.now as it loads, so it must load afresh in
  // each test, after the fakes are in place.
  vi.resetModules()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

async function run() {
  const { FrameLoop } = await import('./frameLoop')
  const { frameSteps } = await import('./frame')
  frameSteps.draw = () => frames++
  const loop = new FrameLoop()
  loop.start()
  return loop
}

test('the screen is asked for no more pictures than are drawn', async () => {
  const loop = await run()
  vi.advanceTimersByTime(2000)
  expect([Math.abs(frames - 60) < 3, passes - frames < 3]).toEqual([true, true])
  loop.frameRate = 60
  vi.advanceTimersByTime(1000)
  expect(Math.abs(frames - 120) < 4).toBe(true)
  loop.stop()
  const before = passes
  vi.advanceTimersByTime(1000)
  expect(passes).toBe(before)
})

test('a finger that moves brings the next picture', async () => {
  const loop = await run()
  vi.advanceTimersByTime(500)
  const before = frames
  vi.advanceTimersByTime(screen)
  // After a drawn frame the loop rests for about 33.3 - 14 = 19 ms; 3 ms later hurry still finds a
  // rest to cut short.
  if (frames > before) vi.advanceTimersByTime(3)
  const drawn = frames
  loop.hurry()
  vi.advanceTimersByTime(screen + 1)
  expect(frames).toBe(drawn + 1)
  loop.stop()
})
