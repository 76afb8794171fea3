import type { DisplayObject } from '../../../engine/display/displayObject'
import { Ease, removeTweens, settleTweens, type Tween, tween } from '../../../engine/time/tween'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setInterval } from '../../../framework/runtime/timers'
import { serverNow } from '../../core/time/serverClock'

/**
 * Motions for any display object. Each but `tickFadeIn` ends what moves the object already: what was fading in is there
 * then. Times in milliseconds.
 */

type Values = Record<string, number>

interface Effect {
  tween: Tween
  /** What it moves, as it was. */
  rest: Values
  /** What its end has left of it. */
  left: Values | null
}

const effects = new WeakMap<object, Effect>()

/** Gives back what the former effect had changed: begun again and again, objects would creep away otherwise. */
function endFormer(target: any): void {
  const former = effects.get(target)
  effects.delete(target)
  const isRunning = former?.tween.running
  settleTweens(target)
  for (const [name, value] of Object.entries(former?.rest ?? {}))
    if (isRunning || target[name] === former!.left?.[name]) target[name] = value
}

const read = (target: any, names: string[]): Values =>
  Object.fromEntries(names.map((name) => [name, target[name]]))

/** The handle does nothing once another effect has taken over. */
function follow(target: object, rest: Values, motion: Tween, givesBack = false): Disposable {
  const effect: Effect = { tween: motion, rest, left: null }
  effects.set(target, effect)
  return {
    dispose() {
      if (effects.get(target) !== effect || effect.left) return
      removeTweens(target)
      if (givesBack) Object.assign(target, rest)
      effect.left = read(target, Object.keys(rest))
    },
  }
}

const scales = (scale: number) => ({ scaleX: scale, scaleY: scale })

/** It never ends, so it rests while nobody sees it: a hidden arrow that bobs has everything around it measured anew. */
function swingBetween(
  target: UIElement | DisplayObject,
  away: Values,
  back: Values,
  ms: number,
  grain?: number,
): Tween {
  return tween(target, { loop: true, isSeen: () => target.shown, grain })
    .to(away, ms)
    .to(back, ms)
}

/** Callers may go on with waits and calls. */
export function popIn(target: DisplayObject, ms = 300, scale = 1): Tween {
  endFormer(target)
  Object.assign(target, { alpha: 0 }, scales(0))
  return tween(target).to({ ...scales(scale), alpha: 1 }, ms)
}

export function popInThenHide(target: DisplayObject, scale = 1, hold = 1000): void {
  target.visible = true
  popIn(target, 300, scale)
    .wait(hold)
    .call(() => {
      target.visible = false
    })
}

export function breathe(target: DisplayObject, period = 1000, factor = 1.1): Disposable {
  endFormer(target)
  const { scaleX: base } = target
  const rest = read(target, ['scaleX', 'scaleY'])
  return follow(target, rest, swingBetween(target, scales(base * factor), scales(base), period))
}

export function pulse(target: DisplayObject, period = 1000, from = 0.9, to = 1): Disposable {
  endFormer(target)
  const rest = read(target, ['scaleX', 'scaleY'])
  Object.assign(target, scales(from))
  return follow(target, rest, swingBetween(target, scales(to), scales(from), period))
}

/** Drops an object onto the screen from `scale` times its size. */
export function slamIn(target: DisplayObject, { scale = 7, dur = 500 } = {}): Disposable {
  endFormer(target)
  const { scaleX: base } = target
  const rest = read(target, ['scaleX', 'scaleY'])
  const ms = dur || 500
  Object.assign(target, { alpha: 0 }, scales(base * (scale || 7)))
  const fall = tween(target).to(scales(base), ms, Ease.cubicIn)
  tween(target).to({ alpha: 1 }, ms)
  return follow(target, rest, fall)
}

interface TickFadeOptions {
  /** Before it begins: rows of a list wait for each other by it. */
  wait: number
  dur: number
  tickTime?: number
  complete?: (() => unknown) | null
}

/** By the server's clock, so that rows keep in step when frames are dropped. */
export function tickFadeIn(
  target: DisplayObject,
  { wait, dur, tickTime = 1000 / 30, complete }: TickFadeOptions,
): Disposable {
  target.alpha = 0
  const start = serverNow(false) + wait
  const tick = () => {
    const spent = serverNow(false) - start
    if (spent < 0) return
    const isDone = !(spent < dur)
    target.alpha = isDone ? 1 : spent / dur
    if (!isDone) return
    interval.dispose()
    complete?.()
  }
  const interval = setInterval(tick, null, tickTime)
  return interval
}

export function blink(target: DisplayObject, period = 600): Disposable {
  endFormer(target)
  const { alpha } = target
  const motion = swingBetween(target, { alpha: alpha ? 0 : 1 }, { alpha }, period)
  return follow(target, { alpha }, motion, true)
}

/** Between two angles in degrees. */
export function swing(target: DisplayObject, from = 0, to = 5, period = 1000): Disposable {
  endFormer(target)
  const { rotation } = target
  target.rotation = from
  return follow(
    target,
    { rotation },
    swingBetween(target, { rotation: to }, { rotation: from }, period),
    true,
  )
}

/** Smaller steps cannot be seen, and each has everything around it measured anew. */
const bobStep = 0.5

/** Sinks and rises again, by whatever places the object. */
export function floatBob(target: UIElement, { offsetY = -15, duration = 1500 } = {}): Disposable {
  endFormer(target)
  const rules = ['verticalCenter', 'bottom', 'top'] as const
  const name = rules.find((rule) => typeof target[rule] === 'number' && !Number.isNaN(target[rule])) ?? 'y'
  const { [name]: base } = target
  const away = { [name]: base - (offsetY || -15) }
  const motion = swingBetween(target, away, { [name]: base }, duration || 1500, bobStep)
  return follow(target, { [name]: base }, motion, true)
}
