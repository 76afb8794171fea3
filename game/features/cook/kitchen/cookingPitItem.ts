/*
 * Shows one cooking place as closed, free, cooking or done. Each update drops the previous
 * countdown first and then chooses the look from the pit's data, so an item reused for another pit
 * keeps no timer of the old one. While a dish cooks, the countdown runs on the progress bar and
 * calls the pit's `done` at its end; the item itself turns to the finished look only with the next
 * data update.
 */
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import type { Image } from '../../../../engine/ui/image'
import { Item } from '../../../../framework/ui/widgets/item'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { timeLeft } from '../../../core/time/timeTexts'
import { disposeNull } from '../../../core/view/delays'
import type { CookingDish } from '../../../shared/food'
import type { MovieView } from '../../../ui/widgets/movieView'
import { CookingRecord } from '../records/cookingRecord'
import { isFlaring } from './bursts'
import type { Pit } from './pits'

export interface ShownPit extends Pit {
  isChosen: boolean
  /** Its dish has got done while one watches. */
  done: () => unknown
}

/** One of the player's pots. */
export class CookingPitItem extends Item {
  declare img_select: Image
  declare img_dish: Image
  declare progressBar: ProgressBar
  declare mv: MovieView

  private countdown: Countdown | null = null

  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
  }

  override onDataUpdate(pit: ShownPit | null): void {
    this.countdown = disposeNull(this.countdown)
    if (!pit) return
    const { isOpen, isChosen, cook, done } = pit
    this.setState(isOpen ? (cook ? 'normal' : 'free') : 'unlock')
    this.img_select.visible = isChosen
    if (!isOpen || !cook) this.mv.dispose()
    else if (isOver(cook.finishTime)) this.showDone(cook)
    else this.showCooking(cook, done)
  }

  private showCooking(cook: CookingDish, done: () => unknown): void {
    this.img_dish.visible = false
    this.progressBar.visible = true
    this.mv.changeMv('cook_2_ske_json', isFlaring(cook.id) ? '1' : '2', 0)
    this.countdown = new Countdown({
      component: this.progressBar,
      endTime: cook.finishTime,
      max: cook.time,
      reverse: true,
      trKey: timeLeft,
      complete: done,
    })
  }

  private showDone(cook: CookingDish): void {
    const record = CookingRecord.create(cook)
    // The name of the picture is read before the record goes back to its pool, because the next
    // `create` may hand out the same object with other data.
    this.img_dish.source = record.bigIcon
    CookingRecord.recyle(record)
    this.img_dish.visible = true
    this.progressBar.visible = false
    this.mv.changeMv('cook_5_ske_json', '1', 0)
  }
}
