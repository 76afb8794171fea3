import { resources } from '../../../engine/resource/resourceManager'
import { audioOutput } from '../../../engine/sound/audioOutput'
import { setTimeout } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { on, put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { platformPort } from '../../../framework/runtime/platformPort'
import { UI } from '../../../framework/ui/ui'
import { playBgm } from '../../core/audio/music'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { setLoginResult } from '../../core/session/loginResult'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { preloadRes } from '../../core/view/loading'
import { removeBootView, showBootView } from '../bootView/bootView'
import { closeBootWatchdog } from '../bootView/bootWatchdog'
import { loadCommonRes } from '../bootView/commonRes'
import { HotUpdateView } from '../bootView/hotUpdateView'
import { showLoadStep } from '../bootView/loadSteps'
import { loginBackground, loginLogo } from '../bootView/loginArt'
import { mustAwaitUpdate, startNativeUpdate } from '../bootView/nativeUpdate'
import { enterGame } from '../enter/enterGame'
import { loadGameAhead } from '../enter/gameFiles'
import { initCantoneseBgm } from '../platforms/cantonese'
import { getPlatform } from '../platforms/registry'
import type { EnterReply } from '../session/mainSocketHook'
import { fetchNotices, showNotices } from '../session/notices'
import type { ServerList } from '../session/serverList'
import { SessionManager } from '../session/sessionManager'
import { watchBackground } from './backgroundWatcher'
import { loginFailed } from './loginErrors'
import { LoginScene } from './loginScene'
import { createRole } from './roleCreation'
import { LoginRun } from './run'
import { closeLoginScene, login, openLoginScene } from './state'
import { installTapEffect } from './tapEffect'

/** Dialogs rather come whole, but not at the price of a long wait. */
const pictureMs = 2000
/** Some machines stand still while they open their sound, so that is done where nothing moves: behind the dialog. */
const soundMs = 300
const preload = (group: string) => resources.loadGroup(group).catch(console.warn)

const answerErrType = functions.once(() => on('get_errType', () => login.errType))

/** From the boot picture to the game: texts, announcements, account, server, socket, role. */
export async function LoginFlow(): Promise<void> {
  answerErrType()
  const run = begin()
  try {
    await run.wait(showBootView())
    closeLoginScene()
    showLoadStep(4)
    await run.wait(loadCommonRes())
    initCantoneseBgm()
    installTapEffect()
    closeBootWatchdog()

    showLoadStep(5)
    statEvent({ type: LoginStatEvent.gongao1 })
    // The dialogs that follow take their words from this file.
    const texts = getLocale().init('ui')
    const dialogs = functions.within(preload('loginDialogs'), pictureMs)
    await run.guard(LoginStatEvent.gongao1Fail, () => fetchNotices(true))
    await run.wait(Promise.all([texts, dialogs]))
    showNotices()
    // While the player types, the next view's pictures arrive.
    const background = resources.load(loginBackground(true)).catch(console.warn)
    void preload('loginScene')
    void preloadRes(loginLogo())
    setTimeout(audioOutput, null, soundMs)

    showLoadStep(6)
    statEvent({ type: LoginStatEvent.serverList })
    const servers = await run.guard(LoginStatEvent.serverListFail, platformLogin)
    statEvent({ type: LoginStatEvent.serverListSuc })
    void startNativeUpdate().catch(console.warn)
    void SessionManager.inst.centerLocate().catch(console.warn)
    const goesStraightIn = canGoStraightIn(servers)
    login.autoEnterAllowed = true
    statEvent({ type: LoginStatEvent.serverEnter })
    playBgm('bgm_land_mp3')
    if (mustAwaitUpdate()) await run.wait(UI.addTooltip(HotUpdateView).promise)

    // Publishers' logins take no time in which it could have come.
    await run.wait(functions.within(background, pictureMs))

    // Otherwise the boot picture stands until the next view does.
    if (!goesStraightIn) await run.wait(chooseServer())
    const reply = await run.wait(enterServer(run))
    watchBackground()
    if (reply.initRole <= 1) {
      UI.remove('NoticeView')
      await run.wait(
        createRole(run, reply, { locale: 'create&gp&item', resGroup: 'create&choice&createConf' }),
      )
    }
    void enterGame(run)
  } catch (error) {
    return loginFailed(run, error, LoginFlow, true)
  }
}

/** The way back in after a game, with the server list at hand. */
export async function reLoginFlow(): Promise<void> {
  const run = begin()
  try {
    playBgm('bgm_land_mp3')
    // It was released when the game began.
    await run.wait(resources.load(loginBackground(true)))
    await run.wait(chooseServer())
    const reply = await run.wait(enterServer(run))
    if (reply.initRole <= 1)
      await run.wait(createRole(run, reply, { locale: 'create', resGroup: 'create&choice' }))
    void enterGame(run)
  } catch (error) {
    // An expired login takes the server list with it.
    return loginFailed(run, error, SessionManager.inst.serverInfo ? reLoginFlow : LoginFlow, false)
  }
}

function begin(): LoginRun {
  SessionManager.inGame = false
  login.errType = -1
  put('top_scene_change', false)
  return LoginRun.begin()
}

async function platformLogin(): Promise<ServerList> {
  const account = await getPlatform().login()
  setLoginResult(account)
  // The centre would only take the account for an expired one.
  if (account.fail) throw new Error('The platform did not log in')
  showLoadStep(7)
  return SessionManager.inst.initServers({ ...account })
}

/** New accounts do not choose: where there is a server for them, they are taken to it. */
function canGoStraightIn({ isNew, autoEnter, selectArea }: ServerList): boolean {
  return !!isNew && login.autoEnterAllowed && autoEnter !== -1 && !!selectArea.wsHost
}

function chooseServer(): Promise<void> {
  const scene = openLoginScene(new LoginScene())
  removeBootView()
  loadGameAhead()
  return scene.promise
}

async function enterServer(run: LoginRun): Promise<EnterReply> {
  statEvent({ type: LoginStatEvent.websocketInit })
  screens.showLock(300)
  setSessionValue('initSocketTime', Date.now())
  const session = SessionManager.inst
  const reply = await run.guard(LoginStatEvent.websocketInitFail, () => session.initSockets())
  // From here on a lost connection comes back by itself; without it every retry would fail too.
  session.setAutoConnect(true)
  const { sId, name } = session.serverInfo!.selectArea
  cache.set('game_server_id', sId)
  SessionManager.serveName = name
  cache.set('game_user_id', reply.uId)
  statEvent({ type: LoginStatEvent.websocketInitSuc })
  screens.hideLock()
  platformPort.getConstant('taAccountIdChange')?.(reply.uId)
  return reply
}
