/*
 * Shows one goal: an icon, two texts, the rewards, a progress bar and a button. `onReady` prepares
 * the parts, a subclass then fills them through `showGoal` and `showProgress`, and its `act`
 * answers the button.
 */
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { RedPointView } from '../../../framework/ui/redPointView'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { singly } from '../../core/net/requests'
import type { AchievementRow } from '../../shared/goals'
import { PaperPropItem } from '../items/propItem'
import { setListData } from '../widgets/listData'
import { showCount } from './taskBar'

/** A goal that players of an event reach together or alone, with "ItemChengjiuSkin". */
export abstract class GoalItem extends Item {
  declare img_type: Image
  declare achievement_title: Label
  declare achievementgoals_title: Label
  declare progreess_achievement: ProgressBar & { lbl: Label }
  /** How often it can still be had, in place of the bar. */
  declare lbl_num: Label
  declare list_reward: List
  /** Lies over what is done. */
  declare img_zz: Image
  declare btn_get: Button & { tip: RedPointView; g_view: Group }

  /** What the button does. */
  protected abstract act(): Promise<unknown>

  override onReady(): void {
    this.list_reward.itemRenderer = PaperPropItem
    // With no duration the bar jumps to a new count instead of sliding there from the one shown
    // before.
    this.progreess_achievement.slideDuration = 0
    // Nothing here shows it again: a subclass that needs it must do so, and hide the bar itself.
    this.lbl_num.visible = false
    this.tap(
      this.btn_get,
      singly(() => this.act()),
    )
  }

  /**
   * A missing text becomes empty and missing awards an empty list, so nothing of an earlier goal
   * stays in view. A `costId` of 3 gives the picture `icon_task_type_3_png`.
   */
  protected showGoal({ costId, tip = '', desc = '', awards = [] }: AchievementRow): void {
    this.img_type.source = `icon_task_type_${costId}_png`
    this.achievement_title.text = tr(tip)
    this.achievementgoals_title.text = tr(desc)
    setListData(this.list_reward, awards)
  }

  protected showProgress(count: number, target: number, isDone: boolean): void {
    showCount(this.progreess_achievement, count, target)
    this.img_zz.visible = isDone
  }
}
