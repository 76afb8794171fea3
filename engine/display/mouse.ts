import { Event } from '../events/event'
import type { DisplayObject } from './displayObject'
import type { Stage } from './stage'
import { TouchEvent } from './touch'

/** Turns of the wheel over the object, in stage pixels. Who answers it stops it. */
export class WheelEvent extends Event {
  static readonly WHEEL = 'wheel'
  wayX = 0
  wayY = 0
}

/** Some mice tell their way in lines of text. */
const lineHeight = 40

/** What players at a desk expect beyond a finger: the wheel, and a hand over what can be tapped. */
export function followMouse(stage: Stage): () => void {
  const { canvas } = stage
  const under = ({ clientX, clientY }: MouseEvent): DisplayObject => {
    const { left, top } = canvas.getBoundingClientRect()
    return stage.hit((clientX - left) * stage.pageScale, (clientY - top) * stage.pageScale) ?? stage
  }

  const turned = (turn: globalThis.WheelEvent) => {
    // With the key held it makes the whole page larger or smaller.
    if (turn.ctrlKey) return
    turn.preventDefault()
    const event = new WheelEvent(WheelEvent.WHEEL, true)
    const unit = stage.pageScale * (turn.deltaMode === turn.DOM_DELTA_PIXEL ? 1 : lineHeight)
    event.wayX = turn.deltaX * unit
    event.wayY = turn.deltaY * unit
    under(turn).dispatchEvent(event)
  }

  const moved = (move: PointerEvent) => {
    if (move.pointerType !== 'mouse' || move.buttons) return
    let object: DisplayObject | null = under(move)
    while (object && object !== stage && !object.hasEventListener(TouchEvent.TAP)) object = object.parent
    canvas.style.cursor = object && object !== stage ? 'pointer' : ''
  }

  canvas.addEventListener('wheel', turned, { passive: false })
  canvas.addEventListener('pointermove', moved)
  return () => {
    canvas.removeEventListener('wheel', turned)
    canvas.removeEventListener('pointermove', moved)
  }
}
