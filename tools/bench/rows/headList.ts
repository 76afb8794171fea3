/*
 * Scrolls a list of 200 players whose heads are composed of parts, and the same list with a single
 * picture for each head. The two row classes share the handling of title and power and differ in
 * showHead and in the head part of their skins, so the heads are what the comparison measures.
 * openRankings must run first, as it loads the pictures and registers both skins; browse then
 * builds, scrolls and clears a list on the stage it is given.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Stage } from '../../../engine/display/stage'
import { resources } from '../../../engine/resource/resourceManager'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { VerticalLayout } from '../../../engine/ui/layout'
import { type ItemRenderer, List } from '../../../engine/ui/lists'
import { Scroller } from '../../../engine/ui/scroller'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { Item } from '../../../framework/ui/widgets/item'
import { type HeadRecord, type HeadView, setHeadView } from '../../../game/core/view/heads'
import type { Contest } from '../rows'
import { openItems } from './itemCells'
import '../../../game/ui/fillPorts'
import '../../../game/ui/registerViews'

const FRAMES = 100
const STEP = 43
const pageHeight = 900

const text = { $t: 'ombrel.Label', size: 22, verticalCenter: 0 }
/** A row of a ranking; only its head differs. */
const rowSkin = (head: object) => ({
  $sC: '$eSk',
  $bs: { width: 600, height: 100, $eleC: ['ground', 'head', 'title', 'power'] },
  $sP: ['ground', 'head', 'title', 'power'],
  ground: { $t: '$eI', source: 'box_row_1_png', width: 600, height: 96 },
  head: { x: 10, y: 6, ...head },
  title: { ...text, x: 130 },
  power: { ...text, right: 20 },
})

interface Player extends HeadRecord {
  name: string
  power: number
}

export class ComposedRow extends Item {
  /**
   * A declared field emits no code, so constructing a row cannot overwrite a part already assigned
   * under that name.
   */
  declare head: HeadView
  declare title: Label
  declare power: Label

  override onDataUpdate(player: Player | null): void {
    if (!player) return
    this.showHead(player)
    this.title.text = player.name
    this.power.text = String(player.power)
  }

  protected showHead(player: Player): void {
    setHeadView(this.head, player)
  }
}

class PlainRow extends ComposedRow {
  /**
   * PlainRowSkin has a picture where ComposedRowSkin has a head component, hence the cast.
   */
  protected override showHead({ sex }: Player): void {
    ;(this.head as unknown as Image).source = `role_head_${sex === 1 ? 60004 : 60005}_png`
  }
}

export const players = Array.from({ length: 200 }, (_, at): Player => {
  const sex = 1 + (at % 2)
  const part = (turn: number) => 1 + ((at + turn) % 3)
  // The first player gets [1, 1, 2, 3, 2, 1, 0, 0, 3]. Sex repeats after two players and the parts
  // after three, so there are six different looks.
  const skin = [sex, part(0), part(1), part(2), part(1), part(0), 0, 0, part(2)]
  return { name: `江湖客${at}`, power: 9000 - at, sex, skin, group: 1 + (at % 6), pos: 1 }
})

/** A stage with rankings, and with the pictures that heads need. */
export async function openRankings(): Promise<Stage> {
  const stage = await openItems()
  for (const group of ['avatar', 'people', 'heads']) await resources.loadGroup(group)
  JSONParseClass.setData({
    ComposedRowSkin: rowSkin({
      $t: 'ombrel.Component',
      skinName: 'CommonPlayerHeadSkin',
      scaleX: 0.5,
      scaleY: 0.5,
    }),
    PlainRowSkin: rowSkin({ $t: '$eI', width: 86, height: 86 }),
  } as never)
  return stage
}

/** Opens a list and scrolls through it. */
export function browse(stage: Stage, renderer: new () => ItemRenderer, skin: string, rows: object[]): void {
  const list = new List()
  list.itemRenderer = renderer
  list.itemRendererSkinName = skin
  list.layout = Object.assign(new VerticalLayout(), { gap: 4 })
  list.dataProvider = new ArrayCollection(rows)
  stage.root.addChild(Object.assign(new Scroller(), { width: 600, height: pageHeight, viewport: list }))
  stage.render()
  // The rows must overflow the page: with a way of 0 the remainder below would be NaN.
  const way = list.contentHeight - pageHeight
  for (let i = 1; i <= FRAMES; i++) {
    // With 200 rows of 100 and gaps of 4 the way is 20,796 - 900 = 19,896, so 100 steps of 43 end
    // at 4,300 without wrapping; a shorter list would start again from the top.
    list.scrollV = (i * STEP) % way
    stage.render()
  }
  stage.root.removeChildren()
}

/** Scrolling through a ranking, against the same one with one picture for each player. */
export async function setup(): Promise<Contest> {
  const stage = await openRankings()
  return {
    ours: () => browse(stage, ComposedRow, 'ComposedRowSkin', players),
    reference: () => browse(stage, PlainRow, 'PlainRowSkin', players),
    dispose: () => stage.dispose(),
  }
}
