import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { getStageWidthIn } from '../../../core/view/layout'

/** The first picture of the tale comes out of the mist, for whoever waits for its first words. */
export class StoryMist extends UIComponent {
  declare grp_full: Group
  declare img_left: Image
  declare img_right: Image
  /** Reaches behind the notch. */
  readonly __fullui = 1

  constructor(private readonly ms: number) {
    super()
    this.skinName = 'StoryMistSkin'
    this.touchEnabled = this.touchChildren = false
    this.alpha = 0
  }

  override onReady(): void {
    const margin = (getStageWidthIn(this.grp_full) - this.width) / 2
    this.grp_full.x += margin
    this.img_left.x -= margin
    this.img_right.x += margin
    tween(this).to({ alpha: 1 }, this.ms)
  }

  override onExit(): void {
    removeTweens(this)
  }
}
