/*
 * Lists the weapon's skins in groups by type and shows the power of the one that is worn. refresh
 * builds the groups from ArmDataManager and ends with showPower, which can also run alone. Both
 * read the present state anew, so listeners need to pass nothing along.
 */
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache } from '../../../../framework/data/cache'
import { Component } from '../../../../framework/ui/component'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { watchType } from '../../../core/items/watchItems'
import { getUserField } from '../../../core/player/userField'
import { ArmDataManager } from '../../../models/arm/armDataManager'
import { skinAttributes } from '../../../models/arm/skinWorth'
import { tableRows } from '../../../models/tableRows'
import { ItemType } from '../../../shared/itemKinds'
import { powerOf } from '../../../shared/power'
import { setListData } from '../../../ui/widgets/listData'
import { explainPower, type FigureTip } from '../../../ui/widgets/powerFigures'
import { initScrollListVisible } from '../../../ui/widgets/scrollCulling'
import { ArmSkinTypeRow } from './armSkinTypeRow'
import { skinFigures } from './skinTexts'

/** Nothing while the weapon shows its own form. */
const wornSkin = (): object => tableRows.row('shenbing_skin', getUserField('armSkin')) ?? {}

/** The third page: what the weapon can look like. */
export class ArmSkinView extends Component {
  declare scr: Scroller
  declare list_shenbing: List
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip

  constructor() {
    super()
    this.skinName = 'ArmSkinSecondarySkin'
  }

  override onReady(): void {
    this.list_shenbing.itemRenderer = ArmSkinTypeRow
    initScrollListVisible(this.scr, this.list_shenbing, this.disposeArr)
    // Handed over as a function, so that it reads the skin worn when it runs and not the one worn
    // when the page opened.
    explainPower(this, this.btn_zhanli, this.g_tip, () => skinFigures(wornSkin(), 'arm@wornPower'))
    cache.onChange('ArmSkin.getList', this.refresh, this, this.disposeArr)
    // The bag matters as well, because a skin lying there can be activated.
    this.disposeArr.push(watchType(ItemType.armSkin, this.refresh, this))
    // The cells listen to this event themselves, so the groups need not be built again.
    this.on('user_armSkin_change', this.showPower, this)
    this.refresh()
  }

  private refresh(): void {
    const { skinTabs, skinIdDic } = ArmDataManager.Instance
    setListData(
      this.list_shenbing,
      skinTabs.map((type) => ({ type, ids: skinIdDic[type]! })),
    )
    this.showPower()
  }

  private showPower(): void {
    // With no skin worn this works on an empty object, so skinAttributes has to cope with one that
    // has no fields.
    this.btn_zhanli.lbl_num.text = String(powerOf(skinAttributes(wornSkin()).total))
  }
}
