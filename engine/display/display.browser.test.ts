/*
 * Checks the display tree against a real stage in a browser: the order in which objects enter and
 * leave, the arithmetic of points, and what ends up on the screen. Most drawing tests build a
 * small tree under `stage.root`, change it, and compare single pixels read by `colourAt` as
 * 0xRRGGBB, where 0 means that nothing was drawn. One stage serves all tests and its root is
 * emptied before each, so whatever a test creates beyond children of the root, such as textures,
 * it has to give back itself.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { Event } from '../events/event'
import { forgetLeftovers } from '../render/leftovers'
import { Group } from '../ui/group'
import { Bitmap } from '../ui/image'
import { Atlas } from './atlas'
import { DisplayContainer } from './displayContainer'
import { BlurFilter, ColorMatrixFilter } from './filters'
import { Rect } from './geometry'
import { Shape } from './shape'
import type { Stage } from './stage'
import { colourAt, newTestStage, plainTexture } from './testStage'
import { RenderTexture, Texture } from './texture'

let stage: Stage

beforeAll(async () => {
  stage = await newTestStage()
})
beforeEach(() => stage.root.removeChildren())
afterAll(() => stage.dispose())

const red = () => new Bitmap(plainTexture('#f00'))
const box = (colour: number, x: number, y: number, width: number, height: number) =>
  new Shape().rect(x, y, width, height).fill(colour)

describe('coming to the stage and leaving it', () => {
  // Writes down its own coming and going. "enter" comes from the hook and "added" from the event,
  // so the log shows the order between the two as well as the order between objects.
  class Probe extends DisplayContainer {
    constructor(
      private readonly log: string[],
      name: string,
      private readonly onEnter?: () => void,
    ) {
      super()
      this.name = name
      this.addEventListener(Event.ADDED_TO_STAGE, () => log.push(`added ${name}`))
      this.addEventListener(Event.REMOVED_FROM_STAGE, () => log.push(`removed ${name}`))
    }
    protected override onAddToStage() {
      super.onAddToStage()
      this.log.push(`enter ${this.name}`)
      // Runs inside the hook, while the rest of the subtree may not have entered yet. Tests use it
      // to look at the tree, to change it or to throw at just that moment.
      this.onEnter?.()
    }
  }

  it('runs parents before children, in display order, with the stage known everywhere', () => {
    const log: string[] = []
    const last = new Probe(log, 'c')
    // Asked while `a` enters, before `c` has had its turn: the stage is set on the whole subtree
    // before the first hook runs. An expectation that fails here is collected like any failing
    // hook and thrown by `addChild` at the end.
    const root = new Probe(log, 'a', () => expect(last.stage).toBe(stage))
    root.addChild(new Probe(log, 'b'))
    root.addChild(last)
    stage.root.addChild(root)
    expect(log).toEqual(['enter a', 'added a', 'enter b', 'added b', 'enter c', 'added c'])
    // Shortened in place, because the probes hold this very array; a new one would stay empty
    // while they went on writing to the old.
    log.length = 0
    stage.root.removeChild(root)
    expect(log).toEqual(['removed a', 'removed b', 'removed c'])
    expect([root.stage, last.stage]).toEqual([null, null])
  })

  it('does not enter what a hook took away, and enters once what a hook added', () => {
    const log: string[] = []
    const doomed = new Probe(log, 'doomed')
    const late = new Probe(log, 'late')
    const sibling = new Probe(log, 'sibling')
    const root: Probe = new Probe(log, 'root', () => {
      root.removeChild(doomed)
      // `sibling` has its stage but has not entered yet, so adding `late` only puts it in place.
      // The walk that reaches `sibling` afterwards takes its children along, which is why `late`
      // enters once and not twice. `doomed` is gone before the children of `root` are listed.
      sibling.addChild(late)
    })
    root.addChild(doomed)
    root.addChild(sibling)
    stage.root.addChild(root)
    expect(log.filter((line) => line.startsWith('enter'))).toEqual([
      'enter root',
      'enter sibling',
      'enter late',
    ])
  })

  it('only moves a child that is added again to its parent', () => {
    const log: string[] = []
    const child = new Probe(log, 'child')
    stage.root.addChild(child)
    stage.root.addChild(red())
    log.length = 0
    // The child is at 0 of two. `addChild` asks for index 2, which is cut to 1 because the parent
    // stays the same, and the call ends in `setChildIndex` without any hook or event.
    stage.root.addChild(child)
    expect(log).toEqual([])
    expect(stage.root.getChildIndex(child)).toBe(1)
  })

  it('lets everybody come and go though some fail at it', () => {
    const log: string[] = []
    const fail = () => {
      throw new Error('broken view')
    }
    const root = new DisplayContainer()
    const broken = root.addChild(new Probe(log, 'broken', fail))
    // A second listener, after the one of the probe itself: "removed broken" is logged first, then
    // this one throws. Entering fails in the hook instead, so both ways of failing are covered.
    broken.addEventListener(Event.REMOVED_FROM_STAGE, fail)
    root.addChild(new Probe(log, 'next'))
    expect(() => stage.root.addChild(root)).toThrow('broken view')
    expect(() => stage.root.removeChild(root)).toThrow('broken view')
    expect(log).toEqual([
      'enter broken',
      'added broken',
      'enter next',
      'added next',
      'removed broken',
      'removed next',
    ])
    // The error comes out of `removeChild` only after the child was taken out, so the tree is in
    // order although the call threw.
    expect([stage.root.numChildren, root.stage, broken.stage]).toEqual([0, null, null])
  })

  it('hands a child over to another container without its leaving', () => {
    const log: string[] = []
    const [view, layer] = [new Group(), new DisplayContainer()]
    const part = view.addChild(Object.assign(new Probe(log, 'part'), { width: 40, height: 10 }))
    part.addChild(Object.assign(red(), { x: 30 }))
    for (const each of [view, layer]) stage.root.addChild(each)
    layer.x = 100
    log.length = 0
    // Measured before the move as well, so that a width kept from this time would show up as 40
    // further down, where the emptied view has to give 0.
    expect(view.width).toBe(40)
    layer.adopt(part)
    expect([log.length, view.numChildren, view.width]).toEqual([0, 0, 0])
    // The picture stands at 30 within `part`. In `view` it covers stage x 35; in `layer`, which
    // stands at 100, the same spot is 135.
    expect([35, 135].map((x) => colourAt(stage, x, 5))).toEqual([0, 0xff0000])
    view.adopt(part, 0)
    expect([log, colourAt(stage, 35, 5)]).toEqual([[], 0xff0000])
    // Without a former parent there is nothing to take over, so `adopt` falls back to adding, and
    // the hooks run as usual.
    layer.adopt(new Probe(log, 'new'))
    expect(log).toEqual(['enter new', 'added new'])
    // `view` contains `part`, so this would close a circle. `adopt` leaves such a case to
    // `addChildAt`, which throws.
    expect(() => part.adopt(view)).toThrow()
  })

  it('refuses to put an object into itself', () => {
    const outer = new DisplayContainer()
    const inner = new DisplayContainer()
    outer.addChild(inner)
    // The check comes before the child is taken from its former parent, so a refused call leaves
    // the tree as it was.
    expect(() => inner.addChild(outer)).toThrow()
  })
})

describe('points', () => {
  it('are right at once with anchors, rotation, scale and skew', () => {
    const outer = stage.root.addChild(new DisplayContainer())
    outer.x = 100
    outer.scaleX = 2
    const inner = outer.addChild(new DisplayContainer())
    inner.x = 10
    inner.y = 20
    inner.anchorOffsetX = 5
    inner.rotation = 90
    // The anchor turns (6, 0) into (1, 0), the quarter turn makes it (0, 1), and the place of
    // `inner` makes it (10, 21). Then `outer` doubles x and adds 100, which gives (120, 21).
    const point = inner.toGlobal(6, 0)
    expect(point.x).toBeCloseTo(120)
    expect(point.y).toBeCloseTo(21)
    // With skew on top only the way there and back is compared: `toLocal` has to undo whatever
    // `toGlobal` did.
    inner.skewX = 30
    const there = inner.toGlobal(7, 9)
    const back = inner.toLocal(there.x, there.y)
    expect([back.x, back.y]).toEqual([expect.closeTo(7), expect.closeTo(9)])
  })

  it('keep their place when a matrix is read and written back', () => {
    const object = new DisplayContainer()
    // A mirrored matrix can be taken apart into rotation, scale and skew in more than one way. So
    // the test compares a mapped point and the place of the object, and leaves the single values
    // alone.
    Object.assign(object, { x: 3, y: 4, anchorOffsetX: 10, anchorOffsetY: 2, rotation: 30, scaleX: -2 })
    const before = object.toGlobal(1, 1)
    const { matrix } = object
    object.matrix = matrix
    const after = object.toGlobal(1, 1)
    expect([after.x, after.y]).toEqual([expect.closeTo(before.x), expect.closeTo(before.y)])
    expect([object.x, object.y]).toEqual([expect.closeTo(3), expect.closeTo(4)])
  })

  it('let setters be taken over on one object and given back', () => {
    const object = red()
    const writes: number[] = []
    // An own property hides the accessor of the class on this one object. Writes then reach only
    // the replacement, so the object stays at 0 for `toGlobal`, and reading 7 from the getter must
    // not mislead it either. Deleting the own property uncovers the accessor again, hence
    // `configurable`.
    Object.defineProperty(object, 'x', { configurable: true, get: () => 7, set: (x) => writes.push(x) })
    object.x = 50
    expect(writes).toEqual([50])
    expect(object.toGlobal(0, 0).x).toBe(0)
    delete (object as any).x
    object.x = 50
    expect(object.toGlobal(0, 0).x).toBe(50)
  })
})

describe('drawing', () => {
  it('follows an object that only goes elsewhere, also back from nowhere', () => {
    const picture = stage.root.addChild(Object.assign(red(), { scaleX: 2, anchorOffsetX: 5 }))
    const left = () => [0, 10, 20, 30, 40].find((x) => colourAt(stage, x + 1, 1)) ?? -1
    // The anchor of 5 counts double under the scale, so the left edge lies 10 before the given x:
    // 10 gives 0, 30 gives 20. Not a number and a place far away show nothing, and the last step
    // proves that the picture comes back from there.
    const seen = [10, 30, Number.NaN, 1e9, 20].map((x) => {
      picture.placeAt(x, 0)
      return left()
    })
    expect(seen).toEqual([0, 20, -1, -1, 10])
  })

  // The same steps for a plain parent, one that is drawn apart and one that is cached, since all
  // three must show the same pixels after a move.
  it.each([{}, { drawnApart: true }, { cached: true }])(
    'takes all inside along when a group goes elsewhere, with their own news: %o',
    (kind) => {
      const home = stage.root.addChild(new DisplayContainer())
      Object.assign(home, { scaleX: 2, ...kind })
      const group = home.addChild(new DisplayContainer())
      const [still, dressed, moved] = [red(), red(), red()].map((picture) => group.addChild(picture))
      dressed.x = 10
      moved.x = 20
      const seen = (...places: number[]) => places.map((x) => colourAt(stage, x, 5))
      expect(seen(5, 25, 45, 65)).toEqual([0xff0000, 0xff0000, 0xff0000, 0])
      dressed.texture = plainTexture('#0f0')
      moved.x = 30
      // Moved in the same frame in which two children changed. With the parent's scale of 2 the
      // group begins at 100: red from 100, green from 120, a gap from 140, and the moved picture
      // from 160.
      group.placeAt(50, 0)
      expect(seen(95, 105, 125, 145, 165)).toEqual([0, 0xff0000, 0x00ff00, 0, 0xff0000])
      home.x = 100
      still.visible = false
      // The parent stands at 100 and the group at 100 within it, doubled, so the group begins at
      // 300. The hidden picture leaves 305 empty, green follows at 320 and red at 360.
      group.placeAt(100, 0)
      expect(seen(305, 325, 365, 125)).toEqual([0, 0x00ff00, 0xff0000, 0])
    },
  )

  it('places, turns and stretches pictures', () => {
    const picture = stage.root.addChild(red())
    picture.x = 100
    picture.y = 50
    expect([colourAt(stage, 105, 55), colourAt(stage, 115, 55)]).toEqual([0xff0000, 0])
    // Setting the width stretches the picture without touching its scale. That is why the anchor
    // of 20 below is the right edge: after half a turn the picture covers 100 to 120 in x and lies
    // above y 50.
    picture.width = 20
    expect([colourAt(stage, 115, 55), colourAt(stage, 125, 55)]).toEqual([0xff0000, 0])
    picture.anchorOffsetX = 20
    picture.rotation = 180
    expect([colourAt(stage, 115, 45), colourAt(stage, 95, 45)]).toEqual([0xff0000, 0])
  })

  it('follows the display order', () => {
    const low = stage.root.addChild(box(0xff0000, 0, 0, 10, 10))
    stage.root.addChild(box(0x00ff00, 0, 0, 10, 10))
    expect(colourAt(stage, 5, 5)).toBe(0x00ff00)
    stage.root.setChildIndex(low, 1)
    expect(colourAt(stage, 5, 5)).toBe(0xff0000)
    low.name = 'a'
    // Longer names go first, so the named object returns to the bottom and green covers it again.
    stage.root.sortChildren((a, b) => b.name.length - a.name.length)
    expect(colourAt(stage, 5, 5)).toBe(0x00ff00)
  })

  it('shows only the window of a scroll rectangle, at the place of the object', () => {
    const group = stage.root.addChild(new DisplayContainer())
    group.x = 100
    group.addChild(box(0xff0000, 0, 0, 50, 10))
    group.addChild(box(0x0000ff, 50, 0, 50, 10))
    // The window begins at 40, and that point now stands where the object does, at 100. Red from
    // 40 to 50 shows at 100 to 110, blue from 50 to 60 at 110 to 120, and nothing on either side.
    group.scrollRect = new Rect(40, 0, 20, 10)
    expect([95, 105, 115, 125].map((x) => colourAt(stage, x, 5))).toEqual([0, 0xff0000, 0x0000ff, 0])
    expect(group.toGlobal(40, 0).x).toBe(100)
    // What lies across the edges may stay, and takes no touches all the same.
    group.cutsOff = false
    expect([colourAt(stage, 95, 5), !!group.hit(95, 5), !!group.hit(105, 5)]).toEqual([0xff0000, false, true])
    group.cutsOff = true
    expect(colourAt(stage, 95, 5)).toBe(0)
    group.scrollRect = null
    expect(colourAt(stage, 125, 5)).toBe(0xff0000)
  })

  // The masks are given as functions because the table is read while tests are collected, before
  // `beforeAll` has made the stage.
  it.each([
    ['a rectangle', () => new Rect(5, 0, 10, 10)],
    ['a drawn shape', () => box(0xffffff, 5, 0, 10, 10)],
    [
      'a picture',
      () => {
        // Black on purpose: the red below still shows through, so it is the opacity of a mask
        // picture that counts and not its brightness.
        const picture = new Bitmap(plainTexture('#000'))
        picture.x = 5
        return picture
      },
    ],
  ])('masks by %s', (_name, mask) => {
    const target = stage.root.addChild(box(0xff0000, 0, 0, 20, 10))
    target.mask = mask()
    const look = () => [2, 10, 18].map((x) => colourAt(stage, x, 5))
    expect(look()).toEqual([0, 0xff0000, 0])
    target.mask = null
    expect(look()).toEqual([0xff0000, 0xff0000, 0xff0000])
  })

  it('masks in own pixels, however much a picture is stretched', () => {
    const target = stage.root.addChild(new Bitmap(plainTexture('#f00', 10)))
    target.width = 40
    const mask = box(0xffffff, 10, 0, 10, 10)
    target.mask = mask
    const look = () => [5, 15, 25].map((x) => colourAt(stage, x, 5))
    // The mask covers 10 to 20 in the units of the stretched picture. Were it stretched fourfold
    // along with the bitmap, it would begin at 40 and all three spots would be empty.
    expect(look()).toEqual([0, 0xff0000, 0])
    target.mask = new Rect(20, 0, 10, 10)
    expect(look()).toEqual([0, 0, 0xff0000])
    // In the tree, a mask stands where its own parent puts it.
    target.mask = mask
    stage.root.addChild(mask).x = -10
    expect(look()).toEqual([0xff0000, 0, 0])
    stage.root.removeChild(mask)
    // The mask kept its x of -10 when it left the tree, and is now placed relative to the target
    // again: 10 for the target, -10 for the mask and 10 for its drawing put the window at 10 to
    // 20.
    target.x = 10
    expect(look()).toEqual([0, 0xff0000, 0])
  })

  it('masks by an object of the tree, which is not drawn itself', () => {
    const target = stage.root.addChild(box(0xff0000, 0, 0, 20, 20))
    const group = stage.root.addChild(new DisplayContainer())
    const mask = group.addChild(new Bitmap(plainTexture('#fff')))
    group.x = 10
    target.mask = mask
    expect([5, 15, 25].map((x) => colourAt(stage, x, 5))).toEqual([0, 0xff0000, 0])
    target.mask = null
    // No longer a mask, the white picture is drawn like any other object, and its group lies above
    // the target.
    expect(colourAt(stage, 15, 5)).toBe(0xffffff)
  })

  it('colours by a matrix', () => {
    const target = stage.root.addChild(box(0xff0000, 0, 0, 20, 20))
    const grey = [0.3, 0.6, 0, 0, 0]
    target.filters = [new ColorMatrixFilter([...grey, ...grey, ...grey, 0, 0, 0, 1, 0])]
    // Each colour takes 0.3 of red: 0.3 * 255 = 76.5, which shows as 76, or 0x4c, in all three
    // channels.
    expect(colourAt(stage, 5, 5)).toBe(0x4c4c4c)
    target.filters = null
    expect(colourAt(stage, 5, 5)).toBe(0xff0000)
  })

  it('blurs without darkening the edges, and follows changes inside', () => {
    const group = stage.root.addChild(new DisplayContainer())
    group.addChild(box(0xff0000, 0, 0, 100, 100))
    const right = group.addChild(box(0x0000ff, 50, 0, 50, 100))
    group.filters = [new BlurFilter(8, 8)]
    const reds = () => [0, 48, 52, 97].map((x) => colourAt(stage, x, 0) >> 16)
    // The border between red and blue is at 50, so 48 and 52 are mixtures, while the outer edges
    // keep their full colour. A precision of -1.5 allows about 16 either way.
    expect(reds()).toEqual([255, expect.closeTo(140, -1.5), expect.closeTo(115, -1.5), 0])
    right.visible = false
    expect(Math.min(...reds())).toBeGreaterThan(245)
    group.filters = null
    right.visible = true
    expect(reds()).toEqual([255, 255, 0, 0])
  })

  it('keeps a cached group as one picture with holes, until something inside changes', () => {
    stage.root.addChild(box(0x0000ff, 0, 0, 100, 100))
    const dim = stage.root.addChild(new DisplayContainer())
    dim.addChild(box(0xff0000, 0, 0, 100, 100))
    const hole = dim.addChild(box(0xffffff, 0, 0, 10, 10))
    hole.blendMode = 'erase'
    dim.cached = true
    // The hole erases only within the group's own picture, so the blue square behind it shows
    // through unharmed.
    expect([colourAt(stage, 5, 5), colourAt(stage, 55, 5)]).toEqual([0x0000ff, 0xff0000])
    hole.x = 50
    expect([colourAt(stage, 5, 5), colourAt(stage, 55, 5)]).toEqual([0xff0000, 0x0000ff])
  })

  it('shows a cached group where it stands, whatever happened to it meanwhile', () => {
    const holder = stage.root.addChild(new DisplayContainer())
    holder.drawnApart = true
    const cached = holder.addChild(new DisplayContainer())
    const inside = cached.addChild(box(0xff0000, 0, 0, 10, 10))
    cached.cached = true
    const look = () => [5, 25, 45].map((x) => colourAt(stage, x, 5))
    expect(look()).toEqual([0xff0000, 0, 0])
    cached.x = 20
    inside.y = 1
    expect(look()).toEqual([0, 0xff0000, 0])
    cached.x = 0
    expect(look()).toEqual([0xff0000, 0, 0])
    // Moved while its parent is invisible, so no frame shows the new place at once. It has to be
    // right as soon as the parent comes back.
    holder.alpha = 0
    cached.x = 40
    expect(look()).toEqual([0, 0, 0])
    holder.alpha = 1
    expect(look()).toEqual([0, 0, 0xff0000])
  })

  it('draws a group apart only while it is on the stage: the renderer forgets no other', () => {
    const holder = new DisplayContainer()
    const inner = holder.addChild(new DisplayContainer())
    inner.drawnApart = true
    inner.addChild(red())
    const isApart = () => {
      const shown = colourAt(stage, 5, 5) === 0xff0000
      return [shown, !!inner.node.renderGroup]
    }
    // The holder comes and goes here, not the inner group itself, so the group must notice by
    // entering and leaving the stage along with its parent. Two rounds show that it is set apart
    // anew each time.
    const seen = [isApart()]
    for (const _ of [1, 2]) {
      stage.root.addChild(holder)
      seen.push(isApart())
      stage.root.removeChild(holder)
      seen.push(isApart())
    }
    const [away, there] = [
      [false, false],
      [true, true],
    ]
    expect(seen).toEqual([away, there, away, there, away])
  })

  it('leaves a single picture where it stands when that is cached, and when it no longer is', () => {
    const picture = stage.root.addChild(red())
    picture.x = 20
    const look = () => [5, 25, 45].map((x) => colourAt(stage, x, 5))
    for (const cached of [false, true, false]) {
      picture.cached = cached
      expect(look()).toEqual([0, 0xff0000, 0])
    }
  })

  it.each([
    ['picture', () => red()],
    ['stretched picture', () => Object.assign(red(), { scale9Grid: new Rect(1, 1, 2, 2) })],
  ])(
    'shows a single greyed %s as it is, though its box faded in or grew when it was first kept',
    (_, make) => {
      const grey = [0.3, 0.6, 0, 0, 0]
      const small = { scaleX: 0.02, scaleY: 0.02 }
      for (const first of [{ alpha: 0 }, { alpha: 0.1 }, { scaleX: 0, scaleY: 0 }, small]) {
        const holder = stage.root.addChild(new DisplayContainer())
        const picture = holder.addChild(make())
        picture.filters = [new ColorMatrixFilter([...grey, ...grey, ...grey, 0, 0, 0, 1, 0])]
        picture.cached = true
        Object.assign(holder, first)
        // Makes the picture be drawn and kept while its holder is faint or tiny. Had that state
        // gone into the kept picture, the colours after the next change would be too dark or
        // blurred: half opacity must give 0x26, half of 0x4c, and full opacity 0x4c.
        colourAt(stage, 5, 5)
        Object.assign(holder, { alpha: 0.5, scaleX: 1, scaleY: 1 })
        expect(colourAt(stage, 5, 5)).toBe(0x262626)
        holder.alpha = 1
        expect(colourAt(stage, 5, 5)).toBe(0x4c4c4c)
        stage.root.removeChild(holder)
      }
    },
  )
})

describe('textures', () => {
  it('share a bitmap between frames, and a released one never breaks the drawing', () => {
    const before = Texture.liveCount
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = 20
    const pen = canvas.getContext('2d')!
    pen.fillStyle = '#0f0'
    // Only the right half is painted, so a frame that showed the wrong part of the sheet would
    // come out empty.
    pen.fillRect(10, 0, 10, 20)
    const sheet = Texture.fromImage(canvas)
    const frame = sheet.frame(10, 0, 10, 10)
    const picture = stage.root.addChild(new Bitmap(frame))
    expect(colourAt(stage, 5, 5)).toBe(0x00ff00)
    sheet.dispose()
    expect([frame.bitmap, Texture.liveCount]).toEqual([null, before])
    expect(colourAt(stage, 5, 5)).toBe(0)
    // Moving it makes the object be drawn anew with its released texture, which must give nothing
    // rather than an error.
    picture.x = 3
    expect(colourAt(stage, 5, 5)).toBe(0)
  })

  describe('shown small', () => {
    /** Three black columns, then a white one. */
    const lines = (pen: CanvasRenderingContext2D) => {
      for (let x = 0; x < 200; x++) {
        pen.fillStyle = x % 4 < 3 ? '#000' : '#fff'
        pen.fillRect(x, 0, 1, 200)
      }
    }
    const brightness = (texture: Texture) => {
      const picture = stage.root.addChild(new Bitmap(texture))
      // At a quarter of the size one stage pixel covers four columns, three black and one white.
      // Their mean is 255 / 4, about 64; picking single columns without smoothing can hit black
      // throughout and give 0. The lines are grey in all channels, so blue alone is enough.
      picture.scaleX = picture.scaleY = 0.25
      const blue = colourAt(stage, 25, 25) & 255
      stage.root.removeChild(picture)
      return blue
    }

    it('keep fine lines, if told so', () => {
      const canvas = document.createElement('canvas')
      canvas.width = canvas.height = 200
      lines(canvas.getContext('2d')!)
      const [rough, smooth] = [Texture.fromImage(canvas), Texture.fromImage(canvas)]
      smooth.smoothWhenSmall()
      expect(brightness(rough)).toBe(0)
      expect(brightness(smooth)).toBeCloseTo(64, -1)
      for (const texture of [rough, smooth]) texture.dispose()
    })

    it('keep those that the program draws itself', () => {
      const canvas = document.createElement('canvas')
      canvas.width = canvas.height = 200
      lines(canvas.getContext('2d')!)
      const [source, copy] = [Texture.fromImage(canvas), new RenderTexture()]
      // Set before anything is drawn, so the smoothing must also hold for content that comes
      // later.
      copy.smoothWhenSmall()
      copy.draw(new Bitmap(source))
      expect(brightness(copy)).toBeCloseTo(64, -1)
      for (const texture of [source, copy]) texture.dispose()
    })

    it('keep those that come later to a shared picture', () => {
      const atlas = new Atlas(1024, 1024, 1024, true)
      const first = atlas.draw(200, 200, lines)!
      // Reading the brightness shows the shared page once before the second drawing is added. Both
      // places round up to 208 by 208 and fit on one page, and 43,264 pixels are less than a
      // quarter of it, so the second can go to the graphics card as a single part. The smoothing
      // has to follow that as well.
      expect(brightness(first.texture)).toBeCloseTo(64, -1)
      const second = atlas.draw(200, 200, lines)!
      expect(brightness(second.texture)).toBeCloseTo(64, -1)
      for (const place of [first, second]) atlas.release(place)
    })
  })

  it('take a part of the stage at a scale, whatever place and visibility the object has', () => {
    const group = stage.root.addChild(new DisplayContainer())
    group.x = 300
    group.visible = false
    group.addChild(box(0xff0000, 0, 0, 20, 20))
    group.addChild(box(0x00ff00, 20, 0, 20, 20))
    const texture = new RenderTexture()
    expect(texture.draw(group, new Rect(10, 0, 20, 20), 0.5)).toBe(true)
    expect([texture.width, texture.height]).toEqual([10, 10])
    const pixels = texture.pixels()
    // Four bytes a pixel, ten pixels a row: the first pixel and the last of the top row. The part
    // from 10 to 30 holds ten units of red and ten of green, five pixels each at half scale.
    expect([...pixels.slice(0, 4), ...pixels.slice(9 * 4, 40)]).toEqual([255, 0, 0, 255, 0, 255, 0, 255])
    group.visible = true
    expect(colourAt(stage, 305, 5)).toBe(0xff0000)
    texture.dispose()
    expect(texture.draw(group)).toBe(false)
  })

  it('tell whether a point of an object shows', () => {
    const ring = stage.root.addChild(new Bitmap(plainTexture('#f00')))
    const figure = stage.root.addChild(new DisplayContainer())
    figure.addChild(ring)
    figure.addChild(red()).x = 30
    figure.x = 200
    expect(figure.hitTest(205, 5, true)).toBe(true)
    expect(figure.hitTest(215, 5)).toBe(true)
    // The point is 15 within the figure, in the gap between the pictures at 0 and 30. It lies in
    // the box around both, which is enough for the plain test, but no pixel shows there.
    expect(figure.hitTest(215, 5, true)).toBe(false)
  })
})

