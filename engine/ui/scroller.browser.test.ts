/*
 * Tests `Scroller` in a browser with played touches and wheel turns: taps against drags, throws,
 * nested scrollers, positions set by code, and content that fits. `longPage` builds the common
 * case and logs event types in the order they arrive, while `finger` plays the touch and lets
 * frames pass. Expected positions rest on the room left, 2000 − 400 = 1600 px for the long page,
 * and on the 5 px a drag spends before it is taken over.
 */
import { expect, it } from 'vitest'
import { TouchEvent } from '../display/touch'
import { Event } from '../events/event'
import { Group } from './group'
import { Scroller } from './scroller'
import { finger, stage } from './testing'

function sized<T extends Group>(group: T, width: number, height: number): T {
  group.width = width
  group.height = height
  return group
}

/** 300 × 400 with 300 × 2000 of content. */
function longPage(parent: Group = stage.root): { scroller: Scroller; view: Group; log: string[] } {
  const scroller = sized(new Scroller(), 300, 400)
  const view = new Group()
  const content = sized(new Group(), 300, 2000)
  view.addChild(content)
  scroller.viewport = view
  parent.addChild(scroller)
  // Lets the layout settle before the listeners below are added, so the log starts with the test's
  // own events.
  finger.frames(1)
  const log: string[] = []
  for (const type of [Event.CHANGE_START, Event.CHANGE_END])
    scroller.addEventListener(type, () => log.push(type))
  // Heard on the content, so a BEGIN that the scroller stops on its way down is missing from the
  // log.
  for (const type of [TouchEvent.BEGIN, TouchEvent.CANCEL, TouchEvent.TAP])
    content.addEventListener(type, () => log.push(type))
  return { scroller, view, log }
}

it('leaves a tap alone, and follows a finger that moved on without a tap', () => {
  const { view, log } = longPage()
  finger.tap(100, 200).frames(1)
  expect(log).toEqual(['touchBegin', 'touchTap'])
  log.length = 0
  finger.drag(100, 300, 100, 200)
  // 100 px of finger, less the 5 px before the scroller takes it over.
  expect(view.scrollV).toBe(95)
  // After 30 frames at rest the finger has no speed left to throw with, so the position stays at
  // 95.
  finger.frames(30).up(100, 200).frames(2)
  expect(view.scrollV).toBe(95)
  expect(log).toEqual(['touchBegin', 'touchCancel', 'changeStart', 'changeEnd'])
})

it('throws, and is stopped by a touch that taps nothing', () => {
  const { view, log } = longPage()
  finger.drag(100, 300, 100, 200).up(100, 200).frames(6)
  const before = view.scrollV
  expect(before).toBeGreaterThan(120)
  log.length = 0
  // Lands while the throw still runs: the touch holds the list, and the content hears neither a
  // begin nor a tap.
  finger.down(100, 200).frames(5).up(100, 200).frames(30)
  expect(view.scrollV).toBe(Math.round(before))
  expect(log).not.toContain('touchTap')
  expect(log).not.toContain('touchBegin')
  expect(log).toContain('changeEnd')
  log.length = 0
  finger.tap(100, 200)
  expect(log).toContain('touchTap')
})

it('taps what has come to rest for the eye, though a last pixel is still on its way', () => {
  const { view, log } = longPage()
  finger.drag(100, 300, 100, 200).up(100, 200).frames(108)
  const { scrollV } = view
  finger.frames(1)
  // Proves that the throw had not quite ended after 108 frames; the tap below must get through all
  // the same.
  expect(view.scrollV).toBeGreaterThan(scrollV)
  log.length = 0
  finger.tap(100, 200)
  expect(log).toContain('touchTap')
})

it('takes the next tap for one, though a guide kept the end of the last touch from it', () => {
  const { log } = longPage()
  const stop = (event: Event) => event.stopImmediatePropagation()
  finger.down(100, 300)
  // With its high priority in the capture phase, `stop` keeps the END from the stage's listeners
  // of lower priority and from everything further down.
  stage.addEventListener(TouchEvent.END, stop, null, true, 10_000)
  finger.up(100, 300)
  stage.removeEventListener(TouchEvent.END, stop, null, true)
  log.length = 0
  // One pixel is no drag. Measured from the first touch at (100, 300), this one would be far
  // beyond 5 px.
  finger.down(50, 50).frames(1).move(51, 50).up(51, 50)
  expect(log).toEqual(['touchBegin', 'touchTap'])
})

it('gives the finger to the innermost scroller that can go its way', () => {
  const outer = sized(new Scroller(), 300, 500)
  const row = new Group()
  outer.viewport = row
  row.addChild(sized(new Group(), 900, 500))
  stage.root.addChild(outer)
  const { view } = longPage(row)
  finger.drag(200, 300, 195, 200).frames(30).up(195, 200).frames(2)
  expect([row.scrollH, view.scrollV]).toEqual([0, 95])
  // Now the way is sideways. The inner page is as wide as its content, so the outer row, with 900
  // − 300 = 600 px of room, gets the finger.
  finger.drag(200, 300, 100, 290).frames(30).up(100, 290).frames(2)
  expect([row.scrollH, view.scrollV]).toEqual([95, 95])
})

it('follows the wheel to its ends, and then leaves it to the scroller around it', () => {
  const outer = sized(new Scroller(), 300, 500)
  const page = new Group()
  outer.viewport = page
  page.addChild(sized(new Group(), 300, 900))
  stage.root.addChild(outer)
  const { view, log } = longPage(page)
  const turn = (deltaY: number) => {
    const { left, top } = stage.canvas.getBoundingClientRect()
    const place = { clientX: left + 100, clientY: top + 100 }
    stage.canvas.dispatchEvent(new WheelEvent('wheel', { ...place, deltaY, cancelable: true }))
    finger.frames(2)
    return [view.scrollV, page.scrollV]
  }
  // The inner page has 1600 px of room, the outer one 900 − 500 = 400. The second turn of 1500 is
  // cut off at 1600, the following 100 goes to the outer page, and −700 moves the inner one back
  // to 900.
  expect([turn(-100), turn(1500), turn(1500), turn(100), turn(-700)]).toEqual([
    [0, 0],
    [1500, 0],
    [1600, 0],
    [1600, 100],
    [900, 100],
  ])
  expect(log.slice(0, 2)).toEqual(['changeStart', 'changeEnd'])
})

it('takes positions from code, and comes back inside when the content shrinks', () => {
  const { scroller, view } = longPage()
  let changes = 0
  scroller.addEventListener(Event.CHANGE, () => changes++)
  view.scrollV = 1500
  expect(changes).toBe(1)
  ;(view.getChildAt(0) as Group).height = 1000
  finger.frames(1)
  // Content of 1000 in a height of 400 leaves 600.
  expect(view.scrollV).toBe(600)
  finger.drag(100, 300, 100, 200).up(100, 200).frames(1)
  scroller.stopAnimation()
  const { scrollV } = view
  finger.frames(10)
  expect(view.scrollV).toBe(scrollV)
})

it('leaves content that fits alone, unless told to scroll it', () => {
  const { scroller, view } = longPage()
  ;(view.getChildAt(0) as Group).height = 300
  finger.frames(1).drag(100, 300, 100, 200)
  expect(view.scrollV).toBe(0)
  finger.up(100, 200)
  scroller.scrollPolicyV = 'on'
  finger.drag(100, 300, 100, 200)
  expect(view.scrollV).toBeGreaterThan(20)
  finger.up(100, 200).frames(120)
  // Without room to scroll, the content has sprung back to its start.
  expect(view.scrollV).toBe(0)
})
