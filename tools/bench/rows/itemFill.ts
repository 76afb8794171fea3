/*
 * Measures how long the game's item cell takes to be created, filled and drawn, against a minimal
 * cell with the same parts. Both sides go through the same show function on the stage from
 * openItems, with 60 equal items in six columns, and differ only in renderer class and skin. Each
 * run makes a new list and takes it off again, so no cells carry over in the list.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { TileLayout } from '../../../engine/ui/layout'
import { type ItemRenderer, List } from '../../../engine/ui/lists'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { Item } from '../../../framework/ui/widgets/item'
import { getItemIconRes } from '../../../game/core/items/itemIcons'
import { getItemRow } from '../../../game/core/items/itemTables'
import { setQualityColor } from '../../../game/core/view/format'
import { PropItem } from '../../../game/ui/items/propItem'
import type { Contest } from '../rows'
import { openItems, someItems } from './itemCells'

const text = { $t: 'ombrel.Label', size: 20, stroke: 2 }
/**
 * The entries of $sP bear the same names as the fields of BareCell, which is how onDataUpdate
 * reaches the parts. A part renamed here has to be renamed there and in $eleC.
 */
const bareSkin = {
  $sC: '$eSk',
  $bs: { width: 112, height: 112, $eleC: ['frame', 'icon', 'number', 'title'] },
  $sP: ['frame', 'icon', 'number', 'title'],
  frame: { $t: '$eI', width: 112, height: 112 },
  icon: { $t: '$eI', horizontalCenter: 0, verticalCenter: 0 },
  number: { ...text, right: 7, bottom: 4 },
  title: { ...text, horizontalCenter: 0, y: 116 },
}

/** A row with the same pictures and texts, and nothing else. */
class BareCell extends Item {
  /**
   * With declare, these fields emit no code. An ordinary field could be set to undefined after the
   * base constructor has run, and wipe out a part already assigned.
   */
  declare frame: Image
  declare icon: Image
  declare number: Label
  declare title: Label

  override onDataUpdate(item: { propId: number; num: number } | null): void {
    if (!item) return
    // Each propId in someItems needs a row in the item table, as a missing one throws at
    // row.quality.
    const row = getItemRow(item.propId)!
    this.frame.source = `box_bg_${row.quality}_png`
    this.icon.source = getItemIconRes(row.icon)
    this.number.text = String(item.num)
    this.title.text = row.name
    setQualityColor(this.title, row.quality)
  }
}

export async function setup(): Promise<Contest> {
  const stage = await openItems()
  // The skin has to be registered before the reference side's list names it.
  JSONParseClass.setData({ BareCellSkin: bareSkin } as never)
  const show = (renderer: new () => ItemRenderer, skin: string) => () => {
    const list = new List()
    list.itemRenderer = renderer
    list.itemRendererSkinName = skin
    list.layout = Object.assign(new TileLayout(), { requestedColumnCount: 6 })
    list.dataProvider = new ArrayCollection(someItems(60))
    stage.root.addChild(list)
    stage.render()
    stage.root.removeChildren()
  }
  return {
    ours: show(PropItem, 'CommonItemIconSkin'),
    reference: show(BareCell, 'BareCellSkin'),
    dispose: () => stage.dispose(),
  }
}
