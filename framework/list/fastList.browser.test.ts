/*
 * Checks `FastList` on a real stage: rows made and reused while scrolling, changes of the
 * collection, the shared layers, the grid, taps and selection. `newList` puts a list into a
 * scroller and runs one frame, after which a test changes something, runs another frame and
 * compares the rows in use with positions worked out by hand. Rows note each binding in `bound`,
 * which is emptied before every test. Changes show only after a frame, so `finger.frames` has to
 * come before the expectations that depend on layout.
 */
import fc from 'fast-check'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ArrayCollection } from '../../engine/data/arrayCollection'
import type { DisplayContainer } from '../../engine/display/displayContainer'
import { plainTexture } from '../../engine/display/testStage'
import { Event } from '../../engine/events/event'
import { Label } from '../../engine/text/label'
import { Bitmap } from '../../engine/ui/image'
import { type Layout, TileLayout, VerticalLayout } from '../../engine/ui/layout'
import { ItemTapEvent } from '../../engine/ui/lists'
import { Scroller } from '../../engine/ui/scroller'
import { Skin } from '../../engine/ui/skin'
import { finger, stage } from '../../engine/ui/testing'
import { FastItem } from './fastItem'
import { FastList } from './fastList'

/**
 * Ids in the order in which rows were given their data, repeated when a row is bound again.
 */
let bound: number[] = []
beforeEach(() => {
  bound = []
})

interface Ware {
  id: number
  height?: number
}

/**
 * Ids equal indices, which `tops` relies on.
 */
const wares = (count: number): Ware[] => Array.from({ length: count }, (_, id) => ({ id }))

/** A back, a centred name over it, and an icon. */
class WareSkin extends Skin {
  constructor() {
    super()
    this.width = 300
    this.height = 100
    this.back = new Bitmap(plainTexture('#345', 300, 100))
    this.title = Object.assign(new Label(), { horizontalCenter: 0, size: 20 })
    this.icon = Object.assign(new Bitmap(plainTexture('#a33')), { x: 20, y: 5 })
    this.elements = [this.back, this.title, this.icon]
    this.partNames = ['title', 'icon']
  }
}

class Row extends FastItem {
  declare title: Label
  declare icon: Bitmap
  /**
   * A ware without a height leaves the row's height as it stands, so a reused row is not set back
   * to 100 here.
   */
  override onDataUpdate({ id, height }: Ware) {
    bound.push(id)
    this.title.text = `ware ${id}`
    if (height) this.height = height
  }
}

function newList(
  data: Ware[],
  layout: Layout = Object.assign(new VerticalLayout(), { paddingTop: 10, gap: 5, paddingBottom: 10 }),
) {
  const list = Object.assign(new FastList(), { itemRenderer: Row, itemRendererSkinName: WareSkin, layout })
  list.dataProvider = new ArrayCollection(data)
  // The view is 500 high. With rows of 100, a gap of 5 and a padding of 10, that shows five rows
  // at the top.
  stage.root.addChild(Object.assign(new Scroller(), { width: 620, height: 500, viewport: list }))
  finger.frames(1)
  return list
}

/** Ids and tops of the rows in use. */
const shown = (list: FastList) =>
  [...list._indexToRenderer.values()].map(({ data, y }) => [data.id, y]).sort(([a], [b]) => a - b)
/**
 * Holds only for rows of height 100 whose ids are their indices: id 4 lies at 430, id 5 would lie
 * at 535 and out of view.
 */
const tops = (ids: number[]) => ids.map((id) => [id, 10 + id * 105])

