import { UIComponent } from '../../../framework/ui/uiComponent'
import { designScale } from '../../core/util/design'

/** A bar around the scene: as large as it was designed, and smaller on screens that are lower than the design. */
export class FullScreenComponent extends UIComponent {
  override onResize(): void {
    this.scaleX = this.scaleY = designScale()
  }
}
