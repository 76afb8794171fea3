/*
 * Drives lists through a simulated finger and single frames, and reads back which rows exist,
 * which items they hold and where they stand. Changes to data, scroll position or layout take
 * effect at the next frame, so a test steps frames before it looks. A shared counter of data
 * changes shows whether rows were reused or bound again without need. The later tests follow
 * selection through taps, code and collection changes, up to a tab bar and view stack that steer
 * each other.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { ArrayCollection } from '../data/arrayCollection'
import { Event } from '../events/event'
import { Group } from './group'
import { TileLayout, VerticalLayout } from './layout'
import { ItemRenderer, ItemTapEvent, List, TabBar, ViewStack } from './lists'
import { Scroller } from './scroller'
import { Skin, State } from './skin'
import { finger, stage } from './testing'

beforeEach(() => {
  updates = 0
})

let updates = 0

/**
 * Has no "downAndSelected", so a row both pressed and selected has to fall back to "down".
 */
class RowSkin extends Skin {
  constructor() {
    super()
    this.width = 300
    this.height = 50
    this.states = ['up', 'down', 'disabled', 'upAndSelected'].map((name) => new State(name))
  }
}

class Row extends ItemRenderer {
  constructor() {
    super()
    this.skinName = RowSkin
  }
  /**
   * Counts each time a row gets new data. An item without a height, or with 0, leaves the skin's
   * 50 in force.
   */
  protected override dataChanged() {
    updates++
    if (this.data?.height) this.height = this.data.height
  }
}

const items = (count: number) => Array.from({ length: count }, (_, i) => ({ id: i }))

/**
 * The scroller is 400 high, so 8 rows of 50 fill it exactly. Without a scroller the list makes a
 * row for every item. The frame at the end means callers get a list whose rows are already bound.
 */
function newList(data: any[], scrolls = true): List {
  const list = new List()
  list.itemRenderer = Row
  list.dataProvider = new ArrayCollection(data)
  if (scrolls) {
    const scroller = new Scroller()
    scroller.width = 300
    scroller.height = 400
    scroller.viewport = list
    stage.root.addChild(scroller)
  } else stage.root.addChild(list)
  finger.frames(1)
  return list
}

/**
 * Gives index, item id and y for each visible row, in child order. Rows just let go can still be
 * visible beyond the edge, so a test that needs only the view must also filter by y.
 */
const shown = (list: List) =>
  (list.children as Row[]).filter((row) => row.visible).map((row) => [row.itemIndex, row.data?.id, row.y])

