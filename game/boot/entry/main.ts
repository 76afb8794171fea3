import { lifecycle } from '../../../engine/host/capabilities'
import { resources } from '../../../engine/resource/resourceManager'
import { UILayer } from '../../../engine/ui/group'
import { audio } from '../../../framework/audio/audio'
import { socketPromise } from '../../../framework/net/socket'
import { SocketRequestHook } from '../../../framework/net/socketRequestHook'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { setTimeout } from '../../../framework/runtime/timers'
import { confirm } from '../../../framework/ui/confirm'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { showLoadStep } from '../bootView/loadSteps'
import '../resources/atlasProcessor'
import '../resources/jsonProcessor'
import '../widgets/install'
import { askRetry } from './askRetry'
import { GameBootstrap } from './bootstrap'
import { captureErrors } from './errorCapture'
import { addSafeAreaBars } from './safeAreaBars'
import { fitToScreen } from './screenFit'
import { askShellLanguage } from './shellLanguage'
import { traceTaps } from './tapTrace'

const setupMs = 10_000

/** The client's entry: the root layer of the stage, whose first moments set everything going. */
export class Main extends UILayer {
  private watchdog: Disposable | null = null

  protected override createChildren(): void {
    super.createChildren()
    void this.start()
  }

  private async start(): Promise<void> {
    await askShellLanguage()
    showLoadStep(1)
    this.setUpStage()
    followApp()
    audio.setDefaultVolume('music', 0.8)
    audio.setMaxPlay(3)
    getLocalStorage().setPrefix('celtis')
    await this.trySetup()
  }

  private setUpStage(): void {
    const stage = this.stage!
    stage.setContentSize(750, 1334)
    stage.frameRate = Number(getOption('frameRate')) || 30
    stage.maxTouches = 1
    resources.maxLoads = 3
  }

  /** A network that does not answer must not leave the player before a still picture. */
  private async trySetup(): Promise<void> {
    const watchdog = setTimeout(() => this.tryAgain(), null, setupMs)
    this.watchdog = watchdog
    try {
      await GameBootstrap(this.stage!)
    } catch (error) {
      console.warn('The set-up failed and is tried again', error)
      return
    }
    // Otherwise the player has been asked already, and a newer run goes on.
    if (this.watchdog !== watchdog) return
    watchdog.dispose()
    await this.begin()
  }

  private async tryAgain(): Promise<void> {
    console.log('10秒钟还没有setup成功')
    this.watchdog = null
    await askRetry()
    await this.trySetup()
  }

  private async begin(): Promise<void> {
    if (getOption('testReload')) void offerReload()
    addSafeAreaBars()
    UIComponent.setAdpater(fitToScreen)
    captureErrors()
    if (getOption('pf') === 'zorbit') traceTaps(this.stage!)
    // Not needed for the boot picture, which stands by now.
    const [{ installCore }, { LoginFlow }] = await Promise.all([
      import('../../core/install'),
      import('../login'),
    ])
    installCore()
    await LoginFlow()
  }
}

/** In the background no request runs out of time. */
function followApp(): void {
  lifecycle.onPause = () => {
    void socketPromise.then((socket) => socket.getHookByType(SocketRequestHook)?.pause())
    put('game_pause')
  }
  lifecycle.onResume = () => {
    void socketPromise.then((socket) => socket.getHookByType(SocketRequestHook)?.resume())
    put('game_resume')
  }
}

async function offerReload(): Promise<void> {
  if ((await confirm('common@netError')) === 'yes') platformPort.getPlatComp('reload').reload()
}
