import type { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import { now } from '../../../engine/time/clock'
import { ports } from '../../../framework/net/ports'
import type { RouteWith } from '../../core/net/replies'
import { lockTouch } from './touchLock'

/** What is asked so soon after a tap was asked for by it. */
const TAP_MS = 500

/** In a fight the next tap never waits for an answer. */
const FIGHTING = new Set<string | undefined>([
  'm.c',
  'm.d',
  'm.by',
  'm.sk',
  'u.x',
  'ctr.c',
  'ctr.d',
  'ctr.by',
  'ctr.g',
  'ctr.ux',
] satisfies RouteWith<object>[])

/**
 * Whoever has tapped stays until he is answered. He could go elsewhere meanwhile, and what he had asked for opened over
 * whatever he did by then.
 */
export function holdTapsForAnswers(stage: Stage): void {
  let tappedAt = Number.NEGATIVE_INFINITY
  const onTap = () => {
    tappedAt = now()
  }
  // Check boxes ask before the tap, as soon as the finger is lifted.
  stage.addEventListener(TouchEvent.END, onTap, null, true)
  ports.holdTouches = (route) => (now() - tappedAt > TAP_MS || FIGHTING.has(route) ? undefined : lockTouch())
}
