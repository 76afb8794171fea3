import type { Image } from '../../../engine/ui/image'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemRow } from '../../core/items/itemTables'
import { ItemType } from '../../shared/itemKinds'
import { CRPPropItem } from '../../ui/items/crpPropItem'
import type { PropItemData } from '../../ui/items/propItemData'

const DISC = -28

/** A card as it was drawn: whoever practises its art, on the colour of its quality. Other things lie on plain paper. */
export class DrawnCard extends CRPPropItem {
  declare img_ground: Image
  declare img_art: Image
  declare img: Image
  declare lbl_num: Label
  declare lbl_card: Label

  override onDataUpdate(record: PropItemData | null): void {
    super.onDataUpdate(record)
    if (!record) return
    const row = getItemRow((record.hasTrans && record.toId) || record.propId || 0)
    const isCard = row?.type === ItemType.card
    this.img_ground.source = `card_ground_${isCard ? row.quality : 0}_png`
    this.img_art.visible = isCard
    if (isCard) this.img_art.source = `card_art_${Math.floor(row.id / 100) % 10}_png`
    this.img.visible = !isCard
    // On the pale disc.
    this.img.verticalCenter = DISC
    this.lbl_num.visible = !isCard || Number(record.num) > 1
    this.lbl_card.text = row?.name ?? ''
  }
}
