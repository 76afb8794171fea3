/*
 * Takes a logged-in player from the login screen into the game. The home bundle, the activity list
 * and the first background are loaded side by side, and the game is set up once all three are
 * there. Then either the guide runs and is handed the building of the home, or the home is built
 * directly. A failure on the way is reported, and the answer to that report decides whether
 * everything starts over.
 */
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { Movie } from '../../../framework/movie/movie'
import { OmbrelError } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import { retryRequest } from '../../core/net/requests'
import { guideOpeners } from '../../core/openers/guideOpeners'
import { ModuleOpener } from '../../core/openers/moduleOpener'
import { openerPorts } from '../../core/openers/openerPorts'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { setSessionValue } from '../../core/session/sessionValues'
import { deployment } from '../config/deployment'
import { ChunkLoaders } from '../entry/chunkLoaders'
import { reportLoginError } from '../login/loginErrors'
import type { LoginRun } from '../login/run'
import { login } from '../login/state'
import '../notices/noticeView'
import { getPlatformInfo } from '../platforms/platformInfo'
import { applyEditionConfigs } from './editionConfigs'
import { enterPorts } from './enterPorts'
import { loadFirstBackground } from './firstBackground'
import type { HomeModule } from './homeModule'

const sceneFailed = 10000
let attempts = 0

/** Sets the player's game up: tables, home, activities, the first place. */
export async function createMainScene(run: LoginRun): Promise<void> {
  try {
    if (getPlatformInfo().name === 'zorbit' || deployment.figureTesters.includes(getUserField('uId')))
      setSessionValue('MergeImage', true)
    if (String(getOption('gVer')) === '999999') {
      setSessionValue('noGreyHeads', true)
      Movie.fakeDB = () => true
    }
    // Comes before the loads below are started.
    applyEditionConfigs()
    const [home, activities] = await run.wait(
      Promise.all([
        ModuleOpener<HomeModule>({
          source: ChunkLoaders.loadHomeModule,
          name: 'main',
          locale: 'main&chat',
          noRecord: true,
        }),
        retryRequest('ac.a', { retryTime: 100, retryCount: 2 }),
        loadFirstBackground(),
      ]),
    )
    // An empty answer counts as a failure too: it is thrown here so that it takes the same way
    // through the catch as a rejected load.
    if (!home || !activities) throw new OmbrelError(sceneFailed, `CreateScene ${home ? '' : 'module'}`)
    // Awaited inside the try, so that a guide or a home that fails is reported and can be tried
    // again as well.
    await begin(run, home, activities)
  } catch (error) {
    // A falsy answer means another full attempt, with all three loads asked for anew; a truthy one
    // ends the function without a scene.
    if (!(await run.wait(reportLoginError(error)))) await createMainScene(run)
  }
}

async function begin(run: LoginRun, home: HomeModule, activities: unknown): Promise<void> {
  void enterPorts.getEventInfo()
  cache.set('Activity.getList', activities)
  ActivityManager.initActMap(true)
  void resources.load('buildtitle_fnt').catch(console.warn)
  singleton(UserInfoService).tick()
  // A guide that failed half-way may still end when the next attempt has built the home.
  const mine = ++attempts
  // Builds nothing for a run that is no longer current or an attempt that was overtaken. If the
  // guide of attempt 1 fails and a retry raises the counter to 2, a late call from the first
  // compares 1 with 2 and stops there.
  const buildWhenGuided = (storyEnded?: boolean) =>
    run.isCurrent && mine === attempts && home.buildHome(storyEnded)
  const hideLogin = () => {
    if (login.scene) login.scene.visible = false
  }
  statEvent({ type: LoginStatEvent.enterGame })
  put('system_preview_change')
  put('game_inited')
  if (openerPorts.findBundle('guide')) {
    // The guide gets both callbacks, so the moment when the login disappears and the home is built
    // is left to it.
    await guideOpeners.openGuide(-1, buildWhenGuided, hideLogin)
    return
  }
  hideLogin()
  await buildWhenGuided()
}