it('gives back the memory behind blurred objects and own pictures with them', () => {
  const print = new RenderTexture()
  print.draw(red(), new Rect(0, 0, 20, 20))
  const blurred = new Bitmap(print)
  blurred.filters = [new BlurFilter(4, 4)]
  stage.root.addChild(blurred)
  stage.render()
  // Held on to before the picture is disposed of, so that the same node and source can be
  // questioned afterwards.
  const { node } = blurred
  const { source } = print.drawn
  // The renderer keeps its buffers for a picture until it hears of its end.
  expect([node.isCachedAsTexture, source.listenerCount('destroy')]).toEqual([true, 1])
  stage.root.removeChild(blurred)
  print.dispose()
  expect([node.renderGroup, source.listenerCount('destroy')]).toEqual([null, 0])
  stage.root.addChild(blurred)
  expect(node.isCachedAsTexture).toBe(true)
})

it('draws as before what comes back after the leftovers of former frames were let go', () => {
  const kept = stage.root.addChild(new DisplayContainer())
  const clipped = kept.addChild(new DisplayContainer())
  clipped.addChild(red())
  clipped.mask = new Rect(0, 0, 5, 5)
  kept.cached = true
  stage.root.addChild(box(0x00ff00, 20, 0, 10, 10))
  const colours = () => [2, 8, 25].map((x) => colourAt(stage, x, 2))
  expect(colours()).toEqual([0xff0000, 0, 0x00ff00])
  // Twice, since the first return builds anew what was let go, and that has to survive being let
  // go as well.
  for (let time = 0; time < 2; time++) {
    stage.root.removeChild(kept)
    expect(colours()).toEqual([0, 0, 0x00ff00])
    forgetLeftovers(stage.node)
    stage.root.addChild(kept)
    expect(colours()).toEqual([0xff0000, 0, 0x00ff00])
  }
})

