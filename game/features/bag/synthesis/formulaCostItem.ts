/*
 * Compares what the player owns of a material with what is needed, and draws the result in a cell.
 * Tokens count by durability and need more than the amount: 10 points do not suffice for 10, while
 * 10 ordinary items do. The synthesis box uses the same two functions for its limit and its last
 * check, so cell and box agree.
 */
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { setStatusColor } from '../../../core/view/format'
import { setImageSource } from '../../../core/view/layout'
import type { Material } from '../../../models/bag/hechengHelper'
import { TokenItemModel } from '../../../models/token/tokenItemModel'
import { ItemType } from '../../../shared/itemKinds'

/**
 * An id without a table row counts as an ordinary item.
 */
const isToken = (id: number) => getItemRow(id)?.type === ItemType.token

/** Tokens give of their durability. */
export const ownedOf = (id: number): number =>
  isToken(id) ? (TokenItemModel.getById(id)?.du ?? 0) : PropModel.getNum(id)

/** They must not be used up by it. */
export const suffices = ({ propId, num }: Material): boolean =>
  isToken(propId) ? ownedOf(propId) > num : ownedOf(propId) >= num

/** A material: what the player has of it, and what is needed. */
export class FormulaCostItem extends Item {
  declare img: Image
  declare quality: Image
  declare lbl_num: Label

  override onDataUpdate(material: Material | null): void {
    if (!material) return
    // The amount comes already multiplied by the chosen count.
    const { propId, num } = material
    setImageSource(this.img, getItemIcon(propId), true)
    this.quality.source = `box_bg_${getItemRow(propId)?.quality ?? 1}_png`
    this.lbl_num.text = `${ownedOf(propId)}/${num}`
    setStatusColor(this.lbl_num, suffices(material))
  }
}
