import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { session } from '../../core/session/currentSession'
import { removeBootView } from '../bootView/bootView'
import { reportLoginError } from '../login/loginErrors'
import { LoginScene } from '../login/loginScene'
import type { LoginRun } from '../login/run'
import { login, openLoginScene } from '../login/state'
import { getPlatComp } from '../platforms/registry'
import { applyEnterData, requestEnterData } from './enterData'
import { loadGameSkins, loadGameTexts, loadPreload } from './gameFiles'
import { createMainScene } from './mainScene'

/** From the connected socket to the player's home, behind the login scene's progress bar. */
export async function enterGame(run: LoginRun): Promise<void> {
  try {
    const scene = login.scene ?? openLoginScene(new LoginScene())
    removeBootView()
    scene.visible = true
    scene.setLoading()
    const tables = loadPreload((loaded, total) => scene.onProgress(loaded, total), 100)
    // Tables take their texts in when they are first read, and the player's data makes many look there.
    const readable = Promise.all([tables, loadGameTexts()])
    await run.wait(Promise.all([readable.then(() => requestEnterData(() => run.isCurrent)), loadGameSkins()]))
    statEvent({ type: LoginStatEvent.proxyDone })
    applyEnterData()
    getPlatComp('phase')?.phase('onLogin', login.kind)
    void createMainScene(run)
  } catch (error) {
    if (!(await run.wait(reportLoginError(error)))) await session.reload()
  }
}
