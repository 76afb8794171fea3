import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import type { LoginScene } from './loginScene'

/** What the steps from the boot picture to the game share. One copy for the page's life. */
export const login = {
  /** The failure that the step under way would be reported as; -1 between such steps. */
  errType: -1,
  /** Whether a new account may go in without seeing the login scene. */
  autoEnterAllowed: true,
  /** "reg" from the first role creation of the page on. */
  kind: 'login' as 'login' | 'reg',
  /** Also the loading view, once the player has entered. */
  scene: null as LoginScene | null,
}

/** Opens the scene in the place of an open one. */
export function openLoginScene(scene: LoginScene): LoginScene {
  closeLoginScene()
  login.scene = UI.addTooltip(scene)
  return scene
}

export function closeLoginScene(): void {
  const { scene } = login
  login.scene = null
  if (scene && !UI.remove(scene)) display.removeFromParent(scene)
}
