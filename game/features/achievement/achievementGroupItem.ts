/*
 * Draws one achievement at its current step, with a ring for the progress. There are three looks:
 * under way, reached but not claimed, and finished. One data update sets them all, including what
 * must be hidden again, because the list can give the same row another achievement.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { formatBigNumber } from '../../core/util/bigNumber'
import { setStatusColor } from '../../core/view/format'
import { setHtmlText } from '../../core/view/richText'
import type { AchievementModel } from '../../models/tasks/achievementModel'
import type { CircleProgress } from '../../ui/widgets/circleProgress'
import { setGrey } from '../../ui/widgets/greyed'
import { addPressScale } from '../../ui/widgets/pressScale'

/** An achievement, with a ring for the step that the player is at. */
export class AchievementGroupItem extends Item {
  declare g_1: Group
  declare img_bg: Image
  declare pro_1: CircleProgress & { img_icon: Image; lbl_title: Label }
  declare lbl_desc: Label
  declare lbl_num: Label
  declare img_all: Image
  declare tip: RedPointView

  override onReady(): void {
    // addPressScale() returns several disposables, so they are spread into disposeArr to end with
    // the row.
    this.disposeArr.push(...addPressScale(this.g_1))
    this.pro_1.setShunShiZhen(false)
  }

  override onDataUpdate(step: AchievementModel | null): void {
    // A row without data keeps its last look.
    if (!step) return
    const { num, maxNum, isAward: isFinished, canGet, aId } = step
    const isReached = num >= maxNum
    const { pro_1: ring } = this
    ring.lbl_title.text = tr(step.getValue('name', ''))
    ring.img_icon.source = `icon_achi_${aId}_png`
    ring.radius = 46.5
    // 5 of 20 fills the ring to 25. A finished achievement is set to 100 without looking at the
    // numbers.
    ring.setValue(isFinished ? 100 : (100 * num) / maxNum)
    // The ring stays grey until all is finished, even when the current step is already reached.
    setGrey(ring, !isFinished)
    // Finished is asked first, since a finished achievement can also count as reached: 3 for
    // finished, 2 for reached, 1 for the rest.
    this.img_bg.source = `box_achi_${isFinished ? 3 : isReached ? 2 : 1}_png`
    this.img_all.visible = isFinished
    this.lbl_desc.visible = this.lbl_num.visible = !isFinished
    this.tip.visible = canGet
    // The description and the number are hidden by now, so there is no need to write them.
    if (isFinished) return
    setHtmlText(this.lbl_desc, tr(step.getValue('desc', ''), { num: step.getValue('value', 0) }))
    this.lbl_num.text = `${formatBigNumber(num, 0)}/${formatBigNumber(maxNum)}`
    setStatusColor(this.lbl_num, isReached, true)
  }
}
