import type { DisplayObject } from '../../../engine/display/displayObject'
import { Ease, removeTweens, type Tween, tween } from '../../../engine/time/tween'
import type { ShowAnimation, UIComponent } from '../../../framework/ui/uiComponent'

type Box = UIComponent & { rect?: DisplayObject | null; contentNode?: DisplayObject | null; doExit?(): void }

/** Darkens what lies behind a box and lets its content grow out of the middle. */
export class GameBoxAnimation implements ShowAnimation {
  show(box: Box, done: () => void): void {
    box.runOnSkinLoad(() => {
      const { rect, contentNode } = box
      let last: Tween | undefined
      if (rect) last = from(rect, { alpha: 0 }).to({ alpha: 1 }, 300)
      if (contentNode) {
        const growth = from(contentNode, { scaleX: 0, scaleY: 0, alpha: 0 })
        tween(contentNode).to({ alpha: 1 }, 280)
        last = growth.to({ scaleX: 1, scaleY: 1 }, 280, Ease.quartOut)
      }
      if (last) last.call(done)
      else done()
    })
  }

  /** What the box does ends now, not when the last of it has faded. */
  hide(box: Box, done: () => void): void {
    box.exitBehaviors()
    box.doExit?.()
    const { rect, contentNode } = box
    const end = () => {
      done()
      // The same box may be opened again in a way that has no motion.
      if (rect) rect.alpha = 1
      if (contentNode) Object.assign(contentNode, { scaleX: 1, scaleY: 1, alpha: 1 })
    }
    let last: Tween | undefined
    if (rect) last = from(rect, { alpha: 1 }).to({ alpha: 0 }, 200)
    if (contentNode) last = from(contentNode, {}).to({ scaleX: 0, scaleY: 0, alpha: 0 }, 200)
    if (last) last.call(end)
    else done()
  }
}

/** Buttons of the game show their touch by their skins alone. */
export class NoButtonAnimation implements ShowAnimation {
  show(): void {}
  hide(): void {}
}

/** A new motion takes over from one that is under way. */
function from(part: DisplayObject, look: Partial<DisplayObject>): Tween {
  removeTweens(part)
  Object.assign(part, look)
  return tween(part)
}
