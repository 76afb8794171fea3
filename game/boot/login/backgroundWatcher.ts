import { Event } from '../../../engine/events/event'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { is } from '../../../framework/runtime/is'
import { session } from '../../core/session/currentSession'
import { onAppActivate } from '../../core/util/hooks'
import { getPlatformInfo } from '../platforms/platformInfo'
import { getPlatComp } from '../platforms/registry'
import { setCrossAutoConnect } from '../session/crossServer'
import { SessionManager } from '../session/sessionManager'

/** Longer away, and what the client shows has nothing to do with the server's state any more. */
const longestMs = 600_000

/** Lets connections rest while the game is in the background. Once for the page. */
export const watchBackground = functions.once(() => {
  const canReload = getPlatComp('reload')?.support
  if (is.wx() || is.qqxyx() || !canReload || getPlatformInfo().name === 'zorbit') return
  let left = 0

  display.stage.addEventListener(Event.DEACTIVATE, () => {
    left = Date.now()
    autoConnect(false)
    put('activate_change')
  })

  display.stage.addEventListener(Event.ACTIVATE, () => {
    put('activate_change')
    const away = Date.now() - left
    onAppActivate(away)
    if (left && away >= longestMs) session.showDisconnect()
    else autoConnect(true)
    left = Date.now()
    put('activate_event')
  })
})

function autoConnect(on: boolean): void {
  SessionManager.inst.setAutoConnect(on)
  setCrossAutoConnect(on)
}
