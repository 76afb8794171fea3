import { callLater } from '../../../engine/time/frame'
import { TabPage } from './tabHost'

/**
 * A page that follows what the player owns. In a fight that changes several times a second: it is drawn once a frame, and
 * behind another page only when it comes back. Somebody from head to foot is `setRoleFigure` on "RoleFigureSkin" there; what
 * restores durability, a `RefillBox`.
 */
export abstract class LivePage extends TabPage {
  private isOutdated = false

  protected abstract refresh(fromTop?: boolean): void

  override onEnter(): void {
    // What a lost answer has changed comes with the new connection, and none of the usual events with it.
    this.on('socket_connected', this.refreshLater, this)
  }

  override onActive(): void {
    // It is shown right after this.
    callLater(this.refreshIfSeen, this)
  }

  protected refreshLater(): void {
    if (this.isOutdated) return
    this.isOutdated = true
    callLater(this.refreshIfSeen, this)
  }

  private refreshIfSeen(): void {
    if (!this.isOutdated || !this.isEnter || !this.visible) return
    this.isOutdated = false
    this.refresh()
  }
}
