/*
 * Shows the chosen server and lets the player change it, go in or use the platform's extra
 * buttons, and later turns into the loading view. The login flow waits on its promise, which a tap
 * on enter resolves if the chosen server has an address. Server data is read from SessionManager
 * whenever it is needed, and the refresh event redraws it. Loading can be announced before the
 * skin is ready, so the state is kept in a flag and applied when the parts exist.
 */
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Movie } from '../../../framework/movie/movie'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { tooltip } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { isGmMode, isOpsType2 } from '../../core/session/accountFlags'
import { session } from '../../core/session/currentSession'
import { getLoginResult } from '../../core/session/loginResult'
import { getSafeArea } from '../../core/util/safeArea'
import { setHtmlText } from '../../core/view/richText'
import { UIOpen } from '../../ui/views/uiOpen'
import { loginBackground, loginLogo, showHealthAdvisory } from '../bootView/loginArt'
import { NoticeAllServerView } from '../notices/noticeAllServerView'
import { getPlatformInfo } from '../platforms/platformInfo'
import { getPlatComp, getPlatConstant } from '../platforms/registry'
import { WxUpDate } from '../platforms/wxUpDate'
import { SessionManager } from '../session/sessionManager'
import { AccountLoginBox } from './accountLoginBox'
import { markFirstScreen } from './firstScreen'
import { ServerListPanel } from './serverListPanel'

const progressWidth = 650
/**
 * Platform names for which the customer service button is shown.
 */
const withService = new Set(['peltra', 'nuvahk', 'taiwan'])

/** Where a player chooses a server and goes in; then the same view shows how far the game is loaded. */
export class LoginScene extends UIComponent {
  /** Makes the start-up size it like a scene. */
  readonly _isLoginScene_ = true
  /**
   * These parts come from the skin named in the constructor. With declare they have a type but
   * emit no field, so no initialiser can overwrite them.
   */
  declare bg: Image
  declare logo: Image
  declare animeNode: Group
  declare grp_login: Group
  declare grp_loading: Group
  declare refreshNode: Group
  declare refreshBtn: Button
  declare serviceBtn: Button & { servicePoint: Image }
  declare enterGame: Button
  declare btn_gm: Button
  declare btn_notice: Button
  declare btn_user: Button
  declare btn_service: Button
  declare commonBg2: Group
  declare copyrightText: Label
  declare progress: ProgressBar
  declare loadingLabel: Label
  declare lbl_version: Label
  private walker: MoviePlayer | null = null
  private isLoading = false
  /**
   * The entry being waited for, or null when nobody has asked since the last one.
   */
  private entering: { promise: Promise<void>; resolve(): void } | null = null

  constructor() {
    super()
    // Editions with another picture have its front and title in their layout.
    this.skinName = loginBackground(true) === 'bg_login_jpg' ? 'LoginSceneSkin' : 'LoginSceneEngSkin'
  }

  /** Resolves when the player enters. Asked again after that, it is about the next time. */
  get promise(): Promise<void> {
    // Made on demand and shared by all who ask before the player enters. A tap on enter while none
    // exists resolves nothing.
    if (!this.entering) {
      let resolve!: () => void
      const promise = new Promise<void>((done) => (resolve = done))
      this.entering = { promise, resolve }
    }
    return this.entering.promise
  }

  override onReady(): void {
    const { top, bottom } = getSafeArea()
    // Moves the view to the middle of the safe area: with 40 at the top and 20 at the bottom it
    // sits 10 lower.
    this.verticalCenter = (top - bottom) / 2
    this.bg.source = loginBackground(true)
    this.logo.source = loginLogo()
    showHealthAdvisory(this)
    this.showVersion()
    this.showButtons()
    // Drawn once by hand, since the event only tells of later changes.
    this.refreshView()
    this.on('refresh_server', this.refreshView, this)
    this.playMovies()
    this.showState()
    // Comes last, when the buttons have their handlers and the right half of the view is showing.
    markFirstScreen()
  }

  /** From here on it shows how far the game is loaded. */
  setLoading(): void {
    this.isLoading = true
    // Before the skin is there its groups cannot be touched; onReady then calls showState, which
    // finds the flag set.
    if (this.isSetSkin) this.showState()
  }

