import type { Image } from '../../engine/ui/image'
import { put } from '../../framework/runtime/events'
import { UIComponent } from '../../framework/ui/uiComponent'
import { getSessionValue, setSessionValue } from '../core/session/sessionValues'

/** The city by the river, where the player arrives. */
export class EmptyScene extends UIComponent {
  /** Reaches behind notch and menus. */
  readonly __fullui = 1
  declare bg: Image

  constructor() {
    super()
    this.skinName = 'EmptySceneSkin'
  }

  override onReady(): void {
    if (getSessionValue('wait_enter_game_evt') !== 1) return
    setSessionValue('wait_enter_game_evt', 0)
    put('enter_game_evt')
  }
}
