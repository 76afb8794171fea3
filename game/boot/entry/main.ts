import { resources } from '../../../engine/resource/resourceManager'
import { UILayer } from '../../../engine/ui/group'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { functions } from '../../../framework/runtime/functions'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { setTimeout } from '../../../framework/runtime/timers'
import { design } from '../../core/util/design'
import { showBootPicture } from '../bootView/bootPicture'
import { askRetry } from './askRetry'

const setupMs = 10_000
const reachMs = 3000

/** Without a network the browser's own error page would take the game's place. */
async function isPageReachable(): Promise<boolean> {
  const answer = fetch(location.href, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )
  return (await functions.within(answer, reachMs)) ?? false
}

/** The client's entry: the root layer of the stage, whose first moments set everything going. */
export class Main extends UILayer {
  private watchdog: Disposable | null = null
  private questions = 0

  protected override createChildren(): void {
    super.createChildren()
    const stage = this.stage!
    display.stage = stage
    stage.setContentSize(design.width, design.height)
    stage.frameRate = Number(getOption('frameRate')) || 30
    stage.maxTouches = 1
    resources.maxLoads = 3
    // Until there is something to see, the page's own paper shows.
    stage.canvas.style.opacity = '0'
    void this.trySetup()
  }

  /** A network that does not answer must not leave the player before a still picture. */
  private async trySetup(): Promise<void> {
    const watchdog = setTimeout(() => this.tryAgain(), null, setupMs)
    this.watchdog = watchdog
    try {
      await showBootPicture()
      this.appear()
      const { GameBootstrap, begin } = await import('./bootstrap')
      await GameBootstrap(this.stage!)
      // Otherwise the player has been asked already, and a newer run goes on.
      if (this.watchdog !== watchdog) return
      watchdog.dispose()
      await begin(this.stage!)
    } catch (error) {
      console.warn('The set-up failed', error)
    }
  }

  private appear(): void {
    Object.assign(this.stage!.canvas.style, { opacity: '1', transition: 'opacity 0.3s' })
  }

  private async tryAgain(): Promise<void> {
    console.log('10秒钟还没有setup成功')
    this.watchdog = null
    this.appear()
    // Otherwise the next try would wait for the same silent connections.
    resources.downloads.askAgain()
    await askRetry()
    // What hangs again hangs in a connection that only another page gives up.
    const reload = platformPort.getPlatComp('reload') ?? location
    if (++this.questions > 1 && (await isPageReachable())) reload.reload()
    else await this.trySetup()
  }
}
