import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { setInterval } from '../../../../framework/runtime/timers'

const shakes = 3000
const shakeMs = 30
const jolt = () => Math.floor(Math.random() * 11) - 5

/** Parts tremble as one, and come to rest where they were after a minute and a half. */
export function shake(parts: readonly DisplayObject[]): Disposable {
  const rest = parts.map(({ x, y }) => ({ x, y }))
  const place = (dx: number, dy: number) =>
    parts.forEach((part, i) => {
      part.x = rest[i]!.x + dx
      part.y = rest[i]!.y + dy
    })
  let count = 0
  const timer = setInterval(
    () => {
      if (++count < shakes) return place(jolt(), jolt())
      timer.dispose()
      place(0, 0)
    },
    null,
    shakeMs,
  )
  return timer
}
