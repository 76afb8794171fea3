/*
 * Tests the animated row list on a real stage, with time moved by hand. Before each test a new
 * list of 60 rows is put on the one scroller and group that all tests use. `rows` is the model:
 * `claim` changes it and hands it to the list, `pass` lets time and frames run, and `expectOrder`
 * compares the items in the group with what the model says should be in sight.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { runFrame } from '../../../engine/time/frame'
import { Group } from '../../../engine/ui/group'
import { Scroller } from '../../../engine/ui/scroller'
import { Skin } from '../../../engine/ui/skin'
import { pool } from '../../../framework/runtime/pool'
import { setSessionValue } from '../../core/session/sessionValues'
import { testClock } from '../../core/testing'
import { AnimatedRowList } from './animatedRowList'
import { cusLayout } from './cusLayout'
import { ListRow, type SortedRow } from './listRow'

let stage: Stage
/**
 * Counts over all rows and is not set back between tests, so only differences mean something.
 */
let shown = 0

class TestRow extends ListRow {
  constructor() {
    super()
    const skin = new Skin()
    Object.assign(skin, { width: 100, height: 100 })
    this.skinName = skin
    // Half the height, so `y` is the middle of a row: the first, at 50, covers 0 to 100.
    this.anchorOffsetY = 50
  }
  protected show(): void {
    shown++
  }
}

const height = 100
const scroller = new Scroller()
const group = new Group()
let rows: SortedRow[] = []
let list: AnimatedRowList<SortedRow>

beforeAll(async () => {
  stage = await newTestStage()
  const layout = new cusLayout()
  layout.paddingBottom = 30
  group.layout = layout
  scroller.viewport = group
  Object.assign(scroller, { width: 200, height: 350 })
  stage.root.addChild(scroller)
})

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  testClock.set(1000)
  rows = Array.from({ length: 60 }, (_, at) => ({ cId: at + 1, sort: at + 1 }))
  list = new AnimatedRowList({
    scroller,
    group,
    row: TestRow,
    height,
    x: 50,
    top: 50,
    from: -50,
    flag: 'test',
  })
  list.update(rows)
  // Lets the rows come to rest, so that each test starts from a still list.
  pass(500)
})

afterEach(() => {
  list.dispose()
  setSessionValue('test', false)
  vi.useRealTimers()
})

/**
 * In each step the game's clock and the timers move first and the frame comes last, so it draws
 * what they have changed.
 */
function pass(ms: number): void {
  for (let at = 0; at < ms; at += 25) {
    testClock.ms += 25
    vi.advanceTimersByTime(25)
    runFrame(true)
  }
}

const items = () => group.children.filter((child): child is TestRow => child instanceof TestRow)

/** Each row in sight once, at its place and to be touched. */
function expectOrder(): void {
  // Scrolled to 130, this gives the indexes 1 to 5: row 0 ended at 100, and row 5, from 500 on, is
  // the spare one below a view that ends at 480.
  const first = Math.ceil(group.scrollV / height - 1)
  const inSight = rows.slice(Math.max(0, first), Math.floor((group.scrollV + 350 - 50) / height) + 2)
  const held = items().toSorted((a, b) => a.y - b.y)
  expect(held.map(({ cId }) => cId)).toEqual(inSight.map(({ cId }) => cId))
  expect(held.map(({ y }) => y)).toEqual(inSight.map((row) => 50 + height * rows.indexOf(row)))
  for (const item of held) expect(item).toMatchObject({ scaleX: 1, alpha: 1, x: 50, touchChildren: true })
}

/**
 * The new `sort` is above all of the first 60, so the array stays in order as long as claims go by
 * rising `cId`.
 */
function claim(at: number): void {
  const [row] = rows.splice(at, 1)
  rows.push({ cId: row!.cId, sort: 1e6 + row!.cId })
  list.update(rows)
}

test('one can scroll to the last row, and only those in sight have items', () => {
  expectOrder()
  // 6030: sixty rows of 100 and the padding of the layout.
  expect(group.contentHeight).toBe(60 * height + 30)
  for (let at = 0; at <= 60 * height + 30 - 350; at += 75) {
    group.scrollV = at
    pass(50)
    expect(items().length).toBeLessThanOrEqual(6)
  }
  pass(500)
  expectOrder()
  // One more than can be in sight at once: scrolling through 60 rows has to use items again.
  expect(pool(TestRow)._total.length).toBeLessThanOrEqual(7)
})

test('what is claimed shrinks where it stood, and the others move up', () => {
  setSessionValue('test', true)
  const [claimed, next] = items()
  claim(0)
  // Three frames: long enough for the shrinking to begin, too short for the next row to leave 150.
  pass(75)
  expect(claimed).toMatchObject({ cId: 1, y: 50, touchChildren: false })
  expect(claimed!.scaleX).toBeLessThan(1)
  expect(next!.y).toBe(150)
  pass(400)
  expect(next!.y).toBe(50)
  expectOrder()
})

test('three claims within a moment, while the player scrolls, leave every row at its place', () => {
  setSessionValue('test', true)
  for (const scrollV of [0, 130, 20]) {
    claim(1)
    group.scrollV = scrollV
    pass(100)
  }
  pass(1000)
  expectOrder()
  const { _total, _left } = pool(TestRow)
  // Each item ever made is either free in the pool or in the group; none is lost on the way.
  expect(_left.size + items().length).toBe(_total.length)
})

test('a taller screen has more rows; a list that is gone has none', () => {
  scroller.height = 650
  pass(100)
  // The view ends at 650: floor((650 - 50) / 100) + 2 = 8.
  expect(items().length).toBe(8)
  scroller.height = 350
  pass(100)
  list.dispose()
  list.update(rows)
  pass(300)
  expect(items()).toEqual([])
})

test('counts behind the list change nothing but what rows show', () => {
  const before = items()
  const drawn = shown
  list.update(rows)
  expect(items()).toEqual(before)
  // The same items stay, and each is drawn once more.
  expect(shown - drawn).toBe(before.length)
})
