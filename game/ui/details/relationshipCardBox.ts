/*
 * Fills a box with the picture, name, level and description of the person behind an item record:
 * the record leads to an item, and the item's value to a row of `npc_json`.
 */
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemRow } from '../../core/items/itemTables'
import { getRoleImage } from '../../core/view/heads'
import type { NpcRow } from '../../shared/world/rows'
import type { PropItemData } from '../items/propItemData'

/** The person that an item stands for. */
export class RelationshipCardBox extends UIComponent {
  declare cop_role: Image
  declare lbl_name: Label
  declare img_level: Image
  declare lbl_des: Label

  static show(record: PropItemData): RelationshipCardBox {
    return UI.openBox(new RelationshipCardBox(), record)
  }

  constructor() {
    super()
    this.skinName = 'CommonRelationshipSpSkin'
  }

  override onReady({ toId, propId, cId }: PropItemData): void {
    const item = getItemRow(toId || propId || cId || 0)
    // A value like '412|3' gives '412'. A missing item or value gives an empty string, and then
    // the table is not asked at all.
    const [person = ''] = String(item?.value ?? '').split('|')
    const npc = person && getConfig<NpcRow | null>('npc_json', person)
    if (!item || !npc) {
      console.error(`${item?.id}: ${person} is nobody`)
      return
    }
    this.cop_role.source = getRoleImage(npc.icon, 'full')!
    this.lbl_name.text = npc.name
    // The person's own quality counts, even when it is 0; the item's steps in only where the
    // person has none.
    this.img_level.source = `icon_relationship_${npc.quality ?? item.quality}_png`
    this.lbl_des.text = item.desc
  }
}
