/*
 * Draws one entry of the guide list and handles its two buttons, claiming and going to the task.
 * Only the entry's id is kept; refresh and the handlers read the model by it each time, so a row
 * can be given another entry at any moment through show. After a claim the row only announces the
 * gain and leaves the redraw to whoever calls show or refresh next.
 */
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { Component } from '../../../../framework/ui/component'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { setPaperColor, setStatusColor } from '../../../core/view/format'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import { BootyGuideTasks } from '../../../models/arm/bootyGuideTasks'
import { startGGoto } from '../../../ui/gotoPointer/gotoPointer'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { showCount } from '../../../ui/tasks/taskBar'
import type { MovieView } from '../../../ui/widgets/movieView'
import type { ProgressBar } from '../../../ui/widgets/progressBar'
import { growthText, rounded } from '../book/texts'
import { markup } from '../detail/armBookDetailItem'
import { showPreciousLight } from '../detail/bookPicture'
import { growthAt } from '../detail/growth'

const highlight = 'color=#C15603'

/** A treasure with its counter: what it grows by, how far that has come, and the way there. */
export class ArmBookGuideItem extends Component {
  declare img_quality: Image
  declare g_ani: MovieView
  declare img_weapon: Image
  declare lbl_name: Label
  declare lbl_condition: Label
  declare lbl_time_limit: Label
  declare progreess_achievement: ProgressBar & { lbl: Label }
  declare btn_get: Button
  declare btn_go: Button
  declare img_got: UIElement
  /**
   * GuideList calls show before it adds the row, so the id is set by the time onReady draws.
   */
  private entryId = 0

  constructor() {
    super()
    this.skinName = 'ItemListBookGuideSkin'
  }

  show(entryId: number): void {
    this.entryId = entryId
    // Before the row has entered, the id alone is stored and onReady does the drawing.
    if (this.isEnter) this.refresh()
  }

  override onReady(): void {
    this.tap(
      this.btn_get,
      singly(() => this.claim()),
    )
    this.tap(this.btn_go, this.go, this)
    this.refresh()
  }

  override onExit(): void {
    this.g_ani.dispose()
  }

  private refresh(): void {
    const entry = ArmBookModel.get(this.entryId)
    const growth = entry && growthAt(entry, ArmBookModel.mmaster)
    // growthAt gives nothing when the entry has no conf or no row for its star; the row is then
    // left undrawn. Past this line conf is certain, which showState relies on.
    if (!entry || !growth) return
    this.img_quality.source = entry.qualityIcon
    this.img_weapon.source = entry.icon
    this.lbl_name.text = entry.name
    setPaperColor(this.lbl_name, entry.quality)
    showPreciousLight(this.g_ani, entry.quality)
    markup(this.lbl_condition, growthText(entry, { value: growth.step, mark: highlight }))
    // This step is how far the counter must run for a claim, unlike growth.step, which is what the
    // claim adds.
    const { progress, step } = entry
    showCount(this.progreess_achievement, progress, step)
    this.showState(entry, growth.isFull)
  }

  private showState(entry: ArmBookModel, isFull: boolean): void {
    const { timeLimit: all } = entry.conf!
    const num = entry.p!.todayNum
    // A timeLimit of 0 or none means no daily limit, so only a full entry is over. With a limit of
    // 3, the third claim of the day ends it.
    const isOver = isFull || (!!all && num >= all)
    const limit = all ? tr('arm@todayAllow', { num, all }) : tr('main@noLimit')
    this.lbl_time_limit.text = isFull ? tr('arm@isUpLimit') : limit
    setStatusColor(this.lbl_time_limit, !isOver, true)
    const isReady = entry.progress >= entry.step
    // Exactly one of the three parts shows: the mark when it is over, otherwise the claim button
    // when the counter suffices, otherwise the way to the task.
    this.btn_get.visible = !isOver && isReady
    this.btn_go.visible = !isOver && !isReady
    this.img_got.visible = isOver
  }

  private async claim(): Promise<void> {
    const entry = ArmBookModel.get(this.entryId)
    if (!entry) return
    // Taken ahead of the request, because the gain is worked out from how far special has moved
    // once the reply is in.
    const before = entry.p?.special ?? 0
    if (!isReply(await paidRequest('bt.h', { id: entry.id }))) return
    const num = rounded(bookUpgradeGain(entry, before, entry.p?.special ?? 0))
    FlyPropItem.show({ colorText: tr('arm@upTip', { name: tr(`main@${entry.conf!.skill}`), num }) })
  }

  private go(): void {
    const task = BootyGuideTasks.getTaskByBootyId(this.entryId)
    if (task === undefined) return
    const steps = BootyGuideTasks.getConf(task)?.gotoRelation
    // Without steps to follow, the panel stays open and only a tip appears.
    if (!steps) {
      tooltipTR('main@noGuide')
      return
    }
    // The row finds its panel while it still stands in it; the panel goes only after the pointer
    // has started.
    const panel = display.getUIComponentParent(this)
    startGGoto(steps)
    UI.remove(panel)
  }
}

/** What an entry gains when its counter was claimed from one place to another. */
function bookUpgradeGain(entry: ArmBookModel, from: number, to: number): number {
  // Counts the marks passed, not the distance: with a step of 10, going from 7 to 23 passes 10 and
  // 20, so 2 steps are paid.
  const steps = Math.floor(to / entry.step) - Math.floor(from / entry.step)
  return steps * (growthAt(entry, ArmBookModel.mmaster)?.step ?? 0)
}
