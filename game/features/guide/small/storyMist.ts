import { removeTweens, tween } from '../../../../engine/time/tween'
import { UIComponent } from '../../../../framework/ui/uiComponent'

/** The first picture of the tale comes out of the mist, for whoever waits for its first words. */
export class StoryMist extends UIComponent {
  /** Reaches behind the notch. */
  readonly __fullui = 1

  constructor(private readonly ms: number) {
    super()
    this.skinName = 'StoryMistSkin'
    this.touchEnabled = this.touchChildren = false
    this.alpha = 0
  }

  override onReady(): void {
    tween(this).to({ alpha: 1 }, this.ms)
  }

  override onExit(): void {
    removeTweens(this)
  }
}
