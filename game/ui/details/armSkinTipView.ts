import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { calcListPower } from '../../core/attributes/power'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { setShownInLayout } from '../../core/view/layout'
import { getArmMasterLevel } from '../../models/arm/armDataManager'
import { findRow, tableRows } from '../../models/tableRows'
import { safeMultiply } from '../../shared/decimalMath'
import type { WeaponSkinRow } from '../../shared/growth/rows/shenbingSkin'
import { attributeKeys, withBonus } from '../../shared/power'
import { type ArmView, showArmView } from '../items/armView'
import { PropertyRowItem } from '../items/propertyRowItem'
import { setListData } from '../widgets/listData'
import { durabilityText, showLimit } from './lookTips'

/** Skins of this kind bring something else than power. */
const powerless = 3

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
    this.img_title.source = `tip_arm_god_${obtained ? 'get' : 'title'}_png`
    const row = findRow('shenbing_skin', id)
    if (!row) return
    this.img_skin.source = `title_${id}_png`
    this.img_type.source = `icon_arm_god_${getItemRow(id)?.quality ?? 1}_png`
    this.lbl_durabel.text = durabilityText(durability || row.count)
    showLimit(this, row.limitScene && 'main@actSkinTip')
    this.img_effect.source = `img_arm_type_${row.label}_png`
    setShownInLayout(this.g_zhanli, row.label !== powerless)
    const attributes = attributesOf(row)
    this.lbl_zhanli.text = String(calcListPower(attributes))
    setShownInLayout(this.lbl_addition, !!row.salary)
    setShownInLayout(this.list_shuxing, !row.salary)
    if (row.salary) this.lbl_addition.text = salaryText(row.salary, row.salaryValue)
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, attributes)
    const movie = showArmView(this.com_arm, 0, id)
    if (movie) this.disposeArr.push(movie)
  }
}

/** With what the player's mastery of weapons adds. */
function attributesOf(row: WeaponSkinRow): { key: string; num: number }[] {
  const { total } = withBonus(row, tableRows.row('shenbing_master', getArmMasterLevel()))
  return attributeKeys.flatMap((key) => (total[key] ? { key, num: total[key] } : []))
}

function salaryText(itemId: number, share = 0): string {
  return tr('main@monFashionTip', {
    name: PropModel.getName(itemId),
    count: `${safeMultiply(100, share)}%`,
  })
}
