/*
 * Compares the attributes that three sources gave both players, one row for a source. For either
 * side fill picks the records out of the player's modules, attributesIn turns them into attribute
 * entries, and sources without any are dropped before the base class gets the rows. The row
 * renderer then hands the entries on to a nested list.
 */
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { propertyKeys } from '../../../shared/power'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import { moduleLabel } from '../infoModules'
import { ContrastView, groundOf, type Shown, type Side } from './contrastView'

interface RoleModule {
  module: string
  attributes: PropertyRowData[]
}

/**
 * The names are keys into the player's modules and also choose the label of the row; their order
 * is the order of the rows.
 */
const modules = ['level', 'groupTeach', 'title'] as const

/** What levels, baths and titles have made of both. */
export class ContrastRoleView extends ContrastView {
  constructor() {
    super('GrpDataContrastRoleSkin')
  }

  protected override fill(side: Side, player: Shown): void {
    this.showPower(side, formatBigNumber(player.powers.role.fp))
    const rows = modules.map((module) => ({ module, attributes: attributesIn(player.modules[module]) }))
    // With nothing from any of the three sources the list is empty, and the base class shows its
    // picture for that where the skin has one.
    this.showRows(
      side,
      ContrastRoleModuleRow,
      rows.filter(({ attributes }) => attributes.length),
    )
  }
}

/** Percentages stand under the attribute that they raise. */
function attributesIn(record: Record<string, number> = {}): PropertyRowData[] {
  // The entries follow the order of propertyKeys, not that of the record. A missing record
  // defaults to an empty one and gives no entries.
  return propertyKeys.flatMap((key) => {
    const percent = record[`${key}Per`] ?? 0
    // A percentage above 0 makes the entry, and the plain amount is looked at only without one. A
    // 5 under the Per name gives the number 5 with the text 5%.
    if (percent > 0) return { key, num: percent, specStr: `${percent}%` }
    const num = record[key] ?? 0
    return num > 0 ? { key, num } : []
  })
}

class ContrastRoleModuleRow extends Item {
  declare img_bg: Image
  declare lbl_type: Label
  declare list_data: List

  override onDataUpdate(row: (RoleModule & { side: Side }) | null): void {
    if (!row) return
    this.img_bg.source = groundOf(row.side)
    this.lbl_type.text = moduleLabel(row.module)
    this.list_data.itemRenderer = PropertyRowItem
    setListData(this.list_data, row.attributes)
  }
}
