import type { Scroller } from '../../../engine/ui/scroller'
import type { UIElement } from '../../../engine/ui/uiElement'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { callLaterTwice } from '../../core/view/delays'
import { bindScrollerArrows, leafByArrows } from '../widgets/scrollerHelpers'

/** From one tier to the next, and how many lie side by side. */
const pitch = 301
const inView = 2

/** The tiers of a mastery in a row, down to the next one to reach. */
export abstract class MasterPreviewBox extends UIComponent {
  declare scroller: Scroller
  declare btn_left: UIElement
  declare btn_right: UIElement

  /** The newest tiers are the first to be seen. */
  protected showNewest(tiers: number): void {
    const arrows = bindScrollerArrows(this.scroller, this.btn_left, this.btn_right)
    this.disposeArr.push(arrows, leafByArrows(this.scroller, this.btn_left, this.btn_right))
    if (tiers <= inView) return
    this.disposeArr.push(
      callLaterTwice(() => {
        this.scroller.viewport!.scrollH = pitch * (tiers - inView)
        arrows.updateBtn()
      }),
    )
  }
}