describe('a long list', () => {
  it('makes rows for what is in view, and knows how long it is', () => {
    const list = newList(wares(100))
    expect(shown(list)).toEqual(tops([0, 1, 2, 3, 4]))
    expect(list.contentHeight).toBe(10 + 100 * 105 - 5 + 10)
    // Five rows may be bound more than once while sizes settle, but nowhere near a hundred times.
    expect(bound.length).toBeLessThan(12)
  })

  it('follows scrolling, binding nothing while the same rows are in view', () => {
    const list = newList(wares(100))
    bound = []
    // The first row begins at 10 and the sixth at 535, so a view from 9 to 509 still holds the
    // same five.
    list.scrollV = 9
    finger.frames(1)
    expect(bound).toEqual([])
    for (let i = 0; i < 40; i++) {
      list.scrollV += 50
      finger.frames(1)
    }
    // The steps end at 2009. Row 19 reaches down to 2105 and row 23 begins at 2425; further rows
    // may be kept, hence no exact match.
    expect(shown(list)).toEqual(expect.arrayContaining(tops([19, 20, 21, 22, 23])))
    // A jump over some seventy rows that were never in view, whose places the list has to know all
    // the same.
    list.scrollV = list.contentHeight - 500
    finger.frames(1)
    expect(shown(list)).toEqual(tops([95, 96, 97, 98, 99]))
    list.scrollV = 0
    finger.frames(1)
    expect(shown(list)).toEqual(tops([0, 1, 2, 3, 4]))
    // Rows that left the view are used again.
    expect(list._freeRenderers.length).toBeLessThan(4)
  })

  it('places rows of different heights one below the other, also after one grew', () => {
    const data = wares(30).map((ware) => ({ ...ware, height: 50 + (ware.id % 3) * 40 }))
    const list = newList(data)
    const below = () => {
      // The map keeps the order of insertion, not of indices, so neighbours are found only after
      // sorting.
      const rows = [...list._indexToRenderer.values()].sort((a, b) => a.itemIndex - b.itemIndex)
      return rows.slice(1).map((row, i) => row.y - rows[i].y - rows[i].height)
    }
    expect(new Set(below())).toEqual(new Set([5]))
    // The ware is changed in place, which the list cannot notice until the collection announces
    // the update.
    data[1].height = 300
    list.dataProvider!.update(data[1])
    finger.frames(1)
    expect(new Set(below())).toEqual(new Set([5]))
    list.scrollV = 900
    finger.frames(1)
    expect(new Set(below())).toEqual(new Set([5]))
  })

  it('shows the same items with new rows after it was taken away', () => {
    const list = newList(wares(100))
    const scroller = list.parent!
    list.selectedIndex = 2
    const old = list._indexToRenderer.get(2)
    stage.root.removeChild(scroller)
    // Leaving the stage disposes the rows and closes the layers, whose container was the only
    // child. The selection is held apart from the rows and marks the new one when it is bound.
    expect([list.numChildren, list._indexToRenderer.size]).toEqual([0, 0])
    stage.root.addChild(scroller)
    finger.frames(1)
    expect(shown(list)).toEqual(tops([0, 1, 2, 3, 4]))
    expect(list._indexToRenderer.get(2)).not.toBe(old)
    expect(list._indexToRenderer.get(2)!.selected).toBe(true)
  })

  it('follows its collection', () => {
    const list = newList(wares(3))
    list.dataProvider!.removeAt(0)
    list.dataProvider!.add({ id: 7 })
    finger.frames(1)
    expect(shown(list)).toEqual([
      [1, 10],
      [2, 115],
      [7, 220],
    ])
    list.dataProvider!.clear()
    finger.frames(1)
    expect([shown(list), list.contentHeight]).toEqual([[], 10])
    list.dataProvider = new ArrayCollection(wares(2))
    finger.frames(1)
    expect(shown(list)).toEqual(tops([0, 1]))
  })
})

it('shows the other items when one cannot be shown', () => {
  // Keeps the expected failures from surfacing as uncaught errors, and counts them.
  const reported = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
  class Odd extends Row {
    override onReady() {
      throw new Error('no such part')
    }
  }
  const list = newList([{ id: 0 }, null as never, { id: 2 }])
  // The rows from the first frame are plain `Row`s, so the last one no longer fits its item and is
  // exchanged for an `Odd`. Setting the function does not ask for a layout, hence the call after
  // it.
  list.itemRendererFunction = (item) => (item?.id === 2 ? Odd : Row)
  list.invalidateDisplayList()
  finger.frames(1)
  const rows = [...list._indexToRenderer.values()] as Row[]
  expect(rows.map((row) => [row.y, row.icon.stage])).toEqual([10, 115, 220].map((y) => [y, stage]))
  expect([list.contentHeight, reported.mock.calls.length > 1]).toEqual([330, true])
  reported.mockRestore()
})

