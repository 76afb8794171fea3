import type { Label } from '../../../../engine/text/label'
import { tr } from '../../../../framework/data/locale'
import { PropModel } from '../../../core/items/propModel'
import { screens } from '../../../core/session/screens'
import { PaperPropItem } from '../../../ui/items/propItem'
import { setGrey } from '../../../ui/widgets/greyed'

/** A pill; without one to take it only tells its name. */
export class PillIconItem extends PaperPropItem {
  declare lbl_name: Label

  override onDataUpdate(pill: PropModel | null, key?: string): void {
    super.onDataUpdate(pill, key)
    if (!pill) return
    // It stands below with what was taken.
    this.lbl_name.visible = false
    setGrey(this, pill.num > 0)
    if (!pill.num) this.hideMv()
  }

  protected override openDetails(): void {
    const { propId, num }: PropModel = this.data
    if (num) super.openDetails()
    else screens.tooltip(tr('main@noProp') + PropModel.getQualityName(propId))
  }
}
