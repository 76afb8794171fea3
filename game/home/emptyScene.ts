/*
 * Starts the function unlock and question managers once the scene is ready, then sends
 * enter_game_evt if the session is waiting for it.
 */
import type { Image } from '../../engine/ui/image'
import { put } from '../../framework/runtime/events'
import { singleton } from '../../framework/runtime/singleton'
import { UIComponent } from '../../framework/ui/uiComponent'
import { OpenQuestionManager } from '../boot/platforms/openQuestions'
import { FunUnlockManager } from '../core/gates/funUnlock'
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
    FunUnlockManager.i.init()
    singleton(OpenQuestionManager).init()
    if (getSessionValue('wait_enter_game_evt') !== 1) return
    // Cleared before the event goes out, so that a scene made ready again does not send it twice
    // for one request.
    setSessionValue('wait_enter_game_evt', 0)
    put('enter_game_evt')
  }
}
