/*
 * Checks where layouts put children and what size their groups take, in numbers that can be worked
 * out by hand. Elements are plain groups of 50 by 20 unless a test says otherwise; the group
 * helper puts them on a shared stage and validates at once, and places reads the result. Later
 * changes are mostly checked by just reading sizes, and the last test runs a whole frame to see
 * the order of events.
 */
import { afterAll, afterEach, beforeAll, describe, expect, it } from 'vitest'
import type { Stage } from '../display/stage'
import { newTestStage } from '../display/testStage'
import { Event } from '../events/event'
import { Label } from '../text/label'
import { callLater, runFrame } from '../time/frame'
import { Group } from './group'
import { HorizontalLayout, type Layout, TileLayout, VerticalLayout } from './layout'
import type { UIElement } from './uiElement'

let stage: Stage
beforeAll(async () => {
  stage = await newTestStage()
})
afterEach(() => stage.root.removeChildren())
afterAll(() => stage.dispose())

type Settings = Partial<
  Pick<UIElement, 'left' | 'right' | 'top' | 'bottom' | 'width' | 'height' | 'x' | 'y'>
> &
  Record<string, unknown>

function element(settings: Settings = {}): Group {
  // Settings come last, so they win over the standard size.
  return Object.assign(new Group(), { width: 50, height: 20 }, settings)
}

function group(layout: Layout | null, children: Group[], settings: Settings = {}): Group {
  const made = Object.assign(new Group(), { layout }, settings)
  for (const child of children) made.addChild(child)
  stage.root.addChild(made)
  // Settles the layout now, so tests can read places without running a frame.
  made.validateNow()
  return made
}

const places = (parent: Group) =>
  (parent.children as readonly Group[]).map(({ x, y, width, height }) => [x, y, width, height])

describe('free layout', () => {
  // Each row gives the settings of one child in a group of 200 by 100, and the x, y, width and
  // height expected. Width and height are unscaled: at scaleX 2 the child shows 100 wide, so x is
  // 50, yet its width stays 50. Mirrored, it reaches to the left of x, so x is 50 for an edge at
  // 0. An anchor of 25 moves x from 75 to 100.
  it.each<[string, Settings, number[]]>([
    ['own place', { x: 5, y: 6 }, [5, 6, 50, 20]],
    ['edges', { right: 10, bottom: 0 }, [140, 80, 50, 20]],
    ['between edges', { left: 10, right: 20, top: 5, bottom: 5 }, [10, 5, 170, 90]],
    ['centres', { horizontalCenter: 10, verticalCenter: 0 }, [85, 40, 50, 20]],
    ['shares', { percentWidth: 50, percentHeight: 100 }, [0, 0, 100, 100]],
    ['between edges with a limit', { left: 0, right: 0, maxWidth: 120 }, [0, 0, 120, 20]],
    ['scaled, centred by what shows', { horizontalCenter: 0, scaleX: 2 }, [50, 0, 50, 20]],
    ['mirrored, at the left edge', { left: 0, scaleX: -1 }, [50, 0, 50, 20]],
    [
      'anchored, centred',
      { horizontalCenter: 0, top: 0, anchorOffsetX: 25, anchorOffsetY: 10 },
      [100, 10, 50, 20],
    ],
  ])('%s', (_name, settings, expected) => {
    expect(places(group(null, [element(settings)], { width: 200, height: 100 }))).toEqual([expected])
  })

  it('reads unset distances as NaN, also after they were cleared', () => {
    const child = element({ left: 3 })
    child.left = Number.NaN
    expect([child.left, child.right, child.horizontalCenter]).toEqual([Number.NaN, Number.NaN, Number.NaN])
  })

  it('measures around its children and follows what moves or grows', () => {
    const child = element({ x: 30 })
    const made = group(null, [child, element({ left: 10, right: 15 })])
    // The first child reaches 30 + 50 = 80; the second asks for 10 + 50 + 15 = 75, so the larger
    // wins.
    expect([made.width, made.height]).toEqual([80, 20])
    child.x = 60
    // Nothing validates in between: reading the size has to bring it up to date.
    expect(made.width).toBe(110)
    child.height = 70
    expect(made.height).toBe(70)
    child.includeInLayout = false
    // Only the second child counts now.
    expect([made.width, made.height]).toEqual([75, 20])
  })
})

