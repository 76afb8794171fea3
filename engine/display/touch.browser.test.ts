/*
 * Sends pointer events to the canvas of a real stage and compares the touch events that come out,
 * in order and with their targets. One stage serves all tests: listeners on it write down what
 * bubbles up, as type and target name, and the list and the root's children are emptied before
 * each test. The first group checks the order of events, the second which object a point meets.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { Group } from '../ui/group'
import { Bitmap } from '../ui/image'
import type { DisplayContainer } from './displayContainer'
import type { DisplayObject } from './displayObject'
import { Rect } from './geometry'
import { Shape } from './shape'
import type { Stage } from './stage'
import { newTestStage, plainTexture } from './testStage'
import { cancelTouch, TouchEvent } from './touch'

let stage: Stage
let heard: string[]

const types = ['BEGIN', 'MOVE', 'END', 'CANCEL', 'RELEASE_OUTSIDE', 'TAP'] as const

beforeAll(async () => {
  stage = await newTestStage()
  stage.name = 'stage'
  // Listening on the stage alone catches the touches of everything in it, so objects need names
  // but no listeners.
  for (const type of types)
    stage.addEventListener(TouchEvent[type], ({ target }: TouchEvent) =>
      heard.push(`${type} ${(target as DisplayObject).name}`),
    )
})
beforeEach(() => {
  heard = []
  // Leftovers of an earlier test would lie under the new objects and be hit instead of the stage.
  stage.root.removeChildren()
})
afterAll(() => stage.dispose())

function finger(type: string, x: number, y: number, pointerId = 1, button = 0): void {
  const { left, top } = stage.canvas.getBoundingClientRect()
  const place = { clientX: left + x, clientY: top + y, pointerId, button }
  // Dispatched on the canvas but bubbling: the stage listens there for pointerdown, and on the
  // window for move, up and cancel.
  stage.canvas.dispatchEvent(new PointerEvent(`pointer${type}`, { ...place, bubbles: true }))
}

function tap(x: number, y: number): string[] {
  heard = []
  finger('down', x, y)
  finger('up', x, y)
  return heard
}

/**
 * The first entry of a tap is its BEGIN, so cutting that word leaves the target's name. A point
 * that meets nothing else gives 'stage', because the root itself takes no touches.
 */
const hitBy = (x: number, y: number) => tap(x, y)[0].slice('BEGIN '.length)

function add<T extends DisplayObject>(parent: DisplayContainer, child: T, name: string, x = 0, y = 0): T {
  child.name = name
  child.x = x
  child.y = y
  return parent.addChild(child)
}

const picture = (size = 100) => new Bitmap(plainTexture('#f00', size))

describe('the order of a touch', () => {
  it('ends before the tap', () => {
    add(stage.root, picture(), 'a')
    expect(tap(50, 50)).toEqual(['BEGIN a', 'END a', 'TAP a'])
  })

  it('releases outside and taps the nearest common ancestor when it ends elsewhere', () => {
    const group = add(stage.root, new Group(), 'group')
    add(group, picture(), 'a')
    // Covers x 200 to 300, so the move to 250 leaves a and lands on b. Neither gets the tap; it
    // goes to the group that holds both.
    add(group, picture(), 'b', 200)
    finger('down', 50, 50)
    finger('move', 250, 50)
    finger('up', 250, 50)
    expect(heard).toEqual(['BEGIN a', 'MOVE b', 'END b', 'RELEASE_OUTSIDE a', 'TAP group'])
  })

  it('gives no tap once it was taken over', () => {
    add(stage.root, picture(), 'a')
    finger('down', 50, 50)
    cancelTouch()
    // The second call must add nothing: one CANCEL is expected. END still follows when the finger
    // lifts, but no TAP.
    cancelTouch()
    finger('up', 50, 50)
    expect(heard).toEqual(['BEGIN a', 'CANCEL a', 'END a'])
  })

  it('lets everybody go when the device takes the finger away', () => {
    add(stage.root, picture(), 'a')
    finger('down', 50, 50)
    // The place is of no account here: the stage aborts the touch without passing it on.
    finger('cancel', 0, 0)
    expect(heard).toEqual(['BEGIN a', 'CANCEL a', 'END a'])
  })

  it('knows one finger and the main button only', () => {
    add(stage.root, picture(), 'a')
    // Button 2 is ignored and must not occupy the finger, or the press after it would be lost.
    // Pointer 2 is then ignored in turn, as pointer 1 is still down.
    finger('down', 50, 50, 1, 2)
    finger('down', 50, 50, 1)
    finger('down', 60, 50, 2)
    finger('up', 60, 50, 2)
    finger('up', 50, 50, 1)
    expect(heard).toEqual(['BEGIN a', 'END a', 'TAP a'])
  })

  it('gives no tap to what left the stage meanwhile', () => {
    const a = add(stage.root, picture(), 'a')
    a.once(TouchEvent.BEGIN, () => stage.root.removeChild(a))
    finger('down', 50, 50)
    finger('up', 50, 50)
    expect(heard).not.toContain('TAP a')
  })

  it('taps whoever shows another picture while the finger is down', () => {
    const group = add(stage.root, new Group(), 'group')
    // Buttons that swap pictures do this: the one pressed is gone before the finger lifts, and its
    // successor goes during END. The group outlasts both and must still get the tap.
    const [up, down] = [add(group, picture(), 'up'), picture()]
    up.once(TouchEvent.BEGIN, () => {
      group.removeChild(up)
      add(group, down, 'down')
    })
    down.once(TouchEvent.END, () => group.removeChild(down))
    expect(tap(50, 50)).toContain('TAP group')
  })

  it('lets a capturing listener of the stage stop it first', () => {
    const a = add(stage.root, picture(), 'a')
    a.addEventListener(TouchEvent.TAP, () => heard.push('own listener'))
    const stop = (event: TouchEvent) => event.stopImmediatePropagation()
    // Capturing runs from the stage down, so this comes before the picture's own listener. The
    // entry for TAP is missing too, as the event does not get to bubble.
    stage.addEventListener(TouchEvent.TAP, stop, undefined, true, 10000)
    expect(tap(50, 50)).toEqual(['BEGIN a', 'END a'])
    // The stage outlives this test, and a listener left on it would swallow the taps of later
    // ones.
    stage.removeEventListener(TouchEvent.TAP, stop, undefined, true)
  })

  it('tells the place in the target', () => {
    const a = add(stage.root, picture(), 'a', 10, 20)
    a.scaleX = 0.5
    let place: number[] = []
    a.once(TouchEvent.BEGIN, ({ localX, localY, stageX }: TouchEvent) => (place = [localX, localY, stageX]))
    tap(30, 40)
    // The stage point 30,40 less the position 10,20 is 20,20; the halved x scale turns the 20
    // across into 40 of the picture's own units.
    expect(place).toEqual([40, 20, 30])
  })
})

