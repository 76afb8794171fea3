/*
 * Checks item cells on an opened stage, from a single cell to rows in lists, fast lists and
 * rewards that pop up. `newCell` and `showList` put cells on the stage, `look` sums up what one
 * shows, and the finger drives frames and taps. Clicks and cell filling are spied on with their
 * real behaviour kept, so calls can be counted, while `FlyPropItem.show` only records what it was
 * asked. Each test leaves the stage empty for the next.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../registerViews'
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Stage } from '../../../engine/display/stage'
import { assetAdapter } from '../../../engine/ui/image'
import { VerticalLayout } from '../../../engine/ui/layout'
import { List } from '../../../engine/ui/lists'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { playTypical } from '../../models/testing'
import { openGameStage } from '../testing'
import { FastList } from '../widgets/fastList'
import { CRPPropItem } from './crpPropItem'
import { FlyPropItem } from './flyPropItem'
import { markOf } from './marks'
import { PropFastItem } from './propFastItem'
import { PropItem } from './propItem'
import { propItemClick } from './propItemClick'
import { PropItemComp } from './propItemComp'
import {
  type ItemRecord,
  type ItemView,
  type MarkName,
  type PropItemData,
  PropItemSource,
} from './propItemData'
import { setPropItemData } from './setPropItemData'

vi.mock('./propItemClick', { spy: true })
vi.mock('./setPropItemData', { spy: true })

let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  const tables = ['item', 'equip', 'booty', 'fashion', 'npc']
  ;({ stage, finger } = await openGameStage(['main', 'item', 'base', 'gp'], tables))
  // No picture is loaded here; the tests compare the names of sources only.
  assetAdapter.getAsset = () => {}
  playTypical(10)
})
beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(FlyPropItem, 'show').mockImplementation(() => {})
})
afterEach(() => stage.root.removeChildren())
afterAll(() => finger.dispose())

/**
 * The cell is filled before it joins the stage, and `look` can be asked at once, without a frame
 * in between.
 */
function newCell(record?: ItemRecord): PropItemComp & ItemView {
  const cell = new PropItemComp()
  cell.skinName = 'CommonItemIconSkin'
  cell.setProp(record)
  return stage.root.addChild(cell)
}

/** Items in a list; the rows stand when it comes back. */
function showList<T extends PropItem>(Row: new () => T, items: PropItemData[]): T[] {
  const list = new List()
  list.itemRenderer = Row
  list.itemRendererSkinName = 'CommonItemIconSkin'
  list.dataProvider = new ArrayCollection(items)
  stage.root.addChild(list)
  // The list makes its rows during layout, so a frame has to pass before its children can be
  // copied.
  finger.frames(1)
  return [...list.children] as unknown as T[]
}

/**
 * `look` names marks in this order, so the expected lists have to keep to it.
 */
const marks: MarkName[] = [
  ...([
    'mv_quality',
    'img_head',
    'img_relationship',
    'img_piece',
    'img_activity_limit',
    'icon_menpai',
  ] as const),
  ...([
    'lbl_box',
    'img_double',
    'tip_guishu',
    'tip5',
    'tips4',
    'img_get',
    'img_new',
    'choose',
    'g_level',
  ] as const),
]

/** Frame, picture, name and number, and which of its marks a cell shows. */
function look(cell: ItemView): unknown[] {
  const { quality, img, lbl_name: name, lbl_num: number } = cell
  // Hidden and empty labels both give '', which keeps four fixed places in the result; the marks
  // start at the fifth.
  const texts = [name, number].map((label) => (label?.visible && label.text) || '')
  const shown = marks.filter((mark) => markOf(cell, mark)?.visible)
  return [quality?.source, img?.visible ? img.source : '', ...texts, ...shown]
}

