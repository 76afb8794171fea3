import type { Disposable } from '../../../framework/runtime/disposable'

export type ActivityCallback = (...fields: string[]) => unknown

/** Who wants to hear of an activity, and of which of its fields; without a list of all. */
export interface ActivityWatch {
  readonly callback: ActivityCallback
  readonly context: unknown
  readonly fields: readonly string[] | null
  isGone: boolean
  /** Times up to this one have been told. */
  told?: number
}

/** The callbacks of activities, in the order in which they came. */
export class ActivityWatches {
  private readonly byId = new Map<string, readonly ActivityWatch[]>()

  add(
    ids: string | readonly string[],
    fields: readonly string[] | null | undefined,
    callback: ActivityCallback,
    context: unknown,
    disposables?: Disposable[] | null,
  ): Disposable {
    const list = typeof ids === 'string' ? [ids] : [...ids]
    for (const id of list) {
      const watch = { callback, context, fields: fields ?? null, isGone: false }
      this.byId.set(id, [...this.of(id), watch])
    }
    const handle = { dispose: () => this.remove(list, callback, context) }
    disposables?.push(handle)
    return handle
  }

  of(id: string): readonly ActivityWatch[] {
    return this.byId.get(id) ?? []
  }

  get ids(): string[] {
    return [...this.byId.keys()]
  }

  /** Views that register again each time they are ready end all of it with any of their handles. */
  private remove(ids: readonly string[], callback: ActivityCallback, context: unknown): void {
    for (const id of ids) {
      const left = this.of(id).filter((watch) => {
        if (watch.callback !== callback || watch.context !== context) return true
        watch.isGone = true
        return false
      })
      if (left.length) this.byId.set(id, left)
      else this.byId.delete(id)
    }
  }
}
