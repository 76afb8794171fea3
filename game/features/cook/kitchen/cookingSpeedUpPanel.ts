/*
 * Lets the player choose how many of one item to spend on shortening a dish's cooking time, and
 * sends that choice to the server. The chooser gets its upper limit from `most` and hands the
 * count to `showCount`, which draws the remaining time and the stock. A timer and a watcher on the
 * item's number both refresh the chooser, as the limit depends on the time left and on the stock.
 * After a successful request the panel tells the result, sends out `cook_speed_up` and closes.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { singly } from '../../../core/net/requests'
import { leftSeconds } from '../../../core/time/gameDay'
import { timeLeft } from '../../../core/time/timeTexts'
import { DEEP_GREEN, DEEP_RED } from '../../../core/view/colours'
import { getQualityColor } from '../../../core/view/format'
import { FoodService } from '../../../models/foodService'
import type { CookingDish } from '../../../shared/food'
import { UIOpen } from '../../../ui/views/uiOpen'
import { CountChooser } from '../../../ui/widgets/countChooser'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { CookingRecord } from '../records/cookingRecord'
import { timeSaved } from '../timeSaved'

const enough = DEEP_GREEN
const tooFew = DEEP_RED

/** Feeds the fire under a dish, with as much as the player likes. */
export class CookingSpeedUpPanel extends UIComponent {
  declare btn_min: Button
  declare btn_max: Button
  declare btn_reduce: Button
  declare btn_add: Button
  declare btn_use: Button
  declare lbl_num: Label
  declare lbl_des: Label
  declare lbl_time: Label
  declare lbl_item: Label

  private chooser: CountChooser | null = null

  static show(cook: CookingDish, item: number): CookingSpeedUpPanel {
    return UIOpen.openBox(new CookingSpeedUpPanel(cook, item))
  }

  constructor(
    private readonly cook: CookingDish,
    private readonly item: number,
  ) {
    super()
    this.name = 'CookingSpeedUpPanel'
    this.skinName = 'PanelCookingSpeedUpSkin'
  }

  override onReady(): void {
    const record = CookingRecord.create(this.cook)
    this.lbl_des.text = tr('cook@cookDesc', { name: record.npcName, hp: record.hp })
    CookingRecord.recyle(record)
    this.chooser = new CountChooser(
      this,
      () => this.most,
      (count) => this.showCount(count),
    )
    const refresh = () => this.chooser!.refresh()
    // The less time is left, the less is needed.
    setInterval(refresh, null, 1000, this.disposeArr)
    this.disposeArr.push(PropModel.watchNum(this.item, refresh))
    this.tap(
      this.btn_use,
      singly(() => this.use()),
    )
  }

  private get secondsLeft(): number {
    return leftSeconds(this.cook.finishTime)
  }

  private get secondsEach(): number {
    return Number(getItemRow(this.item)?.value) || 0
  }

  /** Whoever has none may look at what one would do. */
  private get most(): number {
    // With 1000 seconds left and 300 each, ceil(3.33) gives 4. At 0 seconds left the division is
    // skipped and the limit is 0.
    const useful = this.secondsLeft && Math.ceil(this.secondsLeft / this.secondsEach)
    // Owning 2 in that case limits it to 2; owning none falls back to the count already chosen, or
    // to 1 while the chooser isn't assigned yet.
    return Math.min(useful, PropModel.getNum(this.item) || (this.chooser?.count ?? 1))
  }

  private showCount(count: number): void {
    const owned = PropModel.getNum(this.item)
    const saved = count * this.secondsEach
    this.btn_use.enabled = count > 0
    // The last item may overshoot: 4 times 300 on 1000 seconds left shows 0 remaining, while the
    // brackets tell the full 20 minutes.
    this.lbl_time.text =
      timeLeft(Math.max(0, this.secondsLeft - saved)) + (count ? `(-${timeSaved(saved)})` : '')
    this.lbl_item.text = `${owned}/${count}`
    this.lbl_item.textColor = owned >= count ? enough : tooFew
  }

  private async use(): Promise<void> {
    // Taken before the await, so the message names the count that was sent even if the chooser is
    // refreshed meanwhile.
    const { cook, item, secondsEach } = this
    const { count } = this.chooser!
    // The chooser may show a count to a player who owns none, so the stock is checked before the
    // request. A refusal leaves the panel open.
    if (!PropModel.hasEnough(item, 1, true) || !(await FoodService.reqSpeedUp(cook.id, item, count))) return
    const color = getQualityColor(getItemRow(item)!.quality)
    const num = timeSaved(count * secondsEach)
    tellSuccess('cook@reduceCookTime', { name: PropModel.getName(item), count, num, color })
    put('cook_speed_up', cook)
    UI.remove(this)
  }
}
