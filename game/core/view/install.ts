/*
 * Sets up what all views share when the game starts: the top view, click sounds, a session value
 * that follows a bus event, and globals. `watchY` is registered for developers only.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { PropertyEvent } from '../../../engine/events/event'
import { isDeveloper } from '../../../framework/runtime/build'
import { on } from '../../../framework/runtime/events'
import { GameUtils } from '../gameUtils'
import { setSessionValue } from '../session/sessionValues'
import { registerGlobal } from '../util/registerGlobal'
import { installClickSounds } from './clickSound'
import { installTopView } from './topView'

export function installView(): void {
  installTopView()
  installClickSounds()
  on('SceneTalkForbidden', (forbidden) => setSessionValue('isSceneTalkForbidden', forbidden), null, 9999)
  registerGlobal('GameUtils', GameUtils)
  if (isDeveloper()) registerGlobal('watchY', watchY)
}

/** On the console: tells with its place in the code whenever something moves up or down. */
function watchY(component: DisplayObject): void {
  // The listener is not taken off again here, so it reports for as long as the component keeps it.
  component.addEventListener(PropertyEvent.PROPERTY_CHANGE, ({ property }: PropertyEvent) => {
    // Consoles usually print a stack trace with an error.
    if (property === 'y') console.error('$y change')
  })
}
