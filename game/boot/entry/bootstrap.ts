import type { Stage } from '../../../engine/display/stage'
import { resources } from '../../../engine/resource/resourceManager'
import { res } from '../../../framework/data/resConfig'
import { httputil } from '../../../framework/net/httputil'
import { functions } from '../../../framework/runtime/functions'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { showBootView } from '../bootView/bootView'
import { registerGameFont } from '../bootView/gameFont'
import { showLoadStep } from '../bootView/loadSteps'
import { loginListUrls } from '../config/deployment'
import { initPlatform } from '../platforms'
import { SessionManager } from '../session/sessionManager'
import { installGame } from './installs'

const installOnce = functions.once(installGame)

let skins: Promise<void> | null = null

/** From the bare stage to the point where a player can log in. Run again, it repeats what may have failed. */
export async function GameBootstrap(stage: Stage): Promise<void> {
  installOnce(stage)
  await Promise.all([showBootView(), loadBootSkins()])
  registerGameFont(resources.getEntry('SIMKAI_ttf')!)
  showLoadStep(2)
  const session = new SessionManager({ loginList: loginListUrls() })
  await session.getLoginCenterUrl()
  statEvent({ type: LoginStatEvent.loginCenter })
  showLoadStep(3)
  await initPlatform()
  statEvent({ type: LoginStatEvent.sdkInit })
  chooseTransport()
  const storage = getLocalStorage()
  if (!storage.getInt('run')) storage.setString('run', '1')
}

/** The skins of all views that come before the game's own theme: dialogs, messages and the login. */
export function loadBootSkins(): Promise<void> {
  skins ??= res.loadTheme().catch((error) => {
    skins = null
    throw error
  })
  return skins
}

function chooseTransport(): void {
  const sec = String(getOption('sec'))
  if (sec === '1' || sec === '0') httputil.setSecurity(sec === '1')
  else if (platformPort.getPlatformInfo().version === 'release') httputil.setSecurity(true)
}
