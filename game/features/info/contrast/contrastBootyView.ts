/*
 * Shows the owned treasures in two columns, grouped by grade, with their number and the attributes
 * they give together. The base class calls fill for either side; gradesOf does the reckoning from
 * the player's record and the tables, and the row renderer merely displays the result. The weapon
 * counts too, since its level sets the mastery that goes into the sums.
 */
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { tableRows } from '../../../models/tableRows'
import { bookAttributes } from '../../../shared/growth/book'
import { weaponMasterOf } from '../../../shared/growth/growth'
import type { PlayerRole } from '../../../shared/playerCard'
import { type AttributeKey, propertyKeys, withBonus } from '../../../shared/power'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { setListData } from '../../../ui/widgets/listData'
import { ContrastView, groundOf, type Shown, type Side } from './contrastView'

interface Grade {
  group: number
  count: number
  attributes: Map<AttributeKey, number>
}

/** The treasures of the weapons' books, by grade. */
export class ContrastBootyView extends ContrastView {
  constructor() {
    super('GrpDataContrastPreciousnessSkin')
  }

  protected override fill(side: Side, { role, powers }: Shown): void {
    const { booty } = powers
    this.showPower(side, formatBigNumber(typeof booty === 'object' ? booty.fp : 0))
    // A player without any records gets an empty list instead of four empty grades, which lets the
    // base class show its picture for having nothing. The test looks at the records, so somebody
    // whose treasures are all at level 0 still gets the four rows.
    this.showRows(side, ContrastBootyGroupRow, role.bootys?.length ? gradesOf(role) : [])
  }
}

/** What each grade gives, with the mastery of the owner's weapon. */
function gradesOf({ arm = 0, bootys = [] }: PlayerRole): Grade[] {
  const tier = weaponMasterOf(arm, tableRows)
  const mastery = tableRows.row('shenbing_master', tier)
  // Records at level 0 and ids that the table does not know drop out here. The lookups below that
  // assume a row rely on this.
  const owned = bootys.filter(({ id, lv }) => lv > 0 && tableRows.row('booty', id))
  // Grades 1 to 4 appear even when nothing in them is owned, while another grade joins through an
  // owned treasure. Treasures in 2 and 6 give rows for 1, 2, 3, 4 and 6.
  const groups = new Set([1, 2, 3, 4, ...owned.map(({ id }) => tableRows.row('booty', id)!.group)])
  const models = owned.map((record) => ArmBookModel.create(record))
  return [...groups]
    .sort((a, b) => a - b)
    .map((group) => {
      const members = owned.filter(({ id }) => tableRows.row('booty', id)!.group === group)
      const attributes: Grade['attributes'] = new Map()
      const add = (key: AttributeKey, num: number) => {
        // Amounts for the same attribute add up. Zero and less leave no entry, so the row does not
        // list attributes without a gain.
        if (num > 0) attributes.set(key, (attributes.get(key) ?? 0) + num)
      }
      // Cut to whole points one by one, as their power is reckoned.
      for (const record of members) {
        const { total } = withBonus(bookAttributes(record, tableRows.row('booty', record.id)), mastery)
        for (const key of propertyKeys) add(key, total[key] ?? 0)
      }
      // The gain of the grade as a whole comes on top of its members' own. The call takes the
      // models of all grades and is told by its last argument which one is meant. Amounts are
      // floored before they are added: 12.7 adds 12, and 0.8 adds nothing.
      for (const { key, num } of ArmBookModel.getGroupPowerPropertys(models, tier, group))
        add(key, Math.floor(num))
      return { group, count: members.length, attributes }
    })
}

class ContrastBootyGroupRow extends Item {
  declare img_bg: Image
  declare lbl_quality: Label
  declare lbl_num: Label
  declare list_data: List

  override onDataUpdate(row: (Grade & { side: Side }) | null): void {
    if (!row) return
    this.img_bg.source = groundOf(row.side)
    this.lbl_quality.text = `main@armGroup${row.group}`
    this.lbl_num.text = String(row.count)
    this.list_data.itemRenderer = PropertyRowItem
    setListData(
      this.list_data,
      [...row.attributes].map(([key, num]) => ({ key, num })),
    )
  }
}