it('draws the elements of all rows kind by kind, each with its row', () => {
  const list = newList(wares(3))
  const [images, , texts] = (list.getChildAt(0) as DisplayContainer).children as DisplayContainer[]
  // One group for the backs and one for the icons, each with an element from all three rows.
  expect(images.children.map((group) => (group as DisplayContainer).numChildren)).toEqual([3, 3])
  expect(texts.numChildren).toBe(1)
  const row = list._indexToRenderer.get(1) as Row
  // Elements have no row as their parent, so they carry list coordinates: the row's 115 plus the
  // icon's own 5.
  expect([row.icon.x, row.icon.y]).toEqual([20, 120])
  expect(row.title.x).toBe(Math.floor((300 - row.title.width) / 2))
  row.title.text = 'a much longer name'
  finger.frames(1)
  expect(row.title.x).toBe(Math.floor((300 - row.title.width) / 2))
})

it('fills a grid row by row', () => {
  const layout = Object.assign(new TileLayout(), {
    requestedColumnCount: 2,
    horizontalGap: 4,
    verticalGap: 6,
  })
  const list = newList(wares(101), layout)
  expect(shown(list).map(([id]) => id)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9])
  // Index 3 is the second cell of the second row: 300 + 4 across, 100 + 6 down.
  expect(list._indexToRenderer.get(3)).toMatchObject({ x: 304, y: 106 })
  expect(list.contentHeight).toBe(51 * 106 - 6)
  list.scrollV = 1060
  // Row 9 ends at 1054, above the view, so row 10 with id 20 comes first.
  finger.frames(1)
  expect(shown(list)[0]).toEqual([20, 1060])
})

it.each([
  ['a column', () => Object.assign(new VerticalLayout(), { paddingTop: 10, gap: 5 })],
  ['a grid', () => Object.assign(new TileLayout(), { requestedColumnCount: 2, verticalGap: 3 })],
])(
  'fills the view of %s whatever happens to its items',
  (_, newLayout) => {
    // "scroll" stands twice to be drawn twice as often. `at` serves as an index, a scroll step or
    // a new length, and may exceed the 300 items so that changes past the end are tried too.
    const change = fc.record({
      kind: fc.constantFrom('scroll', 'scroll', 'end', 'add', 'remove', 'update', 'replaceAll'),
      at: fc.nat(400),
      height: fc.integer({ min: 20, max: 200 }),
    })
    // Found by chance once: the new item's size becomes known in the middle of the way to the view.
    const grown = [
      { kind: 'scroll', at: 276, height: 20 },
      { kind: 'add', at: 0, height: 20 },
      { kind: 'scroll', at: 286, height: 20 },
    ] as const
    // Never reused and far above any index, so a row still showing an old item is found out by its
    // id.
    let nextId = 1000
    fc.assert(
      fc.property(fc.array(change, { maxLength: 12 }), (changes) => {
        // `beforeEach` does not run between the runs of a property, so the list of the last run is
        // cleared here.
        stage.root.removeChildren()
        const grid = newLayout() instanceof TileLayout
        // Grid cells are all 60 high, because a line starts below the last cell of the one before
        // and uneven cells could overlap.
        const newWare = (height: number): Ware => ({ id: nextId++, height: grid ? 60 : height })
        const list = newList(
          Array.from({ length: 300 }, (_, i) => newWare(40 + ((i * 37) % 90))),
          newLayout(),
        )
        const data = list.dataProvider!
        for (const { kind, at, height } of changes) {
          const end = Math.max(0, list.contentHeight - 500)
          if (kind === 'scroll') list.scrollV = Math.min(end, at * 60)
          else if (kind === 'end') list.scrollV = end
          else if (kind === 'add') data.addAt(newWare(height), at)
          else if (kind === 'remove') data.removeAt(at)
          else if (kind === 'replaceAll') data.replaceAll(Array.from({ length: at }, () => newWare(height)))
          else if (data.at(at)) data.replaceAt(newWare(height), at)
          finger.frames(1)
        }
        // Two more, since the scroller takes a list back that has become shorter than where it stands.
        finger.frames(2)
        const places = () =>
          [...list._indexToRenderer.values()]
            .filter((row) => row.y + row.height > list.scrollV && row.y < list.scrollV + 500)
            .map((row) => [row.itemIndex, row.data.id, row.x, row.y, row.height])
            .sort(([a], [b]) => a - b)
        const before = places()
        expect(before.map(([, id]) => id)).toEqual(before.map(([index]) => data.at(index).id))
        // No index may be missing between the first and the last visible row.
        expect(before.map(([index]) => index)).toEqual(before.map((_, i) => before[0][0] + i))
        if (data.length) {
          const [first, last] = [before[0], before.at(-1)!]
          // A gap may lie at the edge of the view, 5 at most, so the first row may begin that much
          // below it. The next line allows the same at the bottom.
          expect(first[0] === 0 || first[3] <= list.scrollV + 5).toBe(true)
          expect(last[0] === data.length - 1 || last[3] + last[4] >= list.scrollV + 495).toBe(true)
        }
        // Walked from the very beginning, everything lies where it lay.
        list.fastLayout.recordsChanged()
        list.invalidateDisplayList()
        finger.frames(1)
        expect(places()).toEqual(before)
      }),
      { numRuns: 40, examples: [[[...grown]]] },
    )
  },
  60_000,
)

