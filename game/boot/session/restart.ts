import { guard } from '../../../engine/events/failures'
import { clearTimeout, setTimeout } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getUserField } from '../../core/player/userField'
import { session } from '../../core/session/currentSession'
import { tellEnd } from '../../core/session/lastWord'
import { screens } from '../../core/session/screens'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'

/** Views need a moment to leave, and sockets to close. */
const settleMs = 200
const disposalMs = 10_000

let reloading = false
let announced = 0
let finished = 0
let goOn: (() => void) | null = null

export function isReloading(): boolean {
  return reloading
}

/** Called while "dispose_game" is heard, by whoever needs longer to let go; `disposeLimitStep` follows. */
export function disposeLimit(): void {
  announced++
}

export function disposeLimitStep(): void {
  finished++
  if (finished >= announced) goOn?.()
}

/** Back to the login inside the same page, from its very beginning or with the server list at hand. */
export async function reload(forget = false): Promise<void> {
  if (reloading) return
  reloading = true
  try {
    announced = finished = 0
    // A fault in whoever clears up must not keep the player from the login.
    guard(() => put('dispose_game'))
    await disposals()
    guard(() => screens.closeAll())
    const player = getUserField('uId') ? getUserField() : undefined
    if (player) guard(() => SessionManager.inst.serverInfo?.changeUL(player))
    guard(() => platformPort.getConstant('taAccountIdChange')?.(0))
    cache.reset()
    guard(() => DataCenter.reset())
    const fresh = forget || !SessionManager.inGame
    await functions.delay(settleMs)
    sessionPorts.resetLogin(fresh)
    await functions.delay(settleMs)
    // The flow waits for the player and deals with its own failures.
    void (fresh ? sessionPorts.loginFlow() : sessionPorts.reLoginFlow())
  } finally {
    reloading = false
  }
}

/** One that never reports back must not keep the player from the login. */
function disposals(): Promise<void> {
  if (finished >= announced) return Promise.resolve()
  return new Promise((resolve) => {
    const limit = setTimeout(
      () => {
        console.warn(`重启时有${announced - finished}项未能释放`)
        goOn?.()
      },
      null,
      disposalMs,
    )
    goOn = () => {
      clearTimeout(limit)
      goOn = null
      resolve()
    }
  })
}

/** The session is over for good; the player can only begin anew. */
export async function showDisconnect(hideLoading = true): Promise<void> {
  if (hideLoading) {
    screens.hideLock()
    put('remove_manualLoadingView')
  }
  await tellEnd({ text: 'common@disconnect' }, () => platformPort.getPlatComp('reload').reload())
}

// Pages around the game may start it over.
Object.assign(globalThis, { reload })
session.reload = reload
session.showDisconnect = showDisconnect