describe('rows', () => {
  it('get no items any more once their list has gone, and the right ones when it comes back', () => {
    const list = newList(items(2), false)
    list.dataProvider!.replaceAll(items(5))
    // Leaves before any frame has run, so the rows are still marked for new items when the list
    // goes.
    stage.root.removeChild(list)
    updates = 0
    finger.frames(2)
    expect(updates).toBe(0)
    stage.root.addChild(list)
    finger.frames(1)
    expect(shown(list).map(([, id]) => id)).toEqual([0, 1, 2, 3, 4])
  })

  it('exist only in view, wherever a long list stands', () => {
    const list = newList(items(10_000))
    expect(list.numChildren).toBeLessThan(11)
    expect(updates).toBe(8)
    expect(list.contentHeight).toBe(500_000)
    // The view now spans 250,010 to 250,410. Row 5000 starts at 250,000 and row 5008 at 250,400,
    // so nine rows show, the first and last only in part.
    list.scrollV = 250_010
    finger.frames(1)
    expect(shown(list).map(([index]) => index)).toEqual([
      5000, 5001, 5002, 5003, 5004, 5005, 5006, 5007, 5008,
    ])
    expect(shown(list)[0]).toEqual([5000, 5000, 250_000])
    expect(list.numChildren).toBeLessThan(20)
    updates = 0
    // Ends at 250,430, still within row 5008, so the same nine rows serve and none is bound again.
    list.scrollV = 250_030
    finger.frames(1)
    expect(updates).toBe(0)
  })

  it("that left the view are out of sight and in nobody's way, whatever becomes of the list", () => {
    // Looks like Row but has its own constructor, and spare rows are reused only for exactly the
    // same class.
    const Other = class extends Row {}
    const list = newList(items(40))
    list.itemRendererFunction = ({ id }) => (id % 3 ? Row : Other)
    const inOrder = () => {
      finger.frames(1)
      // Leaves out rows that were let go but not yet hidden. Touching the edge is not enough to
      // count as seen.
      const seen = shown(list).filter(([, , y]) => y + 50 > list.scrollV && y < list.scrollV + 400)
      const first = Math.floor(list.scrollV / 50)
      expect(seen.map(([index]) => index)).toEqual(seen.map((_, i) => first + i))
      // At an offset such as 150 eight rows fit exactly; at 230 a ninth is cut. A short list caps
      // the number.
      expect(seen.length).toBe(Math.min(list.scrollV % 50 ? 9 : 8, list.numElements))
    }
    for (const way of [30, 30, 60, 110, -20, -60, -30, 900, -400, 30]) {
      list.scrollV += way
      inOrder()
    }
    list.dataProvider!.replaceAll(items(3))
    list.scrollV = 0
    inOrder()
    expect(shown(list)).toHaveLength(3)
  })

  it('all exist where nothing scrolls or the virtual layout is off', () => {
    expect(newList(items(30), false).numChildren).toBe(30)
    const list = newList(items(30))
    list.useVirtualLayout = false
    finger.frames(1)
    expect(shown(list)).toHaveLength(30)
    list.dataProvider!.replaceAll(items(3))
    finger.frames(1)
    // Surplus rows are taken off as children here, not just hidden, since without a virtual layout
    // each child stands for an item.
    expect(list.numChildren).toBe(3)
    // Rows taken off before are added back and given the new items.
    list.dataProvider!.replaceAll(items(5))
    finger.frames(1)
    expect(shown(list).map(([, id]) => id)).toEqual([0, 1, 2, 3, 4])
  })

  it('stand in tiles as well', () => {
    const list = newList(items(1000))
    list.layout = Object.assign(new TileLayout(), {
      requestedColumnCount: 3,
      columnWidth: 100,
      verticalGap: 10,
    })
    list.scrollV = 6030
    finger.frames(1)
    // 1000 items in 3 columns need 334 lines of 50 plus a gap of 10, with no gap after the last:
    // 20,030.
    expect(list.contentHeight).toBe(334 * 60 - 10)
    const rows = shown(list)
    expect([rows[0], rows.at(-1)]).toEqual([
      [300, 300, 6000],
      [323, 323, 6420],
    ])
    expect(list.numChildren).toBeLessThan(50)
  })

  it('show for as long as they reach into the view, also where they overlap', () => {
    for (const layout of [new TileLayout(), new VerticalLayout()]) {
      const list = newList(items(100))
      // Sets the gap under both names, so one assignment serves either layout. Rows 50 high then
      // start every 30: at 310, row 9 (270 to 320) still reaches in, and row 23 at 690 is the last
      // before 710.
      Object.assign(layout, { requestedColumnCount: 1, verticalGap: -20, gap: -20 })
      list.layout = layout
      finger.frames(1)
      list.scrollV = 310
      finger.frames(1)
      // Those further down lie over those before them.
      expect(shown(list).map(([index]) => index)).toEqual(Array.from({ length: 15 }, (_, i) => 9 + i))
    }
  })

  it('may be of any height', () => {
    const list = newList(items(100).map((item) => ({ ...item, height: item.id % 2 ? 30 : 70 })))
    list.scrollV = 1000
    finger.frames(1)
    const rows = shown(list) as number[][]
    for (let i = 1; i < rows.length; i++)
      expect(rows[i][2] - rows[i - 1][2]).toBe(rows[i - 1][1] % 2 ? 30 : 70)
    expect(rows[0][2]).toBeLessThanOrEqual(1000)
    // The view ends at 1400 and no row is higher than 70, so the last one must start beyond about
    // 1330 to cover it.
    expect(rows.at(-1)![2]).toBeGreaterThan(1330)
  })

  it('stay under the finger while those above them turn out to be of another height', () => {
    // Heights run from 40 to 129 without a pattern: ids 1, 2 and 3 get 77, 114 and 61. No single
    // typical size can predict where the rows above stand.
    const list = newList(items(120).map((item) => ({ ...item, height: 40 + ((item.id * 37) % 90) })))
    list.scrollV = 3000
    finger.frames(1)
    const seen = () => new Map(shown(list).map(([, id, y]) => [id, y - list.scrollV]))
    finger.down(50, 20)
    for (let y = 21, before = seen(); y <= 380; y += 9) {
      finger.move(50, y).frames(1)
      const now = seen()
      // Compares only rows seen in both frames, as rows keep entering at the top while the finger
      // pulls down.
      const ways = [...now].flatMap(([id, at]) => (before.has(id) ? at - before.get(id)! : []))
      // The first steps only tell a drag from a tap.
      if (y > 60) expect(new Set(ways.map(Math.round))).toEqual(new Set([9]))
      before = now
    }
    finger.frames(10).up(50, 380).frames(2)
    list.scrollV = 0
    finger.frames(1)
    // Corrections made during the drag must not leave the first row shifted from 0.
    expect([list.scrollV, shown(list)[0]]).toEqual([0, [0, 0, 0]])
  })

  it('stay and take new items by index when all is replaced, with one update each', () => {
    const list = newList(items(20))
    const before = [...list.children]
    updates = 0
    list.dataProvider!.replaceAll(items(5).map(({ id }) => ({ id: id + 100 })))
    finger.frames(1)
    // Row 0 is asked for more than once in a frame, yet it is bound once because the first binding
    // clears its mark.
    expect(updates).toBe(5)
    expect(shown(list)).toEqual([0, 1, 2, 3, 4].map((i) => [i, i + 100, i * 50]))
    expect(before).toEqual(expect.arrayContaining([...list.children]))
  })

  it('move with their items when others come and go', () => {
    const list = newList(items(4), false)
    const data = list.dataProvider!
    const row = list.getChildAt(2)
    updates = 0
    // After these three steps the items are 50, 1, 2, 3. The row of item 0 was freed and takes 50,
    // and item 1 is bound again on request. Items 2 and 3 only change index, which makes two
    // updates.
    data.addAt({ id: 50 }, 1)
    data.removeAt(0)
    data.update(data.at(1)!)
    finger.frames(1)
    expect(shown(list)).toEqual([
      [0, 50, 0],
      [1, 1, 50],
      [2, 2, 100],
      [3, 3, 150],
    ])
    expect(list.getChildAt(2)).toBe(row)
    expect(updates).toBe(2)
  })

  it('are bound again when the list comes back to the stage', () => {
    const list = newList(items(2), false)
    stage.root.removeChild(list)
    // Empties the rows while the list is away, and the item added next goes unheard, so coming
    // back must bind everything anew.
    for (const row of list.children as Row[]) row.data = null
    list.dataProvider!.add({ id: 9 })
    stage.root.addChild(list)
    finger.frames(1)
    expect(shown(list).map(([, id]) => id)).toEqual([0, 1, 9])
  })
})

