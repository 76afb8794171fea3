/*
 * Lets the player choose how many kill points to buy off, by buttons or slider, and pays for them
 * after a question. The chosen number and the most that may be chosen are the shared state: choose
 * keeps the first within the second, and follow lowers both when the player's kills change. Texts
 * are redrawn from these two, while the slider is set up later than the rest.
 */
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import { tr } from '../../../framework/data/locale'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { HSlider } from '../../../framework/ui/widgets/lists'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { singly } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { mayChoose } from '../widgets/countChooser'
import type { Words } from './huntRow'

/**
 * A missing field counts as no kills.
 */
const ownKills = (): number => getUserField('kill') ?? 0

/** Buys the player's name clean again: a diamond for each point. */
export class KillValueReduceBox extends UIComponent {
  declare btn_reduce: Button
  declare btn_add: Button
  declare btn_yes: Button
  declare btn_no: Button
  declare HS_bar: HSlider
  declare lbl_num: Label
  declare lbl_num_cash: Label

  private chosen = 1
  private most = ownKills()

  constructor(private readonly words: Words = 'newfriend') {
    super()
    this.skinName = 'NewFriendKillerDownSkin'
  }

  override onReady(): void {
    const { HS_bar: bar, disposeArr } = this
    this.tap(this.btn_reduce, () => this.step(-1))
    this.tap(this.btn_add, () => this.step(1))
    this.tap(
      this.btn_yes,
      singly(() => this.pay()),
    )
    this.tap(this.btn_no, () => UI.remove(this))
    this.on('user_kill_change', this.follow, this)
    this.redraw()
    disposeArr.push(
      callLaterTwice(() => {
        // The range goes in before choose sets the value. With 5 kills it is 0 to 5 and the thumb
        // starts at 1; with a single one there is nothing to slide.
        bar.minimum = 0
        bar.maximum = this.most
        bar.touchEnabled = bar.touchChildren = this.most > 1
        this.choose(this.chosen)
        disposeArr.push(
          addDisposableListener(bar, Event.CHANGE, () => {
            // Taken as it is while the finger slides, so the number may be out of range until the
            // touch ends.
            this.chosen = bar.value
            this.redraw()
          }),
          // The thumb may lie at 0 while the finger holds it, or beyond what is left since the box opened.
          addDisposableListener(this.stage!, TouchEvent.END, () => {
            if (this.chosen < 1 || this.chosen > this.most) this.choose(this.chosen)
          }),
        )
      }),
    )
  }

  private step(by: number): void {
    const points = this.chosen + by
    if (mayChoose(points, this.most)) this.choose(points)
  }

  /**
   * Both texts and thumb follow from here. With 5 as the most, 0 becomes 1 and 7 becomes 5.
   */
  private choose(points: number): void {
    this.chosen = Math.max(1, Math.min(points, this.most))
    this.HS_bar.value = this.chosen
    this.redraw()
  }

  /** Others may have arrested him, or time have passed. */
  private follow(): void {
    // If 5 were chosen and 3 are left, 3 are chosen now; a choice of 2 stays, and only the texts
    // change. With none left the box closes.
    this.most = ownKills()
    if (!this.most) UI.remove(this)
    else if (this.chosen > this.most) this.choose(this.most)
    else this.redraw()
  }

  private redraw(): void {
    this.lbl_num.text = `${this.chosen}/${this.most}`
    this.lbl_num_cash.text = String(this.chosen)
  }

  private async pay(): Promise<void> {
    const text = tr(`${this.words}@tip3`, { num: this.chosen, v: this.chosen })
    const answer = await screens.confirm({ text })
    // The name may have got better while he thought about it.
    const decr = this.chosen
    // The box may have closed while the question stood open, and then nothing is paid. The number
    // is the one that holds now: asked about 5 with 3 left since, it pays 3.
    if (answer !== 'yes' || !this.isEnter || !PropModel.hasEnoughGc(decr, true)) return
    await paidRequest('by.b', { decr })
    UI.remove(this)
  }
}
