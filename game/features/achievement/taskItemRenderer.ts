/*
 * Draws one daily or weekly task as a list row and handles its buttons. `show` calls `showTexts`
 * only when `shownId` differs from the task's `cId`, while the progress bar and the buttons are
 * set on each call. The tap handlers bound in `onReady` read `row` at the moment of the tap, so
 * they act on the task the row holds by then.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { DailyTaskModel, WeeklyTaskModel } from '../../models/tasks/periodTasks'
import { startGGoto } from '../../ui/gotoPointer/gotoPointer'
import { PaperPropItem } from '../../ui/items/propItem'
import { claimFlying } from '../../ui/tasks/claims'
import { ListRow } from '../../ui/tasks/listRow'
import { showCount } from '../../ui/tasks/taskBar'
import { setEnabled, setGrey } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import type { ProgressBar } from '../../ui/widgets/progressBar'

export type Task = DailyTaskModel | WeeklyTaskModel

/** A task of the day or the week: what it asks for and gives, and the way to do it. */
export class TaskItemRenderer extends ListRow<Task> {
  declare img_type: Image
  declare achievement_title: Label
  declare achievementgoals_title: Label
  declare list_reward: List
  declare progreess_achievement: ProgressBar & { lbl: Label }
  declare btn_get: Button
  declare btn_goto: Button
  declare btn_unlock: Button
  declare img_zz: Image
  private shownId = 0

  constructor() {
    super()
    this.skinName = 'ItemRenwuSkin'
    this.anchorOffsetX = 365
    this.anchorOffsetY = 95
  }

  override onReady(): void {
    this.tap(this.btn_get, () => this.claim())
    for (const button of [this.btn_goto, this.btn_unlock]) this.tap(button, () => this.go())
    setGrey(this.btn_unlock, false)
    // Forgetting the last task makes the next `show` write texts and rewards again, even for the
    // same `cId`. It stands before `super.onReady()`, so a `show` coming from there already finds
    // it cleared.
    this.shownId = 0
    super.onReady()
  }

  protected show(task: Task): void {
    const { num, maxNum, isClaimed, isOpen } = task
    // The rest of a task never changes, and kills behind the page have it shown several times a second.
    if (this.shownId !== task.cId) this.showTexts(task)
    this.shownId = task.cId
    showCount(this.progreess_achievement, num, maxNum)
    const isReached = num >= maxNum
    const hasWay = !!task.getValue('goto', '')
    this.btn_goto.visible = !isClaimed && !isReached && isOpen && hasWay
    this.btn_unlock.visible = !isClaimed && !isReached && !isOpen
    // Exactly one of the three buttons shows, and this one takes the remaining cases: claimed,
    // reached, or open with nowhere to go. An open task at 3 of 5 with an empty `goto` thus shows
    // this button, disabled and with the text of `achievement@canntGet`.
    this.btn_get.visible = !this.btn_goto.visible && !this.btn_unlock.visible
    const state = isClaimed ? 'main@awded' : isReached ? 'achievement@get' : 'achievement@canntGet'
    this.btn_get.label = tr(state)
    setEnabled(this.btn_get, !isClaimed && isReached)
    this.img_zz.visible = isClaimed
  }

  private showTexts(task: Task): void {
    this.img_type.source = `icon_task_type_${task.getValue('tasktype', 1)}_png`
    this.achievement_title.text = tr(task.getValue('name', ''))
    this.achievementgoals_title.text = tr(task.getValue('desc', ''), { num: task.getValue('value', 0) })
    this.list_reward.itemRenderer = PaperPropItem
    setListData(this.list_reward, task.awards)
  }

  private go(): void {
    const { row } = this
    if (!row) return
    // Both the goto and the unlock button end here. A task without an `openId` needs no gate and
    // goes on directly.
    if (!row.openId || FunUnlockManager.i.isOpen(row.openId, true)) startGGoto(row.getValue('goto', ''))
  }

  private claim(): void {
    const { row } = this
    if (!row?.canGet) return
    // The class of the task decides the route, the flag and the model whose `setEndSort` is
    // called, and these three must belong to the same period.
    const isWeekly = row instanceof WeeklyTaskModel
    const model = isWeekly ? WeeklyTaskModel : DailyTaskModel
    const mark = () => model.setEndSort(row.taskGroup)
    void claimFlying(isWeekly ? 'tk.j' : 'tk.a', row.cId, isWeekly ? 'wt_ani' : 'dt_ani', mark)
  }
}
