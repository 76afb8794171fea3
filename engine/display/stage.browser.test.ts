/*
 * Runs a real stage in a browser page and checks its size, its frame timing, its behaviour in a
 * hidden page and when it draws. Each test makes its own stage, which the shared clean-up disposes
 * of. What depends on the browser's own timing is polled with waitFor or given a fixed wait, while
 * the drawing test runs its frames by hand.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { Event } from '../events/event'
import { lifecycle } from '../host/capabilities'
import { addTick, callLater, removeTick, runFrame } from '../time/frame'
import { tween } from '../time/tween'
import { Bitmap } from '../ui/image'
import { DisplayContainer } from './displayContainer'
import { ColorMatrixFilter } from './filters'
import { Shape } from './shape'
import type { Stage } from './stage'
import { newTestStage, plainTexture } from './testStage'

let stage: Stage
/**
 * The page cannot hide itself, so the getter is replaced. It has to say false again after each
 * test, or the next stage would start in a hidden page.
 */
const hide = vi.spyOn(document, 'hidden', 'get')
afterEach(() => {
  hide.mockReturnValue(false)
  lifecycle.onPause = lifecycle.onResume = null
  stage.dispose()
})

const moments = (ms: number) => new Promise((done) => setTimeout(done, ms))

function setHidden(hidden: boolean): void {
  hide.mockReturnValue(hidden)
  // The plain name Event is the engine's class here, so the browser's own is reached through
  // globalThis.
  document.dispatchEvent(new globalThis.Event('visibilitychange'))
}

it('is always as wide as the design, and as high as the window makes it', async () => {
  stage = await newTestStage()
  const host = stage.canvas.parentElement!
  const sizes: number[][] = []
  stage.addEventListener(Event.RESIZE, () => sizes.push([stage.width, stage.height, stage.root.height]))
  expect([stage.width, stage.height, stage.pageScale]).toEqual([750, 1334, 1])

  host.style.width = '375px'
  host.style.height = '800px'
  // 800 / 375 is above the 1.2 that counts as upright, so the height becomes 750 × 800 / 375 =
  // 1600. Each try pops the latest size, or undefined as long as nothing has come, and waits on.
  await vi.waitFor(() => expect(sizes.pop()).toEqual([750, 1600, 1600]))
  expect(stage.pageScale).toBe(2)

  host.style.width = '750px'
  host.style.height = '1000px'
  await vi.waitFor(() => expect(stage.height).toBe(1000))

  // A broad window shows the design's own shape in its middle.
  host.style.width = '1000px'
  // 667 / 1000 is below 1.2, so the design's 1334 / 750 applies. The canvas gets 667 × 750 / 1334
  // = 375 page pixels, and its left edge, (1000 - 375) / 2 = 312.5, is rounded to 313 to lie on a
  // whole screen pixel.
  host.style.height = '667px'
  await vi.waitFor(() => expect(stage.height).toBe(1334))
  const { width, left } = stage.canvas.getBoundingClientRect()
  expect([width, left]).toEqual([375, 313])
  expect(stage.canvas.width).toBe(375)
})

it('runs frames no faster than the frame rate, unless a tick asks for more', async () => {
  stage = await newTestStage()
  stage.frameRate = 10
  let times: number[] = []
  let hurry = false
  const tick = (time: number) => {
    times.push(time)
    return hurry
  }
  addTick(tick)
  // Starts a new list and waits until it holds one time more than the count, which makes at least
  // that many gaps.
  const frames = (count: number) => {
    times = []
    return vi.waitFor(() => expect(times.length).toBeGreaterThan(count), { timeout: 10_000, interval: 5 })
  }
  const gaps = () => times.slice(1).map((time, i) => time - times[i])
  await frames(6)
  // Ten frames a second are 100 ms apart; 90 leaves room for jitter.
  expect(Math.max(...gaps())).toBeGreaterThan(90)
  hurry = true
  await frames(20)
  expect(Math.min(...gaps())).toBeLessThan(50)
  // Frames that were asked for are not saved up afterwards.
  hurry = false
  await frames(2)
  removeTick(tick)
  // If the 20 hurried frames were each charged 100 ms, the loop would now pause for well over a
  // second.
  expect(times[1] - times[0]).toBeLessThan(1000)
})

it('goes on without drawing in a hidden page, where tweens stand still', async () => {
  stage = await newTestStage()
  const log: string[] = []
  lifecycle.onPause = () => log.push('pause')
  lifecycle.onResume = () => log.push('resume')
  stage.addEventListener(Event.ACTIVATE, () => log.push('activate'))
  stage.addEventListener(Event.DEACTIVATE, () => log.push('deactivate'))
  setHidden(true)
  const target = { x: 0 }
  tween(target).to({ x: 1000 }, 1000)
  const deferred = vi.fn()
  callLater(deferred)
  // The tween lasts 1000 ms. If the 700 hidden ones counted, an even motion would go on from about
  // 700, beyond the 600 allowed below.
  await moments(700)
  expect(deferred).toHaveBeenCalled()
  expect(target.x).toBe(0)
  setHidden(false)
  await vi.waitFor(() => expect(target.x).toBeGreaterThan(0))
  expect(target.x).toBeLessThan(600)
  expect(log).toEqual(['deactivate', 'pause', 'activate', 'resume'])
})

it('sends the frame event to every object that listens, and to no other', async () => {
  stage = await newTestStage()
  // Not added to the stage on purpose: listening is enough to get the event.
  const object = new DisplayContainer()
  const heard = vi.fn()
  object.addEventListener(Event.ENTER_FRAME, heard)
  await vi.waitFor(() => expect(heard).toHaveBeenCalled())
  object.removeEventListener(Event.ENTER_FRAME, heard)
  heard.mockClear()
  // About three frames at the default rate of 30, enough for a wrongly kept listener to be heard.
  await moments(100)
  expect(heard).not.toHaveBeenCalled()
})

it('draws only when something looks different', async () => {
  stage = await newTestStage()
  const texture = plainTexture('#f00')
  const picture = stage.root.addChild(new Bitmap(texture))
  // Leaves all colours as they are. Below it is replaced by an equal copy, so the assignment
  // itself has to cause the drawing, not a different result.
  const filter = new ColorMatrixFilter([1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0])
  picture.filters = [filter]
  const gl = stage.canvas.getContext('webgl2')!
  // A drawn frame clears the canvas, so calls of clear tell whether the frame was drawn.
  const clear = vi.spyOn(gl, 'clear')
  const draws = () => {
    clear.mockClear()
    runFrame()
    return clear.mock.calls.length > 0
  }
  // Uses up the drawing still due from the set-up; the next frame must then be idle.
  draws()
  expect(draws()).toBe(false)
  // The order matters: dispose comes last, as update does nothing on a released texture.
  for (const change of [
    () => (picture.x = 5),
    () => (picture.alpha = 0.5),
    () => texture.update(),
    () => (filter.matrix = [...filter.matrix]),
    () => stage.root.addChild(new Shape().rect(0, 0, 5, 5).fill(0)),
    () => texture.dispose(),
  ]) {
    change()
    // Every change must cost exactly one drawing: the first frame draws, the second does not. The
    // change's source text stands on both sides to name the culprit when a check fails.
    expect([String(change), draws(), draws()]).toEqual([String(change), true, false])
  }
})
