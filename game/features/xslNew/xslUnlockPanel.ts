/*
 * Plays an unlocking movie once in a box and passes the rewards on to their own panel when the box
 * closes. Callers go through show, which opens the panel and ties the rewards to its exit; a tap
 * on rect is what removes it.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { RewardEntry } from '../../core/types/records'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../ui/views/uiOpen'
import { playMovie } from '../../ui/widgets/playMovie'

/** The advanced order is the player's: first the seal falls, then he sees what came with it. */
export class XSLUnlockPanel extends UIComponent {
  declare rect: Image
  declare g_ani: Group

  static show(rewards: RewardEntry[] = []): XSLUnlockPanel {
    const panel = UIOpen.openBox(new XSLUnlockPanel())
    // It hangs on the exit and not on the tap, so the rewards do not cover the movie.
    panel.exit(() => CommonRewardPanel.show(rewards))
    return panel
  }

  constructor() {
    super()
    this.skinName = 'PanelXiashiJiesuoSkin'
  }

  override onReady(): void {
    playMovie({
      movie: 'zhanling_2_ske_json',
      parent: this.g_ani,
      playTimes: 1,
      atLast: true,
      pool: false,
      context: this,
    })
    this.tap(this.rect, () => UI.remove(this))
  }

  override onExit(): void {
    // The name is that of the movie played above, without its _ske_json ending.
    releaseFeatureRes('', [], ['zhanling_2'])
  }
}
