/*
 * Runs lists, fast lists and scroller arrows on a test stage and looks at positions and visibility
 * after a number of frames. Rows are 100 high in a scroller of 500, so five fit and the furthest
 * scroll position is 100 per row less 500. Much of the work is put off to later frames, which is
 * why nearly every step runs some before it looks.
 */
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { TouchEvent } from '../../../engine/display/touch'
import { Group } from '../../../engine/ui/group'
import { HorizontalLayout, TileLayout } from '../../../engine/ui/layout'
import { ItemRenderer, List } from '../../../engine/ui/lists'
import { Scroller } from '../../../engine/ui/scroller'
import { Skin } from '../../../engine/ui/skin'
import { TestFinger } from '../../../engine/ui/testFinger'
import { FastList } from '../../../framework/list/fastList'
import { Component } from '../../../framework/ui/component'
import { setListData } from './listData'
import { initScrollListVisible } from './scrollCulling'
import { bindScrollerArrows, leafByArrows, updateSideRedDots } from './scrollerHelpers'

let stage: Stage
let time: TestFinger
beforeAll(async () => {
  stage = await newTestStage()
})
beforeEach(() => {
  time = new TestFinger(stage)
})
afterEach(() => {
  time.dispose()
  stage.root.removeChildren()
})
afterAll(() => stage.dispose())

/** All that it shows lies in one group. */
class Row extends ItemRenderer {
  /**
   * The effects move and fade this group, not the row, whose place belongs to the layout. It
   * exists only once `super()` has returned.
   */
  readonly contentNode = new Group()
  constructor() {
    super()
    this.width = this.height = 100
    this.addChild(this.contentNode)
  }
}

class RowSkin extends Skin {
  override width = 100
  override height = 100
}

const items = (count: number) => Array.from({ length: count }, (_, id) => ({ id }))

/** In a view and a scroller of 100 × 500. */
function place<T extends List | FastList>(list: T): { list: T; scroller: Scroller; view: Component } {
  // As the viewport, the list gets the scroller for its parent, and `setListData` sets scroll
  // positions only for such a list.
  const scroller = Object.assign(new Scroller(), { width: 100, height: 500, viewport: list })
  const view = new Component()
  view.addChild(scroller)
  stage.root.addChild(view)
  return { list, scroller, view }
}

const newList = () => place(Object.assign(new List(), { itemRenderer: Row }))
const newFastList = () => place(Object.assign(new FastList(), { itemRendererSkinName: RowSkin }))

describe.each([
  ['a list', newList],
  ['a fast list', newFastList],
])('%s', (_, create) => {
  function filled(count: number) {
    const { list } = create()
    setListData(list, items(count))
    time.frames(3)
    return list
  }

  it('stays at its end when it was there', () => {
    const list = filled(10)
    // The list stands at 0, short of its end, and so is left there.
    setListData(list, items(12), { smart: true })
    time.frames(3)
    expect(list.scrollV).toBe(0)
    setListData(list, items(12), { smart: true, toBottom: true })
    time.frames(3)
    expect(list.scrollV).toBe(700)
    // The end is judged before the thirteenth row is laid out: 1200 - 500 = 700 is where the list
    // stands, so it follows to 1300 - 500 = 800.
    setListData(list, items(13), { smart: true })
    time.frames(3)
    expect(list.scrollV).toBe(800)
  })

  it('goes where it is told, and never beyond its end', () => {
    const list = filled(8)
    // Eight rows allow 800 - 500 = 300, which caps the 500 asked for.
    setListData(list, items(8), { resetScrollerHV: true, offset: { y: 500 } })
    time.frames(3)
    expect(list.scrollV).toBe(300)
    setListData(list, items(6), { donotReset: true })
    // Without options the position is only capped: 300 becomes 600 - 500 = 100.
    setListData(list, items(6))
    time.frames(3)
    expect(list.scrollV).toBe(100)
    // Two rows are shorter than the scroller; the negative difference is raised to 0.
    setListData(list, items(2))
    time.frames(3)
    expect(list.scrollV).toBe(0)
  })
})

it('keeps copies of the items, in no more columns than there are items', () => {
  const { list } = newList()
  const layout = new TileLayout()
  list.layout = layout
  const data = items(3)
  setListData(list, data, { maxNum: 5 })
  // Shortens only the caller's array: the provider keeps three items, and the columns were set to
  // the lesser of 5 and 3.
  data.pop()
  expect([list.dataProvider!.length, layout.requestedColumnCount]).toEqual([3, 3])
})

it('uses rows again that were taken off the display', () => {
  const { list } = newList()
  setListData(list, items(5))
  time.frames(3)
  setListData(list, items(2))
  time.frames(3)
  // Takes away the children left hidden when five items became two; four items must then still
  // give four visible rows.
  setListData(list, items(2), { removeHide: true })
  expect(list.numChildren).toBe(2)
  setListData(list, items(4))
  time.frames(3)
  expect(list.children.filter((row) => row.visible)).toHaveLength(4)
})

