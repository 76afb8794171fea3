/*
 * Plays a short clip with its sound in a box on top, then tells whether the player passed and
 * removes itself. The result is known before the view opens and is handed through `show` to
 * `onReady`; the clip decides nothing.
 */
import type { Group } from '../../../engine/ui/group'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { playSound } from '../../core/audio/sounds'
import { UIOpen } from '../../ui/views/uiOpen'
import { playMovie } from '../../ui/widgets/playMovie'
import { tellSuccess } from '../../ui/widgets/tellSuccess'

/** Two palms meet before the temple: the abbot lets the player in, or he does not. */
export class DuiZhangView extends UIComponent {
  declare grp: Group

  static show(success = true): DuiZhangView {
    return UIOpen.openTopBox(new DuiZhangView(), success)
  }

  constructor() {
    super()
    this.skinName = 'DuiZhangSkin'
  }

  override onReady(success: boolean): void {
    playSound('map_9_187_sp_1_mp3')
    // Runs when the clip has ended, so the outcome is not given away while the palms still move.
    const completeFunc = () => {
      if (success) tellSuccess('main@tianlongshi_win')
      else tooltipTR('main@tianlongshi_fail')
      UI.remove(this)
    }
    playMovie({
      movie: 'main_map_8_clap_ske_json',
      parent: this.grp,
      pool: false,
      completeFunc,
      context: this,
    })
  }
}