describe('what a finger meets', () => {
  it('is the topmost visible object that takes touches, opaque or not', () => {
    add(stage.root, picture(), 'low')
    const top = add(stage.root, picture(), 'top')
    // Transparency does not keep touches away; touchEnabled and visible do.
    top.alpha = 0
    expect(hitBy(5, 5)).toBe('top')
    top.touchEnabled = false
    expect(hitBy(5, 5)).toBe('low')
    top.touchEnabled = true
    top.visible = false
    expect(hitBy(5, 5)).toBe('low')
  })

  it('is the group where its children take none', () => {
    const group = add(stage.root, new Group(), 'group')
    const child = add(group, picture(), 'child')
    expect(hitBy(5, 5)).toBe('child')
    group.touchChildren = false
    expect(hitBy(5, 5)).toBe('group')
    group.touchChildren = true
    child.touchEnabled = false
    expect(hitBy(5, 5)).toBe('group')
  })

  it('is what lies below the empty areas of a group that lets touches through', () => {
    add(stage.root, picture(), 'low')
    const group = add(stage.root, new Group(), 'group')
    group.width = group.height = 100
    add(group, picture(10), 'child')
    // Brings the layout up to date, so that the group has its 100 × 100 when it is hit. The child
    // fills just 10 × 10 of it, which leaves 50,50 as an empty area.
    stage.render()
    expect([hitBy(5, 5), hitBy(50, 50)]).toEqual(['child', 'group'])
    group.passThrough = true
    expect([hitBy(5, 5), hitBy(50, 50)]).toEqual(['child', 'low'])
    group.passThrough = false
    // Switching off the group's own touches has the same effect as passThrough: its child can
    // still be hit.
    group.touchEnabled = false
    expect([hitBy(5, 5), hitBy(50, 50)]).toEqual(['child', 'low'])
  })

  it('is cut by windows and masks', () => {
    const group = add(stage.root, new Group(), 'group')
    add(group, picture(), 'child')
    // The window shows the content from x 50 on at the group's origin, 20 wide: 10,10 meets the
    // child at 60,10, while 40,10 lies outside.
    group.scrollRect = new Rect(50, 0, 20, 20)
    expect([hitBy(10, 10), hitBy(40, 10)]).toEqual(['child', 'stage'])
    group.scrollRect = null
    // This mask is in no parent and still cuts. The corner point 5,5 is about 64 from the centre,
    // beyond the radius of 50.
    group.mask = new Shape().circle(50, 50, 50).fill(0)
    expect([hitBy(50, 50), hitBy(5, 5)]).toEqual(['child', 'stage'])
    // A mask may also be an object on the stage, and then its own place counts: this one leaves 80
    // to 100 both ways.
    group.mask = add(stage.root, picture(20), 'mask', 80, 80)
    expect([hitBy(90, 90), hitBy(50, 50)]).toEqual(['child', 'stage'])
  })

  it('is the drawn form of a shape', () => {
    add(stage.root, new Shape().sector(50, 50, 50, 0, 90).fill(0xff0000), 'slice')
    // With y pointing down, 0 to 90 degrees is the lower right quarter. 40,40 lies within the
    // circle's radius but in the opposite quarter, so it misses.
    expect([hitBy(60, 60), hitBy(40, 40)]).toEqual(['slice', 'stage'])
  })
})
