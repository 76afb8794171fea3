import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { PropertyEvent } from '../../../engine/events/event'
import { removeTweens, type Tween, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Disposable } from '../../../framework/runtime/disposable'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'

export interface ScrollerArrows extends Disposable {
  updateBtn(): void
}

/** Shows at a scroller's sides whether there is more. With a period the arrows bob. */
export function bindScrollerArrows(
  scroller: Scroller,
  left: UIElement,
  right: UIElement,
  onChange?: (() => unknown) | null,
  period = 500,
): ScrollerArrows {
  const { viewport } = scroller
  const bobs = period > 0 ? [new Bob(left, 'left', period), new Bob(right, 'right', period)] : []
  const updateBtn = () => {
    const { scrollH = 0, contentWidth = 0 } = scroller.viewport ?? {}
    left.visible = scrollH > 0
    right.visible = scrollH < contentWidth - scroller.width
    for (const bob of bobs) bob.follow()
    onChange?.()
  }
  const changed = ({ property }: PropertyEvent) => {
    if (property === 'scrollH' || property === 'contentWidth' || property === 'width') updateBtn()
  }
  viewport?.addEventListener(PropertyEvent.PROPERTY_CHANGE, changed)
  const first = callLaterTwice(updateBtn)
  return {
    updateBtn,
    dispose() {
      first.dispose()
      viewport?.removeEventListener(PropertyEvent.PROPERTY_CHANGE, changed)
      for (const bob of bobs) bob.dispose()
    },
  }
}

const leafMs = 200

/** A tap on one of its arrows moves a scroller on by as much as it shows at once. */
export function leafByArrows(scroller: Scroller, left: DisplayObject, right: DisplayObject): Disposable {
  const leaf = (by: 1 | -1) => () => {
    const { viewport, width } = scroller
    if (!viewport) return
    scroller.stopAnimation()
    removeTweens(viewport)
    const scrollH = Math.max(0, Math.min(viewport.scrollH + by * width, viewport.contentWidth - width))
    tween(viewport).to({ scrollH }, leafMs)
  }
  const taps = [
    addDisposableListener(left, TouchEvent.TAP, leaf(-1)),
    addDisposableListener(right, TouchEvent.TAP, leaf(1)),
  ]
  return {
    dispose() {
      for (const each of taps) each.dispose()
      if (scroller.viewport) removeTweens(scroller.viewport)
    },
  }
}

/** Moves an arrow to and fro, while it is seen, and in the end puts it back where its skin has it. */
class Bob implements Disposable {
  private readonly start: number
  private readonly motion: Tween

  constructor(
    private readonly arrow: UIElement,
    private readonly side: 'left' | 'right',
    period: number,
  ) {
    this.start = arrow[side]
    this.motion = tween(arrow, { loop: true })
      .to({ [side]: this.start - 20 }, period)
      .to({ [side]: this.start }, period)
  }

  follow(): void {
    if (this.arrow.visible) this.motion.resume()
    else this.motion.pause()
  }

  dispose(): void {
    this.motion.stop()
    this.arrow[this.side] = this.start
  }
}

/** Lights a dot at the side where a tab with a red dot of its own has been scrolled out of view. */
export function updateSideRedDots(
  scroller: Scroller,
  group: Group,
  leftRed: DisplayObject,
  rightRed: DisplayObject,
): void {
  const start = scroller.viewport?.scrollH ?? 0
  const end = start + scroller.width
  const { gap = 0 } = (group.layout ?? {}) as { gap?: number }
  let x = 0
  let before = false
  let after = false
  for (const tab of group.children as readonly (DisplayObject & { red?: DisplayObject })[]) {
    if (tab.red?.visible) {
      before ||= x + tab.width < start
      after ||= x > end
    }
    x += tab.width + gap
  }
  leftRed.visible = before
  rightRed.visible = after
}
