import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Disposable } from '../../../framework/runtime/disposable'
import { functions } from '../../../framework/runtime/functions'
import { setInterval } from '../../../framework/runtime/timers'

const periodMs = 30
const jolt = () => Math.floor(Math.random() * 11) - 5

/** Parts tremble as one. After so many jolts, or when told to end, they stand where they were. */
export function shake(parts: readonly DisplayObject[], times: number): Disposable {
  const rest = parts.map(({ x, y }) => ({ x, y }))
  const place = (dx: number, dy: number) =>
    parts.forEach((part, i) => {
      part.x = rest[i]!.x + dx
      part.y = rest[i]!.y + dy
    })
  let count = 0
  const timer = setInterval(() => (++count < times ? place(jolt(), jolt()) : dispose()), null, periodMs)
  const dispose = functions.once(() => {
    timer.dispose()
    place(0, 0)
  })
  return { dispose }
}
