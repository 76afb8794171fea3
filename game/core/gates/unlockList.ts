import type { FunKey } from '../../shared/funKey'

/** Functions in the order in which they open, and how far they have been announced to the player. */
export class UnlockList {
  /** Place of the first function that has not been announced. */
  private next: number

  constructor(
    private readonly keys: FunKey[],
    isOpen: (key: FunKey) => boolean,
  ) {
    const closed = keys.findIndex((key) => !isOpen(key))
    this.next = closed < 0 ? keys.length : closed
  }

  get pending(): FunKey | undefined {
    return this.keys[this.next]
  }

  advance(): void {
    this.next++
  }

  has(key: FunKey): boolean {
    return this.keys.includes(key)
  }

  isAnnounced(key: FunKey): boolean {
    return this.keys.indexOf(key) < this.next
  }
}
