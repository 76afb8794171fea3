import type { Stage } from '../../../engine/display/stage'
import { resources } from '../../../engine/resource/resourceManager'
import { httputil } from '../../../framework/net/httputil'
import { isDeveloper } from '../../../framework/runtime/build'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { confirm } from '../../../framework/ui/confirm'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { shareLoad } from '../../core/util/shareLoad'
import { showBootView } from '../bootView/bootView'
import { loadCommonRes } from '../bootView/commonRes'
import { registerGameFont } from '../bootView/gameFont'
import { showLoadStep } from '../bootView/loadSteps'
import { loginListUrls } from '../config/deployment'
import { loadRetryDialog } from '../confirm/retryDialog'
import { initPlatform, loadPlatform } from '../platforms'
import { loadBootSkins } from '../resources/bootSkins'
import { SessionManager } from '../session/sessionManager'
import { captureErrors } from './errorCapture'
import { installGame } from './installGame'
import { addSafeAreaBars } from './safeAreaBars'
import { fitToScreen } from './screenFit'
import { askShellLanguage } from './shellLanguage'
import { traceTaps } from './tapTrace'

const install = shareLoad(async (stage: Stage) => {
  await loadPlatform()
  await askShellLanguage()
  showLoadStep(1)
  installGame(stage)
})

const loadLogin = shareLoad(() =>
  Promise.all([import('../../core/installCore'), import('../../ui/installUi'), import('../login')]),
)

/** Needed as soon as the login begins, so it travels while the servers are asked; failures show when it is used. */
function loadAhead(): void {
  for (const load of [loadBootSkins, loadLogin, loadCommonRes]) load().catch(() => {})
}

/** From the bare stage to the point where a player can log in. Run again, it repeats what may have failed. */
export async function GameBootstrap(stage: Stage): Promise<void> {
  await install(stage)
  await showBootView()
  registerGameFont(resources.getEntry('SIMKAI_ttf')!)
  loadAhead()
  await loadBootSkins()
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
  await loadLogin()
}

/** The question for a start that hangs, as far as the network lets it through. */
export async function retryDialog(stage: Stage): Promise<() => Promise<unknown>> {
  await install(stage)
  return loadRetryDialog()
}

/** The game stands and goes over to the login. */
export async function begin(stage: Stage): Promise<void> {
  if (getOption('testReload')) void offerReload()
  addSafeAreaBars()
  UIComponent.setAdpater(fitToScreen)
  captureErrors()
  if (getOption('pf') === 'zorbit') traceTaps(stage)
  const [{ installCore }, { installUi }, { LoginFlow }] = await loadLogin()
  installCore()
  installUi()
  if (getOption('demo') && isDeveloper()) return (await import('../../demo')).openDemo()
  // It deals with its own failures; what it could not foresee is told to the operators.
  void LoginFlow()
}

function chooseTransport(): void {
  const sec = String(getOption('sec'))
  if (sec === '1' || sec === '0') httputil.setSecurity(sec === '1')
  else if (platformPort.getPlatformInfo().version === 'release') httputil.setSecurity(true)
}

async function offerReload(): Promise<void> {
  if ((await confirm('common@netError')) === 'yes') platformPort.getPlatComp('reload').reload()
}
