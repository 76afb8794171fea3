import { guard } from '../../../engine/events/failures'
import type { Disposable } from '../../../framework/runtime/disposable'

/** What runs around a fighter, by name: each ends when another takes its place, and all end together. */
export class Held {
  private readonly things = new Map<string, { thing: Disposable; key: unknown }>()
  private isClosed = false

  has(name: string): boolean {
    return this.things.has(name)
  }

  get(name: string): Disposable | undefined {
    return this.things.get(name)?.thing
  }

  set(name: string, thing: Disposable, key: unknown = null): void {
    this.end(name)
    if (this.isClosed) thing.dispose()
    else this.things.set(name, { thing, key })
  }

  /** Made only when the key is another one than before; without a key nothing runs. */
  follow(name: string, key: unknown, make: () => Disposable): void {
    if (!key) this.end(name)
    else if (this.things.get(name)?.key !== key) this.set(name, make(), key)
  }

  end(name: string): void {
    const held = this.things.get(name)
    this.things.delete(name)
    held?.thing.dispose()
  }

  endAll(): void {
    for (const name of [...this.things.keys()]) guard(() => this.end(name))
  }

  /** Nothing begins any more. */
  close(): void {
    this.isClosed = true
    this.endAll()
  }
}