it('lets change what was drawn into a picture while its layer was hidden', () => {
  const layer = stage.root.addChild(new DisplayContainer())
  const view = layer.addChild(new DisplayContainer())
  const part = view.addChild(red())
  expect(colourAt(stage, 2, 2)).toBe(0xff0000)
  layer.visible = false
  stage.render()
  const print = new RenderTexture()
  print.draw(view, new Rect(0, 0, 20, 20))
  stage.render()
  forgetLeftovers(stage.node)
  // The view was last drawn into the picture and not on the stage, and what that drawing left
  // behind is gone by now. Changing a child must still work, and must show at the new place once
  // the layer is visible.
  part.x = 30
  expect(colourAt(stage, 32, 2)).toBe(0)
  layer.visible = true
  expect(colourAt(stage, 32, 2)).toBe(0xff0000)
  print.dispose()
})

it('lets change what was drawn into a picture without standing on the stage', () => {
  const view = new DisplayContainer()
  const shape = view.addChild(new Shape())
  const fill = () => shape.rect(0, 0, 9, 9).fill(0xff0000)
  fill()
  const print = new RenderTexture()
  print.draw(view, new Rect(0, 0, 20, 20))
  forgetLeftovers(stage.node)
  // Fills the same shape again after the leftovers of its first drawing were let go, while it has
  // still never been on the stage.
  fill()
  stage.root.addChild(view)
  expect(colourAt(stage, 2, 2)).toBe(0xff0000)
  print.dispose()
})

