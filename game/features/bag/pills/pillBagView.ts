/*
 * Builds one foldable block for each pill grade and shows the power that the taken pills give. The
 * blocks look after themselves; this page redraws the power when the player's power or the taken
 * pills change, and when the tip opens.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Label } from '../../../../engine/text/label'
import type { Group } from '../../../../engine/ui/group'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import type { List } from '../../../../framework/ui/widgets/lists'
import { PropertySet } from '../../../core/attributes/propertySet'
import { getPositionRow } from '../../../core/player/sectPosition'
import { TakePillModel } from '../../../models/bag/takePillModel'
import { type AttributeKey, powerOf } from '../../../shared/power'
import { TabPage } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { type PowerParts, showPower, tapTip } from '../../../ui/widgets/powerTip'
import { PillItem } from './pillItem'

/** Pills by their grades: what was taken, what there is, and what it has brought. */
export class PillBagView extends TabPage implements PowerParts {
  declare btn_fp: DisplayObject & { lbl_zhanli: Label }
  declare group: Group
  declare g_tip: DisplayObject
  declare lbl_per_atk: Label
  declare lbl_per_def: Label
  declare lbl_per_hp: Label
  declare lbl_zhanli_per: Label
  declare list_shuxing: List

  constructor() {
    super()
    this.skinName = 'FullBagPillSkin'
  }

  override onReady(): void {
    this.group.removeChildren()
    // The index in pillPropList is the grade itself, and PillItem reads its pills by the same
    // index.
    for (const grade of TakePillModel.pillPropList.keys()) this.group.addChild(new PillItem(grade))
    this.on('user_fp_change', this.showPower, this)
    // The player's own power may be told later, with all that it brings.
    cache.onChange('TakePill.getList', this.showPower, this, this.disposeArr)
    // The rows of the tip are not built while it is hidden, so they have to be filled when it is
    // shown.
    this.disposeArr.push(tapTip(this, this.btn_fp, this.g_tip, { shown: () => this.showPower() }))
    this.showPower()
  }

  /**
   * Shares its name with the imported helper: the bare call below is the helper, and
   * this.showPower is this method.
   */
  private showPower(): void {
    const position = getPositionRow()
    const attributes = TakePillModel.getPillAttrs()
    const set = PropertySet.create()
    set.setProperty(attributes, 1, false, position)
    showPower(this, { total: Math.floor(set.power), bonus: set.getMasterPropertyPower() }, position)
    // The set goes back for reuse, so the total and the bonus must have been read from it before.
    PropertySet.recyle(set)
    if (!this.g_tip.visible) return
    const rows = (Object.keys(attributes) as AttributeKey[]).map((key) => ({
      title: tr('main@pillFp_add', { name: tr(`main@${key}`) }),
      value: powerOf(TakePillModel.getPillAttrs(key)),
    }))
    // The sum of all attributes stands first, followed by a row for each attribute.
    setListData(this.list_shuxing, [{ title: tr('main@pillFp_all'), value: powerOf(attributes) }, ...rows])
  }
}
