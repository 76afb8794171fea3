/*
 * Compares the gems of two players, position by position. The view adds up the power of the gem
 * properties with masteries included, then builds a row for each slot with one Hole for each shown
 * hole. The row class hands its holes to a nested list, where each item draws the hole and
 * describes its gem. The tier travels inside the Hole, because the items work out the mastery
 * bonus themselves.
 */
import type { Image } from '../../../../../engine/ui/image'
import { tr } from '../../../../../framework/data/locale'
import { Item } from '../../../../../framework/ui/widgets/item'
import type { Label } from '../../../../../framework/ui/widgets/labels'
import type { List } from '../../../../../framework/ui/widgets/lists'
import { calcDataPower } from '../../../../core/attributes/propertySet'
import { getItemIcon } from '../../../../core/items/itemIcons'
import { getItemRow } from '../../../../core/items/itemTables'
import { formatBigNumber } from '../../../../core/util/bigNumber'
import { DEEP_GREEN } from '../../../../core/view/colours'
import { colorHtml, paperColour } from '../../../../core/view/format'
import { setHtmlText } from '../../../../core/view/richText'
import { getGemHole, getGemHoleKey, getGemMasterConf, shownHoles } from '../../../../models/role/gems'
import { tableRows } from '../../../../models/tableRows'
import { equipMasterOf } from '../../../../shared/growth/equipment'
import { percentOf, propertyKeys } from '../../../../shared/power'
import { setListData } from '../../../../ui/widgets/listData'
import { ContrastView, groundOf, type Shown, type Side } from '../contrastView'
import { getContrastSlots, positionName } from './slots'

interface Hole {
  side: Side
  kind: string
  /** 0 for an empty one. */
  gem: number
  /** The tier of its owner's mastery. */
  tier: number
}

/** The gems of all positions. */
export class ContrastGemView extends ContrastView {
  constructor() {
    super('GrpDataContrastGemSkin')
  }

  protected override fill(side: Side, { role }: Shown): void {
    const tier = equipMasterOf(role)
    // Two sources of mastery count for the power of every slot: the gem mastery configuration and
    // the equip_master row of this player's tier.
    const masteries = [getGemMasterConf(), tableRows.row('equip_master', tier)]
    const slots = getContrastSlots(side)
    const power = slots.reduce((sum, slot) => sum + calcDataPower(slot.getGemProperties(true, masteries)), 0)
    this.showPower(side, formatBigNumber(power))
    const rows = slots.map((slot) => ({
      position: slot.pos,
      holes: shownHoles.map((hole): Hole => {
        // Hole 4 is never looked up with getGemHole. It gets the empty type, as does a hole for
        // which the lookup finds nothing, and getGemHoleKey turns that into the key for the
        // picture.
        const type = hole === 4 ? '' : (getGemHole(slot.pos, hole)?.type ?? '')
        return { side, kind: getGemHoleKey(type), gem: slot.getGem(hole), tier }
      }),
    }))
    this.showRows(side, ContrastGemPosRow, rows)
  }
}

class ContrastGemPosRow extends Item {
  declare lbl_pos: Label
  declare list_hole: List

  override onDataUpdate(row: { position: number; holes: Hole[] } | null): void {
    if (!row) return
    this.lbl_pos.text = positionName(row.position)
    this.list_hole.itemRenderer = ContrastGemHoleItem
    setListData(this.list_hole, row.holes)
  }
}

class ContrastGemHoleItem extends Item {
  declare img_bg: Image
  declare img_hole: Image
  declare img_gem: Image
  declare lbl_name: Label

  override onDataUpdate(hole: Hole | null): void {
    if (!hole) return
    this.img_bg.source = groundOf(hole.side)
    this.img_hole.source = `box_gem_${hole.kind}_png`
    // Picture and name are reset before the early return, so an item that showed a gem earlier
    // does not keep it when it is given an empty hole.
    this.img_gem.visible = !!hole.gem
    this.lbl_name.text = 'main@gemEmpty'
    if (!hole.gem) return
    this.img_gem.source = getItemIcon(hole.gem)
    setHtmlText(this.lbl_name, describe(hole))
  }
}

/** Its name and what it gives, with what the owner's mastery adds. */
function describe({ gem, tier }: Hole): string {
  const { name = '', quality = 1 } = getItemRow(gem) ?? {}
  const lines = [`<font color=${paperColour(quality)} size=20>${tr(name)}</font>`]
  const row = tableRows.row('gem', gem)
  for (const key of propertyKeys) {
    const value = row?.[key]
    // A missing gem row, a missing property and a value of 0 are all passed over, so they leave no
    // line.
    if (!value) continue
    // The raised value is rounded down before the plain one is taken off. With 10 percent, 55
    // becomes 60.5, then 60, and the bonus is 5; a value of 3 becomes 3.3, then 3, and no bonus is
    // written.
    const more =
      Math.floor((value * (100 + percentOf(key, tableRows.row('equip_master', tier)))) / 100) - value
    const bonus = more > 0 ? colorHtml(`(+${more})`, DEEP_GREEN) : ''
    lines.push(`<font size=18>${tr(`main@${key}`)}:${value}${bonus}</font>`)
  }
  return lines.join('\n')
}
