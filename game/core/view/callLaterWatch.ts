import { callLater } from '../../../engine/time/frame'

interface Watch {
  key: string
  callback: () => unknown
  context?: unknown
}

const triggers = new Map<string, () => void>()
const scheduled = new Set<string>()

/** However often a watch is triggered, its callback runs once before the next drawing. */
export const CallLaterWatch = {
  /** The key's trigger. A key that has one keeps it, with its first callback. */
  addWatch({ key, callback, context }: Watch): () => void {
    let trigger = triggers.get(key)
    if (trigger) return trigger
    const run = () => {
      scheduled.delete(key)
      callback.call(context)
    }
    trigger = () => {
      if (scheduled.has(key)) return
      scheduled.add(key)
      callLater(run)
    }
    triggers.set(key, trigger)
    return trigger
  },

  /** A call that is scheduled still comes. */
  clearWatch(key: string): void {
    triggers.delete(key)
  },
}