describe('lines', () => {
  const line = (Kind: new () => HorizontalLayout | VerticalLayout, settings: object) =>
    Object.assign(new Kind(), settings)

  it('goes on after a negative gap, without what is out of the layout', () => {
    const hidden = element({ includeInLayout: false })
    const made = group(line(HorizontalLayout, { gap: -10, paddingLeft: 5, paddingBottom: 3 }), [
      element(),
      hidden,
      element({ visible: false }),
      element(),
    ])
    // After the padding of 5, each step is 50 - 10 = 40. The element out of the layout stays at 0,
    // while the invisible one keeps its room.
    expect(places(made).map(([x]) => x)).toEqual([5, 0, 45, 85])
    expect([made.width, made.height]).toEqual([135, 23])
  })

  it('places the line and its elements as aligned, and stretches them', () => {
    // A function, because each group needs elements of its own.
    const children = () => [element(), element({ width: 30 })]
    const centred = line(VerticalLayout, { horizontalAlign: 'center', verticalAlign: 'middle', gap: 10 })
    // The column is 20 + 10 + 20 = 50 high, so it starts at 25; each element is centred by its own
    // width.
    expect(places(group(centred, children(), { width: 100, height: 100 }))).toEqual([
      [25, 25, 50, 20],
      [35, 55, 30, 20],
    ])
    const justified = line(VerticalLayout, { horizontalAlign: 'justify', padding: 10 })
    expect(places(group(justified, children(), { width: 100, height: 100 }))).toEqual([
      [10, 10, 80, 20],
      [10, 30, 80, 20],
    ])
  })

  it('shares out what the fixed elements leave', () => {
    const parts = [element(), element({ percentWidth: 100 }), element({ percentWidth: 50 })]
    const made = group(line(HorizontalLayout, { gap: 5 }), parts, { width: 210, height: 20 })
    // Of 210, the fixed 50 and two gaps of 5 leave 150, shared 100 to 50.
    expect(places(made).map(([x, , width]) => [x, width])).toEqual([
      [0, 50],
      [55, 100],
      [160, 50],
    ])
  })
})

describe('tiles', () => {
  const tiles = (settings: object) => Object.assign(new TileLayout(), settings)
  const seven = () => Array.from({ length: 7 }, () => element({ width: 40, height: 30 }))

  // Seven tiles of 40 by 30 in a width of 145. With gaps of 10 three columns fit, as 3 * 40 + 2 *
  // 10 = 140, so the seventh tile opens the third row at y 60. Filled by columns of three, it
  // opens the third column at x 80.
  it.each<[string, object, number, number[]]>([
    ['as many columns as fit', { horizontalGap: 10 }, 3, [0, 60]],
    ['as many as asked for', { requestedColumnCount: 2 }, 4, [0, 90]],
    ['columns first', { orientation: 'columns', requestedRowCount: 3 }, 3, [80, 0]],
  ])('%s', (_name, settings, rows, last) => {
    const layout = tiles(settings)
    const made = group(layout, seven(), { width: 145 })
    expect(layout.rowCount).toBe(rows)
    expect(places(made)[6].slice(0, 2)).toEqual(last)
  })
})

it('gives texts the height that their lines need in the width they get', () => {
  const text = Object.assign(new Label('some words that need a line more'), { size: 20, percentWidth: 100 })
  const next = element()
  const column = new VerticalLayout()
  // The width comes down from the outer group through the column to the text, and only then is the
  // text's height known; it has to travel back up to both groups.
  const made = group(null, [group(column, [text as unknown as Group, next], { left: 0, right: 0 })], {
    width: 105,
  })
  expect(text.width).toBe(105)
  expect(text.height).toBeGreaterThan(35)
  // The next element must stand below all lines, not below a height measured before wrapping.
  expect(next.y).toBe(text.height)
  expect(made.height).toBe(text.height + 20)
})

it('settles everything within one frame, and once more after the deferred calls', () => {
  const inner = element()
  const made = group(null, [group(Object.assign(new HorizontalLayout(), { gap: 4 }), [inner, element()])])
  const seen: number[] = []
  inner.width = 100
  made.addEventListener(Event.RESIZE, () => seen.push(made.width))
  callLater(() => {
    seen.push(made.width)
    inner.width = 10
  })
  runFrame()
  // 100 + 4 + 50 = 154 is reported by RESIZE and is already there for the deferred call. That call
  // shrinks the inner element to 10, and the second pass of the same frame reports 64.
  expect(seen).toEqual([154, 154, 64])
})
