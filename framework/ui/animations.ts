import type { DisplayObject } from '../../engine/display/displayObject'
import { Ease, type Tween, tween } from '../../engine/time/tween'
import type { ShowAnimation, UIComponent } from './uiComponent'

interface Look {
  scaleX: number
  scaleY: number
  alpha: number
}

/** Moves objects away from how they look at rest and back, also when the next motion begins before the last has ended. */
class Motions {
  private readonly running = new WeakMap<DisplayObject, { rest: Look; tween: Tween | null }>()

  /** Ends the motion under way and gives the looks at rest. */
  begin(target: DisplayObject): Look {
    const motion = this.running.get(target)
    motion?.tween?.stop()
    if (motion) return motion.rest
    const { scaleX, scaleY, alpha } = target
    const rest = { scaleX, scaleY, alpha }
    this.running.set(target, { rest, tween: null })
    return rest
  }

  to(target: DisplayObject, look: Partial<Look>, ms: number, ease = Ease.linear): Tween {
    const motion = tween(target).to(look, ms, ease)
    this.running.get(target)!.tween = motion
    return motion
  }

  /** The target is at rest again; the next motion reads its looks anew. */
  end(target: DisplayObject): void {
    this.running.delete(target)
  }
}

/** Makes a button grow a little while it is pressed. */
export class ButtonAnimation implements ShowAnimation {
  static factor = 0.1
  private readonly motions = new Motions()

  show(target: DisplayObject): void {
    const { scaleX, scaleY } = this.motions.begin(target)
    const { factor } = ButtonAnimation
    target.scaleX = scaleX
    target.scaleY = scaleY
    this.motions.to(target, { scaleX: scaleX + factor, scaleY: scaleY + factor }, 100)
  }

  hide(target: DisplayObject): void {
    const { scaleX, scaleY } = this.motions.begin(target)
    this.motions.to(target, { scaleX, scaleY }, 100).call(() => this.motions.end(target))
  }
}

/** Fades a view's part "rect" and lets its part "box" jump in and out. */
export class BoxAnimation implements ShowAnimation {
  private readonly motions = new Motions()

  show(view: UIComponent, done: () => void): void {
    const { rect, box } = partsOf(view)
    let last: Tween | null = null
    if (rect) {
      const { alpha } = this.motions.begin(rect)
      rect.alpha = 0
      last = this.motions.to(rect, { alpha }, 150).call(() => this.motions.end(rect))
    }
    if (box) {
      const rest = this.motions.begin(box)
      Object.assign(box, halfOf(rest))
      last = this.motions.to(box, rest, 300, Ease.backInOut).call(() => this.motions.end(box))
    }
    if (last) last.call(done)
    else done()
  }

  hide(view: UIComponent, done: () => void): void {
    const { rect, box } = partsOf(view)
    const restore = [rect, box].flatMap((part) => (part ? [[part, this.motions.begin(part)] as const] : []))
    const end = () => {
      done()
      // The same view may be opened again.
      for (const [part, rest] of restore) {
        Object.assign(part, rest)
        this.motions.end(part)
      }
    }
    let last: Tween | null = null
    if (rect) last = this.motions.to(rect, { alpha: 0 }, 100)
    if (box) last = this.motions.to(box, halfOf(box), 200, Ease.backInOut)
    if (last) last.call(end)
    else end()
  }
}

function partsOf(view: UIComponent): { rect: DisplayObject | null; box: DisplayObject | null } {
  return { rect: view.getView('rect'), box: view.getView('box') }
}

function halfOf({ scaleX, scaleY }: Look): Look {
  return { scaleX: scaleX / 2, scaleY: scaleY / 2, alpha: 0 }
}
