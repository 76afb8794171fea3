import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { type Tween, tween } from '../../../engine/time/tween'
import type { Disposable } from '../../../framework/runtime/disposable'
import { PressLight } from '../../../framework/ui/press'
import { addDisposableListener } from '../../core/util/disposables'

interface Pressed extends DisplayObject {
  /** Takes the touches in the component's place. */
  img_click?: DisplayObject | null
  /** The scale at rest, where it is not the one found at binding time. */
  __originAniScale__?: number
  /** Lights up under no finger. */
  noAnimation?: boolean
}

/** Whoever owns the listeners; views release their list when they exit. */
export interface PressOwner {
  disposeArr?: Disposable[] | null
}

const releases = [TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE]
const ms = 100

/** Lets a component shrink (or grow) under the finger and, with `light`, light up. */
export function addPressScale(
  component: Pressed,
  owner?: PressOwner | null,
  grow = false,
  light = false,
): Disposable[] {
  const base = component.__originAniScale__ || component.scaleX
  const pressed = base * (grow ? 1.05 : 0.95)
  const glow = new PressLight(component)
  let motion: Tween | null = null
  const scaleTo = (scale: number, wait: number) => {
    motion?.stop()
    motion = tween(component).wait(wait).to({ scaleX: scale, scaleY: scale }, ms)
  }
  const press = () => {
    if (light && !component.noAnimation) glow.on()
    scaleTo(pressed, 0)
  }
  const release = () => {
    glow.off()
    scaleTo(base, ms)
  }
  return listen(component.img_click ?? component, owner, press, release)
}

/** The same at once and without light, for what is pressed again and again. */
export function addPressScaleQuick(
  component: DisplayObject,
  owner?: PressOwner | null,
  grow = false,
): Disposable[] {
  const base = component.scaleX
  const scaleTo = (scale: number) => () => {
    component.scaleX = component.scaleY = scale
  }
  return listen(component, owner, scaleTo(base * (grow ? 1.1 : 0.9)), scaleTo(base))
}

function listen(
  target: DisplayObject,
  owner: PressOwner | null | undefined,
  press: () => void,
  release: () => void,
): Disposable[] {
  let held = false
  const begin = () => {
    held = true
    press()
  }
  const end = () => {
    held = false
    release()
  }
  const handles = [
    addDisposableListener(target, TouchEvent.BEGIN, begin),
    ...releases.map((type) => addDisposableListener(target, type, end)),
  ]
  const { dispose } = handles[0]
  // The view may go from under the finger.
  handles[0].dispose = () => {
    dispose()
    if (held) end()
  }
  owner?.disposeArr?.push(...handles)
  return handles
}
