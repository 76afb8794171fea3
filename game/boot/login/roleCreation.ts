import { tween } from '../../../engine/time/tween'
import { getSocket } from '../../../framework/net/socket'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { ModuleOpener } from '../../core/openers/moduleOpener'
import { getGameSet } from '../../core/player/gameSet'
import { LoginStatEvent } from '../../core/report/statEvents'
import { setSessionValue } from '../../core/session/sessionValues'
import type { ModuleOpenOptions } from '../../core/types/moduleOpenOptions'
import { removeBootView } from '../bootView/bootView'
import { loadGameAhead } from '../enter/gameFiles'
import { ChunkLoaders } from '../entry/chunkLoaders'
import type { EnterReply } from '../session/mainSocketHook'
import { LoginScene } from './loginScene'
import type { LoginRun } from './run'
import { login, openLoginScene } from './state'

interface RoleCreation {
  /** Settles when the role is complete. 0: from its looks on, 1: only the questionnaire is left. */
  show(initRole: number): Promise<void>
}

const syncMs = 30_000
/** Whoever waits longer is shown how far it has come. */
const unhurriedMs = 500

let ticker: Disposable | null = null

/** Hands a new account over to the making of its role. */
export async function createRole(
  run: LoginRun,
  reply: EnterReply,
  needs: Pick<ModuleOpenOptions, 'locale' | 'resGroup'>,
): Promise<void> {
  setSessionValue('login_info', reply)
  stopCreateSync()
  ticker = setInterval(syncDuringCreate, null, syncMs)
  const source = ChunkLoaders.loadCreateModule
  const bundle = await run.wait(
    ModuleOpener<RoleCreation>({ source, name: 'create', theme: 'create', ...needs }),
  )
  if (login.scene) login.scene.visible = false
  removeBootView()
  // Faces take their time, in which the rest of the game comes: newcomers were not asked for a server.
  loadGameAhead()
  await run.guard(LoginStatEvent.initRoleFail, () => bundle.show(reply.initRole))
  login.kind = 'reg'
  stopCreateSync()
  // The game is mostly there by now, and its picture would only flash up between the questions and the tale.
  const scene = openLoginScene(new LoginScene())
  scene.alpha = 0
  tween(scene).wait(unhurriedMs).to({ alpha: 1 }, 200)
}

export function stopCreateSync(): void {
  ticker?.dispose()
  ticker = null
}

/** The server takes a player who says nothing for gone, and faces take their time. */
function syncDuringCreate(): void {
  const socket = getSocket()
  if (!socket.connected) return
  const p = { settle: 1, v: '', gameData: getGameSet() }
  socket.request({ route: 'u.c', p }, { mask: false }).catch(console.warn)
}
