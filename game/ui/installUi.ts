/*
 * Readies the shared interface parts in one run: it calls the installers of views, click sounds
 * and texture collector, publishes helpers under global names and fills the `showLoading` port.
 * `functions.once` guards the whole, so a repeated call does not install anything twice.
 */
import type { DisplayObject } from '../../engine/display/displayObject'
import { PropertyEvent } from '../../engine/events/event'
import { isDeveloper } from '../../framework/runtime/build'
import { functions } from '../../framework/runtime/functions'
import { openerPorts } from '../core/openers/openerPorts'
import { registerGlobal } from '../core/util/registerGlobal'
import { GameUtils } from './gameUtils'
import { ManualLoadingView } from './loading/manualLoadingView'
import { installTextureCollector } from './memory/textureCollector'
import { installOneTitle } from './views/oneTitle'
import { installTopView } from './views/topView'
import { installUIOpen } from './views/uiOpen'
import { installClickSounds } from './widgets/clickSound'

/** What all that draws needs in place before the login. */
export const installUi = functions.once(() => {
  installUIOpen()
  installTopView()
  installOneTitle()
  installClickSounds()
  installTextureCollector()
  registerGlobal('GameUtils', GameUtils)
  if (isDeveloper()) registerGlobal('watchY', watchY)
  // Code that knows only the port can open the loading view this way. The port takes the delay
  // first and `show` the period first, so the two change places here. Disposing the handle hides
  // the view that this call opened.
  openerPorts.showLoading = (delay, period) => {
    const view = ManualLoadingView.show(period, delay)
    return { dispose: () => view.hide() }
  }
})

/** On the console: tells with its place in the code whenever something moves up or down. */
function watchY(component: DisplayObject): void {
  component.addEventListener(PropertyEvent.PROPERTY_CHANGE, ({ property }: PropertyEvent) => {
    if (property === 'y') console.error('$y change')
  })
}
