/*
 * Shows items in their various forms: a sheet of cells with a fast list below it, flying lines,
 * tips, the cloud screen and tabbed shelves. The exported functions work independently and put
 * their parts straight on the stage or call a view's own show. cells feeds both the grid and the
 * list of showItemSheet, while Shelf is the page that showTabs hands to ViewState for its three
 * tabs.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { HorizontalLayout, TileLayout } from '../../../engine/ui/layout'
import { display } from '../../../framework/runtime/display'
import { List, TabBar } from '../../../framework/ui/widgets/lists'
import { FlyPropItem } from '../../../game/ui/items/flyPropItem'
import { PropFastItem } from '../../../game/ui/items/propFastItem'
import { PaperPropItem } from '../../../game/ui/items/propItem'
import { PropItemComp } from '../../../game/ui/items/propItemComp'
import { type PropItemData, PropItemSource } from '../../../game/ui/items/propItemData'
import type { TipContent } from '../../../game/ui/items/rewardTipView'
import { addTapTip } from '../../../game/ui/items/tapTips'
import { CloudLoadingView } from '../../../game/ui/loading/cloudLoadingView'
import { TabPage, ViewState } from '../../../game/ui/views/tabHost'
import { FastList } from '../../../game/ui/widgets/fastList'
import { setListData } from '../../../game/ui/widgets/listData'
import { TextTabItem } from '../../../game/ui/widgets/textTabItem'

/** An item of each kind, then a cell with each of its marks. */
const cells: PropItemData[] = [
  ...[101, 175, 1015, 7103, 20114, 1104, 141601, 140601, 80112, 100031].map((propId) => ({ propId, num: 1 })),
  ...[504, 507, 508, 505, 230002].map((propId) => ({ propId, num: 1 })),
  { propId: 101, num: 1_500_000 },
  { propId: 101, num: -1_500_000 },
  { propId: 20134, num: 1, coe: 120, qlty: 8 },
  { propId: 173, toId: 109, toNum: 5 },
  { propId: -1 },
  { propId: 503, num: 2, isNew: 1 },
  { propId: 506, num: 2, double: 1 },
  { propId: 511, num: 2, belong: 1 },
  { propId: 512, num: 2, isGet: 1 },
  { propId: 513, num: 12, opts: { chooseVisible: true } },
  ...[1, 4, 6, 8, 10].map((quality) => ({ propId: 7201 + (quality % 5), num: quality, quality })),
  { propId: 140602, num: 1, source: PropItemSource.ARM_TREASURE_VIEW },
  { propId: 81002, num: 1, lv: 2 },
  { propId: 185, num: 1, opts: { nameVisible: false } },
]

export function showItemSheet(): void {
  const ground = new Image('box_panel_night_png')
  Object.assign(ground, { width: display.stageW, height: display.stageH })
  // Added first, so that the cells and the list lie above it.
  display.stage.addChild(ground)
  cells.forEach((record, i) => {
    const cell = new PropItemComp()
    cell.skinName = 'CommonItemIconSkin'
    cell.setProp(record)
    // Five cells to a row. The 33 records fill seven rows, the last at y 1050. An eighth would
    // begin at 1215 and run into the list at 1200, so there is room for two more records.
    cell.x = 40 + (i % 5) * 140
    cell.y = 60 + Math.floor(i / 5) * 165
    display.stage.addChild(cell)
  })
  const list = Object.assign(new FastList(), {
    itemRenderer: PropFastItem,
    skinName: 'CommonFastItemIconSkin',
  })
  list.layout = Object.assign(new HorizontalLayout(), { gap: 28 })
  // Takes the records at index 14 to 18: item 230002, the large gain and loss of item 101, the
  // piece 20134 and item 173. The choice goes by position, so a record inserted further up shifts
  // it.
  list.dataProvider = new ArrayCollection(cells.slice(14, 19))
  display.stage.addChild(Object.assign(list, { x: 40, y: 1200, width: 680, height: 112 }))
}