it('goes on drawing after the graphics context was lost', async () => {
  stage.root.addChild(red())
  const cached = stage.root.addChild(new DisplayContainer())
  cached.addChild(box(0x00ff00, 20, 0, 10, 10))
  // The picture of a cached group is made on the graphics card and is lost with the context, so it
  // has to be drawn again from its children.
  cached.cached = true
  const told = vi.fn()
  stage.once(Event.PICTURES_LOST, told)
  expect([colourAt(stage, 5, 5), colourAt(stage, 25, 5)]).toEqual([0xff0000, 0x00ff00])
  const gl = stage.canvas.getContext('webgl2')!
  // Fetched while the context is alive, since a lost one hands out no extensions.
  const loss = gl.getExtension('WEBGL_lose_context')!
  const restored = new Promise((done) => stage.canvas.addEventListener('webglcontextrestored', done))
  loss.loseContext()
  // The browser reports the loss later, not within `loseContext`, and it refuses to restore until
  // that event has been handled. The frame after the wait checks that rendering without a context
  // does not throw.
  await new Promise((done) => setTimeout(done, 50))
  stage.render()
  loss.restoreContext()
  await restored
  expect([colourAt(stage, 5, 5), colourAt(stage, 25, 5)]).toEqual([0xff0000, 0x00ff00])
  expect(told).toHaveBeenCalledOnce()
})