describe('selection', () => {
  function watch(list: List): string[] {
    const log: string[] = []
    list.addEventListener(Event.CHANGE, () => log.push(`change ${list.selectedIndex}`))
    list.addEventListener(ItemTapEvent.ITEM_TAP, (event: ItemTapEvent) =>
      log.push(`tap ${event.itemIndex} ${event.item.id} ${(event.itemRenderer as Row).selected}`),
    )
    return log
  }

  it('changes by taps with events and by code without', () => {
    const list = newList(items(5))
    const log = watch(list)
    list.selectedIndex = 3
    // Both taps hit row 1 (50 to 100). The second changes nothing but is still reported as a tap.
    finger.tap(50, 70).tap(50, 70)
    expect(log).toEqual(['change 1', 'tap 1 1 true', 'tap 1 1 true'])
    const states = (list.children as Row[]).map((row) => row.currentState)
    expect(states).toEqual(['up', 'upAndSelected', 'up', 'up', 'up'])
    list.selectedItem = list.dataProvider!.at(4)
    expect(list.selectedIndex).toBe(4)
    list.selectedIndex = -1
    expect(list.selectedItem).toBeNull()
    expect(log).toHaveLength(3)
  })

  it('shows the pressed row, with "down" for a missing selected state', () => {
    const list = newList(items(5))
    const row = list.getChildAt(0) as Row
    finger.down(50, 20)
    expect(row.currentState).toBe('down')
    row.selected = true
    expect(row.currentState).toBe('down')
    finger.up(50, 300)
    expect(row.currentState).toBe('upAndSelected')
  })

  it('can be refused', () => {
    const list = newList(items(5))
    const log = watch(list)
    list.addEventListener(Event.CHANGING, (event: Event) => event.preventDefault())
    finger.tap(50, 20)
    // Refusing the change does not hold back the tap itself, which then finds the row unselected.
    expect(log).toEqual(['tap 0 0 false'])
  })

  it('toggles several, the last one standing for all', () => {
    const list = newList(items(5))
    list.allowMultipleSelection = true
    // Hits rows 0, 2, 4 and 2 again, so 2 drops out and 4 is the latest still selected.
    finger.tap(50, 20).tap(50, 120).tap(50, 220).tap(50, 120)
    expect([list.selectedIndices, list.selectedIndex]).toEqual([[0, 4], 4])
    const rows = list.children as Row[]
    expect(rows.map((row) => row.selected)).toEqual([true, false, false, false, true])
  })

  it('stays with its item', () => {
    const list = newList(items(5))
    list.selectedIndex = 3
    // Item 3 moves to index 2 and the selection follows. Removing that item next leaves nothing
    // selected.
    list.dataProvider!.removeAt(0)
    expect(list.selectedIndex).toBe(2)
    list.dataProvider!.removeAt(2)
    expect(list.selectedIndex).toBe(-1)
  })
})

it('turns the pages of a view stack by tabs and the tabs by pages', () => {
  const pages = new ViewStack()
  for (const name of ['a', 'b', 'c']) pages.addChild(Object.assign(new Group(), { name }))
  const tabs = new TabBar()
  tabs.itemRenderer = class extends Row {
    constructor() {
      super()
      // Makes x 150 fall on the second tab, which shows page "b".
      this.width = 100
    }
  }
  tabs.dataProvider = pages
  stage.root.addChild(tabs)
  finger.frames(1)
  expect([tabs.selectedIndex, tabs.selectedItem]).toEqual([0, 'a'])
  finger.tap(150, 20)
  expect(pages.children.map((page) => page.visible)).toEqual([false, true, false])
  pages.selectedIndex = 2
  expect(tabs.selectedItem).toBe('c')
  tabs.selectedIndex = -1
  finger.frames(2)
  // Deselecting the tab carries over to the stack, which then shows no page.
  expect([tabs.selectedIndex, pages.selectedChild]).toEqual([-1, null])
})
