import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { reportLoginError } from '../../boot/login/loginErrors'
import { login } from '../../boot/login/state'
import { OpenModule } from '../../core/openers/openModule'
import { whileInSession } from '../../core/session/onSessionEnd'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { loadPictures } from '../../core/util/loadPictures'
import { callLaterTwice } from '../../core/view/delays'
import { withLoading } from '../../ui/loading/withLoading'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { closeAllPanels } from '../../ui/views/topView'
import { WorldScene } from '../worldMap/worldScene'
import type { MenuView } from './menuView'

/** How long the world takes to stand. */
const settleMs = 1000

/** The maps of the world and of the sects take turns in the scene layer. */
export class MapScenes {
  /** Loaded, or on its way. */
  shown: 'world' | 'groupMap' | null = null

  constructor(private readonly menu: MenuView) {}

  async enterWorld(): Promise<void> {
    if (this.shown === 'world') {
      bringForward()
      callLaterTwice(() => put('world_enter'))
      return
    }
    this.shown = 'world'
    try {
      await withLoading(loadPictures('map'))
    } catch (error) {
      this.forget('world')
      // Without a first scene the login would stay on the screen for good.
      if (!isLoginWaiting() || (await whileInSession(reportLoginError(error)))) throw error
      return this.enterWorld()
    }
    if (this.shown !== 'world') return
    WorldScene.show()
    const settled = new Promise((resolve) => setTimeout(resolve, null, settleMs))
    if (isLoginWaiting()) {
      // The map is whole as soon as it is drawn: nobody has to look at the login, or at a wheel, any longer.
      if (login.scene) login.scene.visible = false
      await withLoading(settled, settleMs, settleMs)
    } else await withLoading(settled)
    if (this.menu.getCurModule() === 'world') bringForward()
    if (!isLoginWaiting()) return
    setSessionValue('wait_enter_game_evt', 0)
    put('enter_game_evt')
  }

  async enterSects(): Promise<void> {
    if (this.shown === 'groupMap') {
      bringForward()
      return
    }
    const former = this.shown
    this.shown = 'groupMap'
    try {
      await OpenModule.openGroupMap()
    } catch (error) {
      this.forget('groupMap', former)
      throw error
    }
    bringForward()
  }

  private forget(map: 'world' | 'groupMap', former: MapScenes['shown'] = null): void {
    if (this.shown === map) this.shown = former
  }
}

export const isLoginWaiting = (): boolean => getSessionValue('wait_enter_game_evt') === 1

/** Nothing lies over the map that stands in the scene layer. */
function bringForward(): void {
  closeAllPanels()
  FullViewBehavior.sceneVisible()
  ModuleBehavior.getCurModule(true)
}
