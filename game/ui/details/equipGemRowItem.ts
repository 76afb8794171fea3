/*
 * Draws one gem hole of an equipment slot, either empty or with the gem's name, icon and
 * attributes. The slot supplies both the gem and the mastery levels that raise it, so the row fits
 * whoever the slot belongs to.
 */
import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { PropertySet } from '../../core/attributes/propertySet'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { setQualityColor } from '../../core/view/format'
import type { EquipSlot } from '../../models/role/equipSlot'
import { getGemHole, getGemHoleKey } from '../../models/role/gems'
import { findRow, tableRows } from '../../models/tableRows'
import { applyPerBonus } from '../../shared/power'
import { PropertyRowItem } from '../items/propertyRowItem'
import { setListData } from '../widgets/listData'

interface EquipGemRow {
  posModel: EquipSlot
  /** The hole, from 1 on. */
  grid: number
}

/** A hole of a position, and the gem in it with what its wearer's masteries make of it. */
export class EquipGemRowItem extends Item {
  declare lbl_name: Label
  declare img_gem: Image
  declare img_bg: Image
  declare list_shuxing: List

  override onDataUpdate(row: EquipGemRow | null): void {
    if (!row) return
    const { posModel: slot, grid } = row
    // The background follows the type of the hole and is set for empty holes too.
    this.img_bg.source = `box_gem_${getGemHoleKey(getGemHole(slot.pos, grid)?.type ?? '')}_small_png`
    const gem = slot.getGem(grid)
    // A gem id of 0 means an empty hole; the state is switched before the parts of that state are
    // filled.
    this.currentState = gem ? 'state_1' : 'state_2'
    if (gem) this.showGem(gem, slot)
    else this.lbl_name.text = 'main@gemEmpty'
  }

  private showGem(gem: number, { gemMasterLv, masterLv }: EquipSlot): void {
    const item = getItemRow(gem)
    this.lbl_name.text = item?.name ?? ''
    setQualityColor(this.lbl_name, item?.quality ?? 1, true)
    this.img_gem.source = getItemIcon(gem)
    // Both masteries raise the gem: one by the gem mastery level, one by the equipment mastery
    // level. They are read from the slot, not from the player's own fields.
    const masteries = [tableRows.row('gem_master', gemMasterLv), tableRows.row('equip_master', masterLv)]
    // A gem without a row starts from no attributes at all instead of failing.
    const attributes = applyPerBonus(findRow('gem', gem) ?? {}, masteries)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, new PropertySet(attributes).getPropertys())
  }
}