// A number of 0 leaves the label empty, while -1,500,000.5 is shortened to -150万. A `quality` in
// the record beats the table: 101 has frame 2 as a debt, but frame 9 in the last case.
test.each<[string, ItemRecord, unknown[]]>([
  ['nothing', { propId: -1 }, ['box_bg_1_png', 'icon_add_green_png', '', '']],
  ['a reward', { propId: 175, num: 3 }, ['box_bg_3_png', 'item_175_png', '强化石', '3']],
  ['none of it', { cId: 175, number: 0 }, ['box_bg_3_png', 'item_175_png', '强化石', '']],
  ['a debt', { propId: 101, num: -1_500_000.5 }, ['box_bg_2_png', 'item_101_png', '铜钱', '-150万']],
  [
    'a changed one',
    { propId: 175, toId: 109, num: 1, toNum: 5 },
    ['box_bg_5_png', 'item_109_png', '武学币', '5'],
  ],
  ['a chip', { propId: 141601 }, ['box_bg_6_png', 'item_140601_png', '断水砚碎片', '', 'img_piece']],
  ['a card', { propId: 1104 }, ['box_bg_4_png', 'item_1100_png', '伏虎拳', '', 'icon_menpai']],
  ['a token', { propId: 81002, lv: 2 }, ['box_bg_4_png', 'item_81002_png', '铜令', '', 'tip5']],
  ['a companion', { propId: 504 }, ['box_bg_4_png', '', '含烟的伞', '', 'img_head', 'img_relationship']],
  [
    'a piece of equipment',
    { propId: 20134, num: 1, coe: 110, qlty: 4 },
    ['box_bg_4_png', 'item_20130_png', '硬皮战裙', '', 'g_level'],
  ],
  [
    'what has every mark',
    {
      propId: 101,
      quality: 9,
      double: 1,
      belong: 1,
      isGet: 1,
      isNew: 1,
      opts: { nameVisible: false, chooseVisible: true },
    },
    [
      'box_bg_9_png',
      'item_101_png',
      '',
      '',
      'mv_quality',
      'img_double',
      'tip_guishu',
      'img_get',
      'img_new',
      'choose',
    ],
  ],
])('a cell shows %s, and nothing of what it showed before', (_name, record, expected) => {
  // The cell first shows another item with a number, a new mark and a level, so whatever `setProp`
  // forgets to clear turns up in the comparison.
  const before = { propId: 230002, num: 7, isNew: 1, isKillAwd: true, opts: { levelVisible: true } }
  const cell = newCell(before)
  cell.setProp(record)
  expect(look(cell)).toEqual(expected)
})

test('an item that stands for another becomes it, and one that is not in the tables is told', () => {
  const complain = vi.spyOn(console, 'error').mockImplementation(() => {})
  const record = { propId: 101, showPropId: 135 }
  // The array is worked out from left to right, so `record.propId` is read after the cell was
  // filled: the record itself has been rewritten from 101 to 135.
  expect([look(newCell(record))[1], record.propId]).toEqual(['item_135_png', 135])
  // An unknown item falls back to the picture of an empty cell and complains once.
  expect(look(newCell({ propId: 7 }))[1]).toBe('icon_add_green_png')
  expect(complain.mock.calls).toEqual([['7道具缺失']])
})

test('a tap shows the details, unless the layout says no', () => {
  const cell = newCell({ propId: 175 })
  // The value comes as a string here, as from a layout. 'false' must count as no, although a
  // string with content is truthy.
  Object.assign(cell, { clickDetail: 'false' })
  finger.tap(50, 50)
  expect(propItemClick).not.toHaveBeenCalled()
  cell.clickDetail = true
  // Switching on twice, and leaving and rejoining the stage, must not add up: the single tap below
  // has to open the details once.
  cell.clickDetail = true
  stage.root.removeChild(cell)
  stage.root.addChild(cell)
  vi.advanceTimersByTime(200)
  finger.tap(50, 50)
  expect(vi.mocked(propItemClick).mock.calls).toEqual([[{ propId: 175 }]])
})

test('rows gleam as long as they are there, treasures in their own way', () => {
  const { ARM_TREASURE_VIEW, ARM_TREASURE_REWARD_VIEW } = PropItemSource
  // The same treasure three times, told apart only by its source: the common light without one,
  // its own light in the treasure view, none in the reward view.
  const sources = [undefined, ARM_TREASURE_VIEW, ARM_TREASURE_REWARD_VIEW]
  const rows = showList(
    PropItem,
    sources.map((source) => ({ propId: 140601, source })),
  )
  // Undefined means that the row has no such mark; '' means that the mark is there but its movie
  // holds no file.
  const gleams = () =>
    rows.map((row) => markOf(row, 'mv_quality')?.visible && markOf(row, 'mv_quality')!.file)
  const expected = ['icon_2_ske_json', 'icon_treasure_1_ske_json']
  expect(gleams()).toEqual([...expected, undefined])
  const list = rows[0].parent!
  const [fresh] = showList(PropItem, [{ propId: 175, isNew: 1 }])
  expect(fresh.newMv).not.toBe(null)
  // Off the stage the movies give up their files. After the return a frame has to pass before the
  // rows have them again.
  stage.root.removeChild(list)
  expect(gleams()).toEqual(['', '', undefined])
  stage.root.addChild(list)
  finger.frames(1)
  expect(gleams()).toEqual([...expected, undefined])
})

