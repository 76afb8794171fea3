/*
 * Runs a real list on a test stage and steps it frame by frame through its effects. Rows are 100
 * high in a view of 500, so five of them fill it and a row's place tells its index. Each check
 * compares the collection's order with what the visible rows show, often in the middle of a
 * motion.
 */
import { expect, it, vi } from 'vitest'
import { ArrayCollection } from '../../engine/data/arrayCollection'
import { plainTexture } from '../../engine/display/testStage'
import { Bitmap } from '../../engine/ui/image'
import { TileLayout, VerticalLayout } from '../../engine/ui/layout'
import { Skin } from '../../engine/ui/skin'
import { finger, stage } from '../../engine/ui/testing'
import { FastItem } from './fastItem'
import { FastList } from './fastList'

class RowSkin extends Skin {
  constructor() {
    super()
    this.width = 300
    this.height = 100
    this.elements = [new Bitmap(plainTexture('#345', 300, 100))]
  }
}

const letters = 'abcdefghij'

function newList(layout: VerticalLayout | TileLayout = new VerticalLayout()): FastList {
  const list = Object.assign(new FastList(), {
    itemRendererSkinName: RowSkin,
    layout,
    width: 300,
    height: 500,
  })
  list.dataProvider = new ArrayCollection([...letters])
  stage.root.addChild(list)
  finger.frames(1)
  return list
}

/**
 * Counts 60 frames to the second and adds one, so that a motion of exactly this length is over:
 * 150 ms become 10 frames.
 */
const passTime = (ms: number) => finger.frames(Math.ceil((ms * 60) / 1000) + 1)
const order = (list: FastList) => list.dataProvider!.source.join('')

/** What is shown, from top to bottom, by the places of the rows. */
function shown(list: FastList): string {
  const rows = [...list._indexToRenderer.values()].filter((row) => row.visible)
  // The rows must stand at 0, 100, 200 and so on, which rules out a gap left open or two rows on
  // one place.
  expect(rows.map((row) => row.y).sort((a, b) => a - b)).toEqual(rows.map((_, i) => i * 100))
  expect(rows.every((row) => row.x === 0 && row.scaleX === 1)).toBe(true)
  return rows
    .sort((a, b) => a.y - b.y)
    .map((row) => row.data)
    .join('')
}

it('takes an item out, closes its gap, and then does what was asked for meanwhile', () => {
  const list = newList()
  list.selectedIndex = 7
  // The second removal only queues, hence false. It takes index 0 of the list as it is once the
  // first is done.
  expect([list.playRemoveItem(3), list.playRemoveItem(0), list.playing]).toEqual([true, false, true])
  passTime(150)
  expect(list._indexToRenderer.get(3)!.x).toBeLessThan(-100)
  passTime(650)
  // The row has slid out after 300 ms and its room closes over the next 1000. About halfway, its
  // neighbours are between 200 and 100 apart, and the collection still has the item.
  const gap = list._indexToRenderer.get(4)!.y - list._indexToRenderer.get(2)!.y
  expect([order(list), gap > 100 && gap < 200]).toEqual([letters, true])
  passTime(600)
  expect([order(list), list.selectedIndex, list.playing]).toEqual(['abcefghij', 6, true])
  passTime(1400)
  expect([order(list), shown(list), list.selectedIndex, list.playing]).toEqual([
    'bcefghij',
    'bcefg',
    5,
    false,
  ])
})

it('opens a gap for new items, which come in from the side', () => {
  const list = newList()
  list.selectedIndex = 2
  list.playAddItem(1, ['X', 'Y'])
  // A tap on a row while the effect runs must not select it: the 4 below is the old index 2, moved
  // on by two new items.
  finger.tap(10, 10)
  expect([order(list), list.selectedIndex]).toEqual(['aXYbcdefghij', 4])
  passTime(200)
  expect(list._indexToRenderer.get(3)!.y).toBeGreaterThan(150)
  passTime(500)
  expect([shown(list), list.playing]).toEqual(['aXYbc', false])
  // Nobody would see these come.
  list.playAddItem(11, ['Z'])
  expect([order(list), list.playing]).toEqual(['aXYbcdefghiZj', false])
})

