/**
 * Sizes of many elements in a row, most of which were never measured and count as typical. Where an element starts and
 * which one lies at a position is found without walking the row: starts are kept up to the first changed element.
 */
export class Extents {
  private sizes: number[] = []
  private starts: number[] = [0]
  /** Entries of `starts` that hold. */
  private known = 1
  private sum = 0
  private count = 0

  constructor(
    private typical = 0,
    private between = 0,
  ) {}

  get length(): number {
    return this.count
  }
  set length(value: number) {
    if (value === this.count) return
    for (let i = value; i < this.count; i++) this.sum -= this.size(i) - this.typical
    this.count = value
    this.sizes.length = Math.min(this.sizes.length, value)
    this.forget(value)
  }

  /** The whole row with its gaps. */
  get total(): number {
    return this.count ? this.sum + this.count * this.typical + (this.count - 1) * this.between : 0
  }

  setTypical(size: number): void {
    if (size === this.typical) return
    // Only the measured ones differ from the typical size, and the sum holds just the differences.
    this.sum = 0
    this.typical = size
    this.sizes.forEach((each) => {
      if (each !== undefined) this.sum += each - size
    })
    this.forget(0)
  }

  setGap(gap: number): void {
    if (gap === this.between) return
    this.between = gap
    this.forget(0)
  }

  size(index: number): number {
    return this.sizes[index] ?? this.typical
  }

  set(index: number, size: number): void {
    const old = this.size(index)
    while (this.sizes.length <= index) this.sizes.push(undefined as unknown as number)
    this.sizes[index] = size
    if (old === size) return
    this.sum += size - old
    this.forget(index + 1)
  }

  start(index: number): number {
    for (; this.known <= index; this.known++)
      this.starts[this.known] = this.starts[this.known - 1] + this.size(this.known - 1) + this.between
    return this.starts[index]
  }

  /** The first element that ends after the position; the last one when none does. */
  indexAt(position: number): number {
    if (!this.count) return -1
    // Beyond what is known the starts are filled in once.
    while (this.known < this.count && this.starts[this.known - 1] <= position) this.start(this.known)
    let low = 0
    let high = Math.min(this.known, this.count) - 1
    while (low < high) {
      const middle = (low + high) >> 1
      if (this.starts[middle] + this.size(middle) > position) high = middle
      else low = middle + 1
    }
    return low
  }

  insert(index: number): void {
    if (index < this.sizes.length) this.sizes.splice(index, 0, undefined as unknown as number)
    this.count++
    this.forget(index + 1)
  }

  remove(index: number): void {
    if (index >= this.count) return
    this.sum -= this.size(index) - this.typical
    this.sizes.splice(index, 1)
    this.count--
    this.forget(index + 1)
  }

  clear(): void {
    this.sizes = []
    this.sum = 0
    this.forget(0)
  }

  /** Only the first `count` starts still hold. */
  private forget(count: number): void {
    this.known = Math.max(1, Math.min(this.known, count))
  }
}
