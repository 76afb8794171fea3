/*
 * Presents the mastery tier that the player holds when the view becomes ready: its name in the
 * quality colour, the weapon at the tier's grade, and the attribute rows that risenRows makes from
 * this tier and the one before. curArmMaster must therefore already be the new tier by then.
 */
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setQualityColor } from '../../../core/view/format'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { risenRows } from '../../../ui/growth/masterRows'
import type { ArmView } from '../../../ui/items/armView'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { WeaponPicture } from '../weaponPicture'
import { masterRow } from './grades'

/** A new tier of the weapon's mastery. */
export class ArmPromotionView extends UIComponent {
  declare lbl_lv: Label
  declare comp_head: ArmView
  declare list: List
  private readonly weapon = new WeaponPicture()

  static show(): ArmPromotionView {
    return UIOpen.openBox(new ArmPromotionView())
  }

  constructor() {
    super()
    this.skinName = 'ViewArmPromotionSkin'
  }

  override onReady(): void {
    const { armMasterIds, curArmMaster } = ArmDataManager.Instance
    const tier = masterRow(curArmMaster)
    if (!tier) return
    this.lbl_lv.text = tier.name
    setQualityColor(this.lbl_lv, tier.quality)
    this.weapon.show(this.comp_head, tier.lv)
    this.list.itemRenderer = PropertyRowItem
    // With ids 5, 10 and 15 a current tier of 10 finds 5. The first tier sits at index 0, so the
    // lookup at -1 gives undefined and risenRows gets no earlier row.
    const before = armMasterIds[armMasterIds.indexOf(curArmMaster) - 1]
    setListData(this.list, risenRows(tier, before === undefined ? undefined : masterRow(before)))
  }

  override onExit(): void {
    this.weapon.dispose()
  }
}