test('fast cells are filled when their item changes, not at every layout', () => {
  // The list keeps this very object, and the test later changes it in place, so the cell has to
  // notice a new number without getting a new record.
  const item = { propId: 175, num: 1 }
  const list = Object.assign(new FastList(), {
    itemRenderer: PropFastItem,
    skinName: 'CommonFastItemIconSkin',
  })
  list.dataProvider = new ArrayCollection([item])
  stage.root.addChild(Object.assign(list, { width: 200, height: 200, layout: new VerticalLayout() }))
  // Forces a layout and returns the fills so far, so a count that stays the same means that the
  // layout left the cell alone.
  const layOut = () => {
    list.invalidateDisplayList()
    finger.frames(1)
    return vi.mocked(setPropItemData).mock.calls.length
  }
  expect([layOut(), layOut()]).toEqual([1, 1])
  item.num = 2
  // The layout comes first in the array, so the label is read after the second fill.
  expect([layOut(), (list._indexToRenderer.get(0) as PropFastItem & ItemView).lbl_num?.text]).toEqual([
    2,
    '2',
  ])
  list.visible = false
  // Once its cell is recycled, the item is filled in again at the next layout although nothing in
  // it has changed, which makes the third call.
  list.recycleItemRenderer(0)
  expect(layOut()).toBe(3)
})

test('a reward pops up in its turn, and turns into what it has become once', () => {
  // There is no `tranNum` here: a `toId` alone is enough for `trans` to tell the change.
  const record: PropItemData = { propId: 175, num: 2, toId: 109, toNum: 5 }
  const [cell] = showList(CRPPropItem, [record])
  const size = () => Number(cell.grp_main!.scaleX.toFixed(2))
  const seen = [size()]
  cell.showEffect()
  // 12 frames are 200 ms, the end of the growth to 1.25. The 8 frames after that, about 133 ms,
  // outlast the 100 ms back to 1.
  finger.frames(12)
  seen.push(size())
  finger.frames(8)
  // `showEffect` in the record is already false and no longer undefined, so this second call does
  // nothing.
  cell.showEffect()
  expect([...seen, size(), look(cell)[1]]).toEqual([0, 1.25, 1, 'item_175_png'])
  cell.stopEffect()
  // `stopEffect` has already changed the reward and set `hasTrans`, so this call only draws the
  // cell again and no second line flies.
  cell.trans()
  expect([size(), look(cell)[1], record.showEffect, cell.canTrans()]).toEqual([1, 'item_109_png', true, true])
  expect(vi.mocked(FlyPropItem.show).mock.calls).toEqual([[{ custom: true, name: 'main@lackLv' }]])
})

test('a great reward is thrown into its cell, and comes home when the list goes before that', () => {
  const [cell] = showList(CRPPropItem, [{ propId: 140601, num: 1 }])
  const group = cell.grp_main!
  const mv = { play: vi.fn() }
  cell.mv = mv as never
  cell.showEffect()
  // After 200 ms the growth of 160 ms is over and the pause of 200 ms still runs, so the group
  // rests in the middle of the stage.
  finger.frames(12)
  expect([group.parent === stage, group.x, group.y]).toEqual([true, 375, 667])
  // Now about 533 ms have gone by: the throw ended at 480 ms and started the movie, but the tween
  // itself would bring the group home only at 780 ms.
  finger.frames(20)
  expect(mv.play).toHaveBeenCalledWith('1', 1)
  // Taking the list away cuts the tween short, so `onExit` has to put the group back, at the place
  // kept in `home`.
  stage.root.removeChildren()
  expect([group.parent === cell, group.y, group.horizontalCenter]).toEqual([true, 56, 0])
})
