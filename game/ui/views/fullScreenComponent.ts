import { display } from '../../../framework/runtime/display'
import { UIComponent } from '../../../framework/ui/uiComponent'

const designHeight = 1334

/** A bar around the scene: as large as it was designed, and smaller on screens that are lower than the design. */
export class FullScreenComponent extends UIComponent {
  override onResize(): void {
    this.scaleX = this.scaleY = Math.min(1, display.stageH / designHeight)
  }
}
