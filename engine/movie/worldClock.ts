import { everyone } from '../events/failures'

/** What plays by the common clock: figures and fast movies. */
export interface Clocked {
  readonly fileName: string
  advance(seconds: number): void
}

/** Movies may come and go while it ticks. */
export class WorldClock {
  private readonly members = new Set<Clocked>()
  /** The members as the next tick walks them. */
  private walk: Clocked[] | null = null

  add(movie: Clocked): void {
    this.members.add(movie)
    this.walk = null
  }

  remove(movie: Clocked): void {
    if (this.members.delete(movie)) this.walk = null
  }

  contains(movie: Clocked): boolean {
    return this.members.has(movie)
  }

  advanceTime(seconds: number): void {
    const { members } = this
    this.walk ??= [...members]
    everyone(this.walk, (movie) => members.has(movie) && movie.advance(seconds))
  }

  /** File names and counts of what runs now. */
  runningNames(): Record<string, number> {
    const counts: Record<string, number> = {}
    for (const { fileName } of this.members) counts[fileName] = (counts[fileName] ?? 0) + 1
    return counts
  }

  get size(): number {
    return this.members.size
  }
}
