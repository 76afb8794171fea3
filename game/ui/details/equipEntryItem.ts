/*
 * Draws one entry of a piece of equipment as an icon with a text and a tip on tap. The entry's
 * table row decides by its type which icon, wording and explanation are used. Attribute entries
 * also take the mastery level of the piece into account, so their number depends on the model and
 * not on the row alone.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { formatPropertyValue } from '../../core/attributes/propertyRows'
import { getEquipMasterPer } from '../../models/role/equipMaster'
import type { EquipPropModel } from '../../models/role/equipPropModel'
import { findRow } from '../../models/tableRows'
import { safeMultiply } from '../../shared/decimalMath'
import { EquipEntryType } from '../../shared/growth/kinds'
import type { EquipEntryRow } from '../../shared/growth/rows/equipEntry'
import type { AttributeKey } from '../../shared/power'
import { addTapTip } from '../items/tapTips'

export interface EquipEntryData {
  model: EquipPropModel
  /** 0 for one that is still to be identified. */
  entryId: number
  /** Say which level the piece asks for then. */
  showUseLv?: boolean
  /** What the mastery adds stands apart. */
  isContrast?: boolean
}

/** Something that a piece of equipment can do beside its attributes. */
export class EquipEntryItem extends Item {
  declare g_jianding: DisplayObject
  declare g_weijianding: DisplayObject
  declare btn_icon: Button & { img_icon: Image }
  declare lbl_icon_num: Label

  override onDataUpdate(entry: EquipEntryData | null): void {
    if (!entry) return
    const row = entry.entryId ? findRow('equip_entry', entry.entryId) : undefined
    // An id of 0 shows the unidentified part. An id that has no row hides both parts, and nothing
    // more is filled in.
    this.g_jianding.visible = !!row
    this.g_weijianding.visible = !entry.entryId
    if (!row) return
    this.btn_icon.img_icon.source = iconOf(row)
    this.lbl_icon_num.text = textOf(row, entry)
    const tip = addTapTip(this.btn_icon, explain(row))
    if (tip) this.disposeArr.push(tip)
  }
}

/**
 * Level and addition entries have fixed icons, whereas the others build the picture's name from
 * the row's value.
 */
function iconOf({ type, value }: EquipEntryRow): string {
  if (type === EquipEntryType.level) return 'icon_equipdown_png'
  if (type === EquipEntryType.addition) return 'icon_equippercent_png'
  return type === EquipEntryType.talent ? `icon_tianfu_${value}_1_png` : `icon_${value}_png`
}

function textOf(row: EquipEntryRow, { model, showUseLv, isContrast }: EquipEntryData): string {
  if (row.type === EquipEntryType.property) return `+${pointsOf(row, model, isContrast)}`
  const desc = tr(row.desc ?? '')
  // The level is added for a level entry with a value other than 0, when the caller asks for it: a
  // useLv of 55 puts (55) behind the description.
  const lowers = row.type === EquipEntryType.level && showUseLv && Number(row.value) !== 0
  return lowers ? `${desc}(${model.useLv})` : desc
}

/**
 * The mastery's share is a percentage of the row's points. With 200 points and 15 percent, more is
 * 30: apart gives 200 and +30 separately, otherwise 230 is shown, each through the attribute's own
 * format.
 */
function pointsOf({ value, value1 = 0 }: EquipEntryRow, { masterLv }: EquipPropModel, apart = false): string {
  const key = value as AttributeKey
  const more = safeMultiply(value1, getEquipMasterPer(key, masterLv) / 100)
  // Rounded to two decimals first, which keeps long fractions out of the text.
  const text = (points: number) => formatPropertyValue(Number(points.toFixed(2)), false, key, true)
  return apart ? `${text(value1)}(+${text(more)})` : text(value1 + more)
}

function explain({ type, value }: EquipEntryRow): string {
  if (type === EquipEntryType.property) return `${tr(`main@${value}`)}:${tr(`main@${value}Desc`)}`
  // One translated text holds the tips of the types, split at the bars and picked by the type's
  // number, so its parts must keep that order. Type 2 takes the third part, and a missing part
  // gives an empty tip.
  return tr('main@equipEntryTip').split('|')[type] ?? ''
}
