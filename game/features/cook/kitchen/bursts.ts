import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'

const BURST_MS = 5000

/** Fires that were just fed flare up for a while: by their dishes' ids. */
const flaring = new Map<number, Disposable>()

export const isFlaring = (dish: number): boolean => flaring.has(dish)

export function flareUp(dish: number, ended: () => unknown): void {
  flaring.get(dish)?.dispose()
  const end = () => {
    flaring.delete(dish)
    ended()
  }
  flaring.set(dish, setTimeout(end, null, BURST_MS))
}

export function endFlares(): void {
  dispose([...flaring.values()])
  flaring.clear()
}
