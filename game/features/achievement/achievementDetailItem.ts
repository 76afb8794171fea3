/*
 * Draws one step of an achievement as a row: its text with the progress, its awards and either a
 * claim button or the finished mark. The row's data comes in through show(), which may run many
 * times for the same step as the progress changes. A tap sends the claim, and the step is then put
 * at the end of the order that the detail view sorts by.
 */
import type { Group } from '../../../engine/ui/group'
import { tr } from '../../../framework/data/locale'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { statusHtml } from '../../core/view/format'
import { setHtmlText } from '../../core/view/richText'
import { AchievementModel } from '../../models/tasks/achievementModel'
import { PaperPropItem } from '../../ui/items/propItem'
import { claimFlying } from '../../ui/tasks/claims'
import { ListRow } from '../../ui/tasks/listRow'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'

/** Up while a step is being claimed. */
export const ACHIEVEMENTS = 'ach_ani'

/** A step of an achievement. */
export class AchievementDetailItemRenderer extends ListRow<AchievementModel> {
  declare lbl_desc: Label
  declare list: List
  declare lbl_lingqu: Button
  declare grp_finish: Group
  /**
   * The cId whose awards the list now holds; 0 stands for none yet.
   */
  private shownId = 0

  constructor() {
    super()
    this.skinName = 'ItemAchiDetailSkin'
    this.anchorOffsetX = 313
    this.anchorOffsetY = 86
  }

  override onReady(): void {
    this.lbl_lingqu.throttle = 1000
    this.tap(this.lbl_lingqu, () => this.claim())
    // Cleared before the base class goes on, so that the next show() fills the award list again
    // even if the step is the same as before.
    this.shownId = 0
    super.onReady()
  }

  /**
   * With 150 of 100 the step is reached: the text ends in 150/100 and the button can be pressed.
   * Once it is claimed, the finished mark takes the button's place.
   */
  protected show(step: AchievementModel): void {
    const { num, maxNum, isAward } = step
    const isReached = num >= maxNum
    const text = tr(step.getValue('desc', ''), { num: step.getValue('value', 0) })
    setHtmlText(this.lbl_desc, `${text}:${statusHtml(`${num}/${maxNum}`, isReached, true)}`)
    // Awards belong to the step and not to its progress, so they are filled only when the row gets
    // another step. Otherwise each change of the number would rebuild the icons.
    if (this.shownId !== step.cId) {
      this.list.itemRenderer = PaperPropItem
      setListData(this.list, step.getValue('awards', []))
    }
    this.shownId = step.cId
    this.grp_finish.visible = isAward
    this.lbl_lingqu.visible = !isAward
    this.lbl_lingqu.label = tr(isReached ? 'achievement@get' : 'achievement@canntGet')
    setEnabled(this.lbl_lingqu, isReached)
  }

  private claim(): void {
    // Kept in a constant because the callback runs later, when the row may already show another
    // step.
    const { row } = this
    // Asked again at the tap, since the button only shows what was true at the last show().
    if (!row?.canGet) return
    void claimFlying('tk.b', row.cId, ACHIEVEMENTS, () => AchievementModel.setEndSort(row.cId))
  }
}