/** Things won and lost, one after the other. */
export function showFlyingLines(): void {
  // The records come in several shapes: an item with a num, whose sign tells gain from loss, an
  // attribute with a value, a custom line known by its name, and a mixed one with words around the
  // item.
  FlyPropItem.show([
    { propId: 101, num: 123_456 },
    { propId: 1015, num: 1 },
    { propId: 172, num: -5 },
    { attr: 'atk', value: 120 },
    { propId: 80112, toNum: 30, tranNum: 1 },
    { custom: true, name: 'main@lackLv' },
    { mixed: true, propId: 140602, head: '成功将', tail: '惊风笔升至三星' },
  ])
}

/** Two signs near the edges, which explain themselves when they are tapped. */
export function showTips(): void {
  const rewards = [101, 175, 505, 1015, 140601].map((propId) => ({ propId, num: 3 }))
  const words =
    '攻击：出手时造成的伤害。<font color=#58b431>强化兵器</font>与修炼外功都能提高它，每一级都比上一级更难。'
  // Each tip points away from its near edge: the upper sign opens downwards, the lower one
  // upwards. On a stage 1334 high the lower sign sits at y 1194. The content may be marked-up
  // words or a list of rewards.
  const tips: [number, number, TipContent, string][] = [
    [660, 200, words, 'down'],
    [40, display.stageH - 140, rewards, 'up'],
  ]
  for (const [x, y, content, direction] of tips) {
    // addChild hands back the child it was given, so sign is the image itself and can receive the
    // tap.
    const sign = display.stage.addChild(
      Object.assign(new Image('icon_atk_png'), { x, y, width: 60, height: 60 }),
    )
    addTapTip(sign, content, true, direction)
  }
}

export function showClouds(): void {
  CloudLoadingView.show()
}

class Shelf extends TabPage {
  /**
   * Takes the ids as a single parameter, which is why showTabs wraps them once more in args.
   */
  constructor(ids: number[]) {
    super()
    const list = new List()
    // Four to a row, so the five weapons of the second tab need a second row.
    list.layout = Object.assign(new TileLayout(), {
      requestedColumnCount: 4,
      horizontalGap: 30,
      verticalGap: 44,
    })
    // Renderer and skin are chosen before the data arrives, so the items are made with them from
    // the start.
    list.itemRenderer = PaperPropItem
    list.itemRendererSkinName = 'CommonItemIconSkin'
    this.addChild(list)
    setListData(
      list,
      ids.map((propId) => ({ propId, num: 1 })),
    )
  }
}

/** Three tabs on paper, the second one chosen. */
export function showTabs(): void {
  const panel = display.stage.addChild(new Group())
  panel.addChild(Object.assign(new Image('box_panel_1_png'), { x: 25, y: 200, width: 700, height: 700 }))
  const tab = panel.addChild(Object.assign(new TabBar(), { x: 75, y: 250 }))
  tab.layout = Object.assign(new HorizontalLayout(), { gap: 9 })
  tab.itemRenderer = TextTabItem
  tab.itemRendererSkinName = 'TabItemSkin'
  const container = panel.addChild(Object.assign(new Group(), { x: 100, y: 350, width: 550, height: 500 }))
  const shelves: [string, number[]][] = [
    ['丹药', [1001, 1004, 1010]],
    ['兵器', [80111, 80112, 80113, 80114, 80115]],
    ['奇珍', [140601]],
  ]
  // The label doubles as the tab's name, and defaultSelectName below must match one of them
  // exactly. Whoever renames a shelf has to change both.
  const array = shelves.map(([text, ids]) => ({ name: text, text, type: Shelf, args: [ids] }))
  // The bar and the container are already in place on the panel; this object links them to the
  // pages, and nothing here needs to hold on to it.
  new ViewState({ tab, container, array, defaultSelectName: '兵器' })
}
