/*
 * Shows one skin of the weapon in a box: its pictures, durability, limits, and either its
 * attributes or its salary text. The caller's id selects the table row that nearly everything else
 * is read from, while the other two arguments affect the title and the durability. Everything is
 * filled in once, when the box is ready.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { calcListPower } from '../../core/attributes/power'
import { getItemRow } from '../../core/items/itemTables'
import { setShownInLayout } from '../../core/view/layout'
import { POWERLESS, salaryText, skinRows } from '../../models/arm/skinWorth'
import { findRow } from '../../models/tableRows'
import { type ArmView, showArmView } from '../items/armView'
import { PropertyRowItem } from '../items/propertyRowItem'
import { setListData } from '../widgets/listData'
import { durabilityText, showLimit } from './lookTips'

/** A skin of the divine weapon. */
export class ArmSkinTipView extends UIComponent {
  declare img_skin: Image
  declare img_title: Image
  declare img_type: Image
  declare lbl_durabel: Label
  declare lbl_activity: Label
  declare img_activity_limit: Image
  declare img_effect: Image
  declare g_zhanli: Group
  declare lbl_zhanli: Label
  declare lbl_addition: Label
  declare list_shuxing: List
  declare com_arm: ArmView

  /** `durability` in place of that of a new one. */
  static show(id: number | string, obtained = false, durability = 0): ArmSkinTipView {
    return UI.openBox(new ArmSkinTipView(), Number(id), obtained, durability)
  }

  constructor() {
    super()
    this.skinName = 'ViewShenbingSkinInfoSkin'
  }

  override onReady(id: number, obtained: boolean, durability: number): void {
    // Set before the lookup, so an id without a row still gets its title while the rest of the
    // skin stays as it was.
    this.img_title.source = `tip_arm_god_${obtained ? 'get' : 'title'}_png`
    const row = findRow('shenbing_skin', id)
    if (!row) return
    this.img_skin.source = `title_${id}_png`
    this.img_type.source = `icon_arm_god_${getItemRow(id)?.quality ?? 1}_png`
    // A durability of 0 means none was given, and the row's count is shown: with a count of 30,
    // passing 12 shows 12 and passing 0 shows 30.
    this.lbl_durabel.text = durabilityText(durability || row.count)
    showLimit(this, row.limitScene && 'main@actSkinTip')
    this.img_effect.source = `img_arm_type_${row.label}_png`
    // Skins labelled POWERLESS take no room for a power figure, though the text is still filled
    // below.
    setShownInLayout(this.g_zhanli, row.label !== POWERLESS)
    const attributes = skinRows(row)
    this.lbl_zhanli.text = String(calcListPower(attributes))
    // The salary text and the attribute list exclude each other; a row with a salary shows the
    // text in place of the list.
    setShownInLayout(this.lbl_addition, !!row.salary)
    setShownInLayout(this.list_shuxing, !row.salary)
    this.lbl_addition.text = salaryText(row)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, attributes)
    const movie = showArmView(this.com_arm, 0, id)
    // Handed to disposeArr so that the animation is released together with the box.
    if (movie) this.disposeArr.push(movie)
  }
}