describe('entry effects', () => {
  const contents = (list: List) => (list.children as readonly Row[]).map((row) => row.contentNode)

  it('slide rows in from the left', () => {
    const { list, view } = newList()
    setListData(list, items(4), { effect: true })
    time.frames(3)
    // The first row starts without a wait and so shows the list again, while the fourth still
    // waits its 300 ms out on the left.
    expect([list.alpha, contents(list)[3].x]).toEqual([1, -750])
    // The last row arrives after 300 + 150 = 450 ms.
    time.frames(Math.ceil(0.46 * 60))
    expect(contents(list).map((each) => each.x)).toEqual([0, 0, 0, 0])
    setListData(list, items(4), { effect: true })
    time.frames(3)
    // Leaving the stage in mid-slide must put the contents at their final places, or they would
    // come back out of view.
    stage.root.removeChild(view)
    expect(contents(list).map((each) => each.x)).toEqual([0, 0, 0, 0])
    stage.root.addChild(view)
    // The list is made transparent first, and with no row to show it again the effect has to do so
    // itself.
    setListData(list, [], { effect: true })
    time.frames(3)
    expect(list.alpha).toBe(1)
  })

  it('fade rows in one after another, or those that are chosen', () => {
    const { list } = newList()
    setListData(list, items(4), { bagItemEffect: 1 })
    // Three frames for the delayed start, then about 117 ms of fading, in which each row begins 20
    // ms after the one before.
    time.frames(3 + 7)
    const alphas = contents(list).map((each) => each.alpha)
    expect(alphas).toEqual(alphas.toSorted((a, b) => b - a))
    expect(alphas[3]).toBeLessThan(alphas[0])
    // Starting anew ends the earlier fade at full alpha, so only the row with id 2 is transparent;
    // -1 leaves a row out.
    setListData(list, items(4), { bagItemEffect2: { getEffectIndex: ({ id }) => (id === 2 ? 0 : -1) } })
    time.frames(1)
    expect(contents(list).map((each) => each.alpha)).toEqual([1, 1, 0, 1])
    time.frames(15)
    expect(contents(list)[2].alpha).toBe(1)
  })
})

it('leaves rows undrawn that are scrolled out of view', () => {
  const { list, view } = newList()
  // All twenty rows become children, so a child's index is also its item's.
  list.useVirtualLayout = false
  setListData(list, items(20), { smartScrollVisible: true })
  time.frames(5)
  const shown = () => list.children.flatMap((row, i) => (row.visible ? [i] : []))
  expect(shown()).toEqual([0, 1, 2, 3, 4])
  // Hidden by its owner while out of view, the row must stay hidden when scrolling brings it in.
  list.getChildAt(11)!.visible = false
  list.scrollV = 1000
  time.frames(1)
  expect(shown()).toEqual([10, 12, 13, 14])
  // A row within view shows at once, without a frame in between.
  list.getChildAt(11)!.visible = true
  expect(shown()).toEqual([10, 11, 12, 13, 14])
  // This row is out of view, so the wish to be visible must not draw it yet.
  list.getChildAt(2)!.visible = true
  expect(shown()).toHaveLength(5)
  // Culling ends with the view and gives every row its visibility back.
  stage.root.removeChild(view)
  expect(shown()).toHaveLength(20)
  // And again, now that it has ended.
  const disposables = view.disposeArr
  initScrollListVisible(list.parent as Scroller, list, disposables)
  expect(disposables.length).toBeGreaterThan(0)
})

it('shows the rows to which a list jumps, though they have stood elsewhere', () => {
  const { list } = newList()
  setListData(list, items(20), { smartScrollVisible: true })
  time.frames(5)
  list.scrollV = 1000
  time.frames(1)
  // Rows that are used again need not stand in the order of their items, so the indices are sorted
  // before comparing.
  const shown = (list.children as Row[]).filter(({ visible }) => visible).map(({ itemIndex }) => itemIndex)
  expect(shown.sort((a, b) => a - b)).toEqual([10, 11, 12, 13, 14])
})

it('tells at the sides of a scroller what lies beyond', () => {
  const tabs = new Group()
  tabs.layout = Object.assign(new HorizontalLayout(), { gap: 10 })
  const newTab = () => Object.assign(new Group(), { width: 90, height: 40, red: { visible: false } })
  // Six tabs of 90 and five gaps of 10 make 590, so the 200 wide scroller ends at 390.
  const made = Array.from({ length: 6 }, newTab)
  for (const tab of made) tabs.addChild(tab)
  const scroller = Object.assign(new Scroller(), { width: 200, height: 40, viewport: tabs })
  const [left, right, leftRed, rightRed] = Array.from({ length: 4 }, () => new Group())
  left.left = 30
  for (const each of [scroller, left, right]) stage.root.addChild(each)
  const arrows = bindScrollerArrows(scroller, left, right, () =>
    updateSideRedDots(scroller, tabs, leftRed, rightRed),
  )
  time.frames(3)
  // Dots on the first and the last tab: each side dot should light only while its tab is out of
  // view on that side.
  made[0].red.visible = made[5].red.visible = true
  const seen = () => [left, right, leftRed, rightRed].map((each) => each.visible)
  arrows.updateBtn()
  expect(seen()).toEqual([false, true, false, true])
  // The view now spans 150 to 350: the first tab ends at 90 and the last begins at 500, so both
  // sides have something to tell.
  tabs.scrollH = 150
  expect(seen()).toEqual([true, true, true, true])
  tabs.scrollH = tabs.contentWidth - 200
  expect(seen()).toEqual([true, false, true, false])
  time.frames(15)
  expect(left.left).toBeLessThan(30)
  arrows.dispose()
  // The arrow had moved from its place; disposing must put it back where it was.
  expect(left.left).toBe(30)

  const taps = leafByArrows(scroller, left, right)
  left.dispatch(TouchEvent.TAP)
  time.frames(20)
  // One tap leafs by the scroller's width, from 390 to 190.
  expect(tabs.scrollH).toBe(tabs.contentWidth - 400)
  // The second tap finds the list at its end and must not go beyond. Inside the loop the counter
  // hides the outer `taps`.
  for (let taps = 0; taps < 2; taps++) {
    right.dispatch(TouchEvent.TAP)
    time.frames(20)
    expect(tabs.scrollH).toBe(tabs.contentWidth - 200)
  }
  taps.dispose()
})
