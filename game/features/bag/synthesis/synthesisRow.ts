/*
 * Draws a row of recipes as an inner list and opens the box of the one that is tapped. The outer
 * list hands over an array that may have gaps; each entry gets a cell, which hides itself for a
 * gap and is dimmed when the materials do not suffice.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import type { ItemTapEvent } from '../../../../engine/ui/lists'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemIconRes } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { addItemTapListener } from '../../../core/util/disposables'
import { setQualityColor } from '../../../core/view/format'
import { setImageSource } from '../../../core/view/layout'
import { HechengHelper, type Recipe } from '../../../models/bag/hechengHelper'
import { ItemEffectType, ItemType } from '../../../shared/itemKinds'
import type { ItemRow } from '../../../shared/tables'
import { setListData } from '../../../ui/widgets/listData'
import { SynthesisDetailBox } from './synthesisDetailBox'

/** Three things to make. */
export class SynthesisRow extends Item {
  declare list_item_1: List

  override onReady(): void {
    this.disposeArr.push(
      addItemTapListener(this.list_item_1, ({ item }: ItemTapEvent) => {
        // Gaps can be tapped too but open nothing. The box wants the id under the name propId,
        // which a recipe does not have.
        if (item) SynthesisDetailBox.show({ ...(item as Recipe), propId: item.id })
      }),
    )
  }

  override onDataUpdate(recipes: (Recipe | undefined)[] | null): void {
    this.list_item_1.itemRenderer = SynthesisCell
    setListData(this.list_item_1, recipes ?? [])
  }
}

/** One of them: bright when there is enough of everything. */
class SynthesisCell extends Item {
  declare lbl_name: Label
  declare img: Image
  declare quality: Image
  declare bg: DisplayObject

  override onDataUpdate(recipe: Recipe | null): void {
    const row = recipe ? getItemRow(recipe.id) : null
    // Set both ways, since a cell that was hidden for a gap may get a recipe later.
    this.visible = !!row
    if (!row) return
    this.lbl_name.text = row.name
    setQualityColor(this.lbl_name, row.quality, true)
    setImageSource(this.img, getItemIconRes(row.icon), true)
    this.quality.source = `box_bg_${row.quality}_png`
    const isReady = canMake(row)
    this.bg.visible = isReady
    // The alpha is written in both cases as well, or a cell that is used again would stay dim.
    this.alpha = isReady ? 1 : 0.5
  }
}

/**
 * The order counts: an effect type with mixed recipes is looked up in their table whatever its
 * item type is. SynthesisDetailBox asks the same question first when it chooses its table.
 */
function canMake({ id, type, effectType }: ItemRow): boolean {
  if (HechengHelper.otherType.includes(effectType))
    return HechengHelper.checkDanyao(id, 'formula_multiple_json')
  if (type === ItemType.token) return HechengHelper.checkToken(id)
  const isSimple = effectType === ItemEffectType.danyao || effectType === ItemEffectType.gem
  // Things of any other kind are not checked at all and stay dim.
  return isSimple && HechengHelper.checkDanyao(id)
}
