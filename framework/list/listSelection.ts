/** Which items of a list are selected, in the order of selection. */
export class ListSelection {
  indices: number[] = []
  /** The last one, -1 for none. */
  index = -1

  constructor(private readonly mark: (index: number, selected: boolean) => void) {}

  has(index: number): boolean {
    return this.indices.includes(index)
  }

  add(index: number, keepOthers: boolean): void {
    if (!this.has(index)) {
      if (!keepOthers) this.clear()
      this.indices.push(index)
      this.mark(index, true)
    }
    this.index = index
  }

  /** With `required` the first item takes the place of the last one that was selected. */
  remove(index: number, required: boolean): void {
    this.indices = this.indices.filter((each) => each !== index)
    this.mark(index, false)
    if (required && !this.indices.length) this.add(0, true)
    else this.index = this.indices.at(-1) ?? -1
  }

  clear(): void {
    for (const index of this.indices) this.mark(index, false)
    this.indices = []
    this.index = -1
  }

  /** Nothing beyond the number of items stays selected. */
  cutAt(count: number): void {
    this.indices = this.indices.filter((index) => index < count)
    if (this.index >= count) this.index = -1
  }

  /** The items have other indices now; -1 for one that is gone. */
  follow(moved: (index: number) => number): void {
    this.indices = this.indices.map(moved).filter((index) => index >= 0)
    const index = this.index < 0 ? -1 : moved(this.index)
    this.index = index < 0 ? (this.indices.at(-1) ?? -1) : index
  }
}
