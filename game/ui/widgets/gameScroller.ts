import { Scroller } from '../../../engine/ui/scroller'

/** The scroller of the game's lists: it gives way a little at both ends, and tells when it has been laid out anew. */
export class GameScroller extends Scroller {
  static readonly UPDATE_DISPLAY_LIST = 'Scroller_UpdateDisplayList'

  constructor() {
    super()
    this.bounceX = this.bounceY = 20
  }

  /** Pixels that the finger can pull the content beyond its ends. */
  get bounceX(): number {
    return this.touchScroll.h.bounceLimit
  }
  set bounceX(value: number) {
    this.touchScroll.h.bounceLimit = value
  }
  get bounceY(): number {
    return this.touchScroll.v.bounceLimit
  }
  set bounceY(value: number) {
    this.touchScroll.v.bounceLimit = value
  }

  protected override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height)
    this.dispatch(GameScroller.UPDATE_DISPLAY_LIST, false, this)
  }
}
