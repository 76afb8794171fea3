/** Moves what was claimed while its list is open behind all others, in the order of claiming. */
export class EndSort {
  private readonly marks = new Map<number, number>()
  private next: number

  /** `first` lies above every place that the list gives by itself. */
  constructor(private readonly first: number) {
    this.next = first
  }

  set(key: number): void {
    this.marks.set(key, this.next++)
  }

  get(key: number): number | undefined {
    return this.marks.get(key)
  }

  reset(): void {
    this.marks.clear()
    this.next = this.first
  }
}