describe('a tap', () => {
  function tapped(list: FastList) {
    const log: unknown[] = []
    list.addEventListener(Event.CHANGE, () => log.push(['change', list.selectedIndex]))
    list.addEventListener(ItemTapEvent.ITEM_TAP, ({ itemIndex }) => log.push(itemIndex))
    return log
  }

  it('selects an item, and says so once', () => {
    const list = newList(wares(100))
    const log = tapped(list)
    finger.tap(50, 130).tap(50, 130)
    // The second tap finds the item already selected and `swapSelect` off, so it reports the tap
    // without a CHANGE.
    expect(log).toEqual([['change', 1], 1, 1])
    expect(list._indexToRenderer.get(1)!.selected).toBe(true)
    // Between two rows, and down on one but up on another.
    finger.tap(50, 112).down(50, 130).up(50, 240)
    expect(log).toHaveLength(3)
    list.swapSelect = list.requireSelection = true
    // The tap deselects item 1, and since a selection is required, item 0 takes its place.
    finger.tap(50, 130)
    expect(list.selectedIndices).toEqual([0])
  })

  it('is none when the finger scrolls', () => {
    const list = newList(wares(100))
    const log = tapped(list)
    finger.drag(50, 400, 50, 300).up(50, 300)
    expect(log).toEqual([])
    // A row left captured would go on looking pressed after the scroller took the finger.
    expect([...list._indexToRenderer.values()].some((row) => row.touchCaptured)).toBe(false)
  })
})

it('keeps the rules of selection', () => {
  const list = newList(wares(10))
  list.selectedIndices = [2, 5]
  // Without multiple selection only the last of the given indices counts.
  expect(list.selectedIndices).toEqual([5])
  list.allowMultipleSelection = true
  list.selectedIndices = [2, 5]
  expect([list.selectedIndex, list._indexToRenderer.get(2)!.selected]).toEqual([5, true])
  list.dataProvider = new ArrayCollection(wares(4))
  // Index 5 falls off the shorter collection. It was also the current one, so `selectedIndex`
  // becomes -1 although 2 is still selected.
  expect([list.selectedIndices, list.selectedIndex]).toEqual([[2], -1])
  list.requireSelection = true
  list.selectedIndex = 3
  // An index out of range clears the selection, unless one is required: then it selects the first
  // item.
  list.selectedIndex = -1
  expect(list.selectedIndex).toBe(0)
})
