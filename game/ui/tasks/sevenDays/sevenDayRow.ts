/*
 * Draws one task as a row, with its progress and one of three buttons. `bind` of the base class
 * leads to `show`, which runs often, so the icon, name and rewards are set only when another task
 * comes, the rest each time. A tap on `btn_get` goes to the subclass's `claim`.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { SevenDayTask } from '../../../models/tasks/sevenDays'
import { startGGoto } from '../../gotoPointer/gotoPointer'
import { PaperPropItem } from '../../items/propItem'
import { setListData } from '../../widgets/listData'
import type { ProgressBar } from '../../widgets/progressBar'
import { ListRow } from '../listRow'
import { showCount } from '../taskBar'

/** A task of seven days. Its event says how it is claimed. */
export abstract class SevenDayRow extends ListRow<SevenDayTask> {
  declare img_type: Image
  declare lbl_name: Label
  declare pro_1: ProgressBar & { lbl: Label }
  declare list_reward: List
  declare btn_get: Button
  declare btn_go: Button
  declare btn_hasGet: Button
  private shownId = 0

  constructor() {
    super()
    this.skinName = 'ItemSevenDayTaskSkin'
    // These match the place that the panel gives its first row, 376 and 90, so that row begins at
    // the group's top left corner.
    this.anchorOffsetX = 376
    this.anchorOffsetY = 90
  }

  protected abstract claim(cId: number): void

  override onReady(): void {
    // The task is read at the tap, not when the listener is added: the row may show another one by
    // then.
    this.tap(this.btn_get, () => this.row?.canGet && this.claim(this.row.cId))
    this.tap(this.btn_go, () => this.row && startGGoto(this.row.getValue('goto', '')))
    this.btn_hasGet.enabled = false
    // Must come before `super.onReady()`, which calls `show`: with the id forgotten, the texts are
    // surely set on the new parts.
    this.shownId = 0
    super.onReady()
  }

  protected show(task: SevenDayTask): void {
    const { cId, num, maxNum, isClaimed } = task
    // Enemies fall behind the panel all the time; only the progress changes by that.
    if (this.shownId !== cId) this.showTexts(task)
    this.shownId = cId
    // 12 of 10 is shown as 10 of 10.
    showCount(this.pro_1, Math.min(num, maxNum), maxNum)
    const isReached = num >= maxNum
    const hasWay = !!task.getValue('goto', '')
    this.btn_get.visible = !isClaimed && isReached
    this.btn_go.visible = !isClaimed && !isReached && hasWay
    // Takes the place of the other two: for a claimed task, or an unfinished one that leads
    // nowhere.
    this.btn_hasGet.visible = !this.btn_get.visible && !this.btn_go.visible
    this.btn_hasGet.label = tr(isClaimed ? 'main@awded' : 'main@noFinish')
  }

  private showTexts(task: SevenDayTask): void {
    this.img_type.source = `icon_task_type_${task.getValue('tasktype', 1)}_png`
    this.lbl_name.text = tr(task.getValue('name', ''))
    this.list_reward.itemRenderer = PaperPropItem
    setListData(this.list_reward, task.getValue('awards', []))
  }
}
