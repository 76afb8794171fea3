import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { Movie } from '../../../../framework/movie/movie'
import { MovieEvent } from '../../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { floatBob } from '../../../ui/widgets/tweenEffects'

/** The way out of a stage. */
export type WayButton = Button & { lbl_time: Label; img_arrow: Image; g_unlock: Group }

/** What shows that a way is closed, and that it opens. */
export class Way implements Disposable {
  private lock: MoviePlayer | null = null
  private arrow: Disposable | null = null

  constructor(private readonly button: WayButton) {
    button.img_arrow.visible = false
  }

  close(): void {
    if (this.lock) return
    this.lock = Movie.create('visitcapital_unlock_ske_json', false)
    this.button.g_unlock.addChild(this.lock)
    this.lock.gotoAndStop('1', 0)
  }

  /** The lock springs open, once. */
  unlock(): void {
    const { lock } = this
    this.lock = null
    if (!lock) return
    lock.once(MovieEvent.COMPLETE, () => lock.dispose())
    lock.play('1', 1)
  }

  /** Leads the eye there. */
  point(): void {
    this.button.img_arrow.visible = true
    this.arrow ??= floatBob(this.button.img_arrow, { offsetY: 15, duration: 500 })
  }

  dispose(): void {
    this.arrow?.dispose()
    this.lock = this.arrow = null
    // Whoever goes on at once leaves a lock that is still springing open.
    for (const lock of [...this.button.g_unlock.children]) (lock as MoviePlayer).dispose()
  }
}