it.each([
  ['down', 1, 3, 'acdbefghij', 'acdbe'],
  ['up', 3, 1, 'adbcefghij', 'adbce'],
  ['out of view', 1, 8, 'acdefghibj', 'acdef'],
  ['into view', 8, 1, 'aibcdefghj', 'aibcd'],
  ['unseen', 7, 9, 'abcdefgijh', 'abcde'],
  ['no further than the ends', -3, 20, 'bcdefghija', 'bcdef'],
])('moves an item %s', (_, from, to, moved, view) => {
  // The columns are from, to, the new order and the rows then in view. In the last case -3 and 20
  // are limited to 0 and 9.
  const list = newList()
  list.allowMultipleSelection = true
  const chosen = [from, 2].map((index) => letters[Math.max(0, index)])
  list.selectedIndices = [2, Math.max(0, from)]
  list.playMoveItem(from, to)
  // The flight takes 1000 ms and the effect ends 10 ms after it.
  passTime(1100)
  expect([order(list), shown(list), list.playing]).toEqual([moved, view, false])
  // The selection follows the items, not the indices, and keeps the order in which they were
  // chosen.
  expect([list.selectedItem, list.selectedIndices.map((index) => moved[index])]).toEqual([
    chosen[0],
    chosen.toReversed(),
  ])
  for (const row of list._indexToRenderer.values()) expect(row.selected).toBe(chosen.includes(row.data))
})

it('ends an effect at once when its list goes or gets other items', () => {
  const list = newList()
  list.playRemoveItem(1)
  passTime(500)
  // Ending the removal still takes out its item, wherever that is now: 'b' was at 1 and is found
  // at 0, which leaves 'qr'.
  list.dataProvider!.replaceAll(['b', 'q', 'r'])
  finger.frames(1)
  expect([order(list), shown(list), list.playing]).toEqual(['qr', 'qr', false])
  list.playMoveItem(0, 1)
  passTime(500)
  const old = list.dataProvider!
  list.dataProvider = new ArrayCollection([...letters])
  finger.frames(1)
  // The move is completed in the collection it began in; the new one stays as it was given.
  expect([old.source.join(''), shown(list)]).toEqual(['rq', 'abcde'])
  list.playAddItem(0, 'X')
  passTime(100)
  stage.root.removeChild(list)
  expect(list.playing).toBe(false)
  stage.root.addChild(list)
  finger.frames(1)
  expect(shown(list)).toBe('Xabcd')
})

it('plays effects in a grid, and waits for motions of its owner', () => {
  const list = newList(Object.assign(new TileLayout(), { requestedColumnCount: 1 }))
  let done = () => {}
  // Keeping `gone` back holds the removal open, so the move behind it has to wait however much
  // time passes.
  list.removeItemEffect = (_row, gone) => {
    done = gone
  }
  list.playRemoveItem(0)
  list.playMoveItem(0, 1)
  passTime(3000)
  expect(order(list)).toBe(letters)
  done()
  // Long enough for the room to close in 1000 ms and for the queued move to run after it.
  passTime(2200)
  expect([order(list), shown(list)]).toEqual(['cbdefghij', 'cbdef'])
})

it('lets items appear one after the other', () => {
  vi.useFakeTimers()
  const list = newList()
  // Without this the rows would not come one by one. The fake clock steps through the delays
  // between them, and no timer may be left at the end.
  list.onceAppear = false
  const seen = () => {
    finger.frames(1)
    return shown(list)
  }
  list.dataProvider = new ArrayCollection([...'vwxyz'])
  expect(seen()).toBe('v')
  vi.advanceTimersByTime(200)
  expect(seen()).toBe('vwx')
  vi.advanceTimersByTime(1000)
  expect([seen(), vi.getTimerCount()]).toEqual(['vwxyz', 0])
  vi.useRealTimers()
})

it('grows a new item in place', () => {
  class Growing extends FastItem {
    protected override appearFunction = () => this.defaultAppearFunction()
  }
  const list = newList()
  list.itemRenderer = Growing
  list.dataProvider = new ArrayCollection(['a', 'b'])
  finger.frames(1)
  const row = list._indexToRenderer.get(1)!
  const [back] = row.getSkin()!.elements
  // The row has its full place and size from the start and only its elements are scaled. They lie
  // in layers shared by all rows, so the element stands at 100 like its row, not at 0.
  expect([row.y, row.height, back.y, back.scaleX]).toEqual([100, 100, 100, 0.2])
  passTime(200)
  expect([row.scaleX, back.scaleX, back.x]).toEqual([1, 1, 0])
})