  onProgress(loaded: number, total: number): void {
    if (this.isSetSkin) {
      this.progress.maximum = total
      this.progress.value = loaded
      // At 30 of 120 the walker stands at 0.25 * 650 = 162.5. A total of 0 keeps it at the start
      // instead of dividing by zero.
      if (this.walker) this.walker.x = total ? (loaded / total) * progressWidth : 0
    }
    // Stands outside the skin check, so the end of loading is reported even if the view never got
    // ready. Calls with 0 of 0 or 1 of 1 do not count as that end.
    if (loaded === total && total >= 2) statEvent({ type: LoginStatEvent.preloadSuc })
  }

  refreshView(): void {
    const area = SessionManager.inst.serverInfo?.selectArea
    // Without a server list the button keeps what it shows.
    if (!area) return
    this.serviceBtn.label = area.name
    // The area's t picks the picture: 2 gives login_icon_state2_png.
    this.serviceBtn.servicePoint.source = `login_icon_state${area.t}_png`
  }

  private showState(): void {
    this.grp_login.visible = !this.isLoading
    this.grp_loading.visible = this.isLoading
    if (!this.isLoading) return
    // A provisional range with an empty bar, until onProgress brings the real total.
    this.progress.maximum = 100
    this.progress.value = 0
    setHtmlText(this.loadingLabel, tr('common@loadTip'))
  }

  private showVersion(): void {
    const version = getLoginResult()?.versionCode
    this.lbl_version.visible = !!version
    // Without a version this would read "ver undefined", but then the label is hidden.
    this.lbl_version.text = `ver ${version}`
  }

  private showButtons(): void {
    const signOut = getPlatConstant('sdkLogOut')
    this.tap('enterGame', this.enterServer, this)
    this.tap('serviceBtn', this.openServerList, this)
    this.tap('btn_notice', () => NoticeAllServerView.show(false))
    this.tap('btn_gm', this.logInAsMaster, this)
    this.tap('btn_service', () => getPlatComp('kefu')?.open())
    this.tap('refreshBtn', WxUpDate.removeLocal)
    // Only a platform with a sign-out of its own gets the handler, and the button is shown by the
    // same condition.
    if (signOut) this.tap('btn_user', signOut)
    this.btn_user.visible = !!signOut
    this.btn_gm.visible = isGmMode() || isOpsType2()
    this.btn_service.visible = withService.has(getPlatformInfo().name)
    this.refreshNode.visible = WxUpDate.isMiniGame()
    // Taken out of the layout as well when there are no notices, so that it leaves no gap.
    this.btn_notice.visible = this.btn_notice.includeInLayout = SessionManager.gonggao.l.length > 0
  }

  private playMovies(): void {
    const play = (name: string, animation: string, parent: DisplayContainer): MoviePlayer => {
      const movie = Movie.create(`${name}_ske_json`)
      this.disposeArr.push(movie)
      movie.play(animation)
      parent.addChild(movie as DisplayObject)
      return movie
    }
    // Being a child of the bar, it is placed by onProgress in the bar's own coordinates.
    this.walker = play('login_preload', '1', this.progress)
    this.walker.y = 30
    if (this.skinName === 'LoginSceneEngSkin') {
      play('landing_eng_1', '1', this.animeNode)
      return
    }
    // The order counts: the second movie is added later and so lies over the first.
    play('start_1', '3', this.animeNode)
    play('start_1_1', '1', this.animeNode)
  }

  private enterServer(): void {
    const { serverInfo, openTime } = SessionManager.inst
    if (!serverInfo) return
    const { name, wsHost } = serverInfo.selectArea
    // Without an address there is nothing to connect to, so the area's name is shown as a hint and
    // the promise stays open.
    if (wsHost) {
      this.entering?.resolve()
      // Cleared so that the next one who asks gets a new promise and not this resolved one.
      this.entering = null
      return
    }
    tooltip(name)
    // It may be open by now; only a new list can tell.
    if (Date.now() / 1000 > openTime) void session.reload(true)
  }

  private openServerList(): void {
    if (!SessionManager.inst.serverInfo) return
    getPlatComp('phase')?.phase('clickServerBtn')
    UIOpen.openTopBox(new ServerListPanel())
  }

  private async logInAsMaster(): Promise<void> {
    const { uName, uPass } = await AccountLoginBox.show()
    try {
      await SessionManager.inst.gmInitServers({ loginUser: uName, loginSecret: uPass })
      // The call has brought another server list, so the button must show its selected area. After
      // a failure the scene stays as it is and the player can try again.
      this.refreshView()
    } catch (error) {
      tooltip((error as Error).message)
    }
  }
}
