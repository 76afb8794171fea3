/*
 * Shows a price with two buttons and turns the closing of the box into a promise. The answer is
 * read when the box exits, so closing it in any way settles the question.
 */
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import { whileInSession } from '../../core/session/onSessionEnd'

/**
 * An amount of diamonds and the number of draws it pays for.
 */
interface Price {
  gc: number
  times: number
}

/** Asks before the first draw for diamonds. */
export class CardConfirmBox extends UIComponent {
  declare lbl_gc: Label
  declare lbl_time: Label
  declare btn_yes: Button
  declare btn_no: Button
  /**
   * Stays 'no' unless the yes button is tapped, so a box closed by other means counts as a
   * refusal.
   */
  result: 'yes' | 'no' = 'no'

  static ask(price: Price): Promise<'yes' | 'no'> {
    return whileInSession(
      new Promise((resolve) => {
        const box = UI.openBox(new CardConfirmBox(price)) as CardConfirmBox
        box.exit(() => resolve(box.result))
      }),
    )
  }

  constructor(private readonly price: Price) {
    super()
    this.skinName = 'PanelCardConfirmSkin'
  }

  override onReady(): void {
    this.lbl_gc.text = `x${this.price.gc}`
    this.lbl_time.text = String(this.price.times)
    this.tap(this.btn_yes, () => this.answer('yes'))
    this.tap(this.btn_no, () => this.answer('no'))
  }

  private answer(result: 'yes' | 'no'): void {
    // Must be set before the removal, because the exit handler reads it.
    this.result = result
    UI.remove(this)
  }
}
