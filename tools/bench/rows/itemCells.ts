/*
 * Measures scrolling through a bag of 200 items against one of 20 on the same game stage.
 * openItems prepares that stage with its texts, tables and picture groups, and setup makes one
 * closure for each side. A run builds a fresh list, scrolls it for 100 frames and empties the
 * stage, so its time holds the filling as well as the scrolling.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Stage } from '../../../engine/display/stage'
import { resources } from '../../../engine/resource/resourceManager'
import { setClock } from '../../../engine/time/clock'
import { TileLayout } from '../../../engine/ui/layout'
import { Scroller } from '../../../engine/ui/scroller'
import { playTypical } from '../../../game/models/testing'
import { PropFastItem } from '../../../game/ui/items/propFastItem'
import { openGameStage } from '../../../game/ui/testing'
import { FastList } from '../../../game/ui/widgets/fastList'
import type { Contest } from '../rows'
import { withoutFilling } from './pictures'

const FRAMES = 100
/** A quick flick. */
const STEP = 43
/** Two rows, so that 20 items have to be scrolled as well. */
const pageHeight = 237

const tables = ['item', 'equip', 'booty', 'fashion', 'npc']

/** The game's own skins, pictures and tables, and a player. */
export async function openItems(): Promise<Stage> {
  const { stage } = await openGameStage(['main', 'item', 'base', 'gp'], tables)
  // Time passes by itself here.
  setClock(null)
  withoutFilling(stage.canvas)
  for (const group of ['kit', 'items']) await resources.loadGroup(group)
  playTypical(30)
  return stage
}

const kinds = [101, 172, 174, 175, 185, 200, 503, 505, 511, 1001, 1004, 1015, 1021, 1063, 7201, 7303]

/**
 * The 16 kinds repeat but the numbers go on: i = 16 has propId 101 again, with num 1 + 16 * 37 =
 * 593.
 */
export const someItems = (count: number) =>
  Array.from({ length: count }, (_, i) => ({ propId: kinds[i % kinds.length], num: 1 + i * 37 }))

function showBag(stage: Stage, count: number): FastList {
  const list = new FastList()
  list.itemRenderer = PropFastItem
  list.skinName = 'CommonFastItemIconSkin'
  list.layout = Object.assign(new TileLayout(), {
    requestedColumnCount: 5,
    horizontalGap: 13,
    verticalGap: 13,
  })
  list.dataProvider = new ArrayCollection(someItems(count))
  stage.root.addChild(Object.assign(new Scroller(), { width: 612, height: pageHeight, viewport: list }))
  stage.render()
  return list
}

export async function setup(): Promise<Contest> {
  const stage = await openItems()
  const browse = (count: number) => () => {
    const list = showBag(stage, count)
    // The height is read after showBag has rendered. The content must be higher than the page,
    // since a way of 0 would make the remainder below NaN. With cells 112 high, 20 items give 4 *
    // 112 + 3 * 13 = 487 and a way of 250, so frame 6 wraps from 258 to 8.
    const way = list.contentHeight - pageHeight
    for (let i = 1; i <= FRAMES; i++) {
      list.scrollV = (i * STEP) % way
      stage.render()
    }
    stage.root.removeChildren()
  }
  return { ours: browse(200), reference: browse(20), dispose: () => stage.dispose() }
}
