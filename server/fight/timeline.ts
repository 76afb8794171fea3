interface Entry {
  at: number
  /** The fighter it is about, 0 for the scene itself. */
  who: number
  key: string
  run: () => void
}

/** What a scene has before it. There is no other timer in fights, so whoever moves the clock moves them. */
export class Timeline {
  /** The latest first. */
  private entries: Entry[] = []
  private readonly byKey = new Map<string, Entry>()

  /** A later plan for the same takes the place of the former one. */
  plan(at: number, who: number, what: string, run: () => void): void {
    this.drop(who, what)
    const entry = { at, who, key: `${who} ${what}`, run }
    this.byKey.set(entry.key, entry)
    let place = this.entries.length
    while (place > 0 && this.entries[place - 1]!.at <= at) place--
    this.entries.splice(place, 0, entry)
  }

  drop(who: number, what: string): void {
    const key = `${who} ${what}`
    const entry = this.byKey.get(key)
    if (!entry) return
    this.byKey.delete(key)
    this.entries.splice(this.entries.indexOf(entry), 1)
  }

  /** Nothing waits any longer for somebody who is gone. */
  forget(who: number): void {
    for (const entry of this.entries) if (entry.who === who) this.byKey.delete(entry.key)
    this.entries = this.entries.filter((entry) => entry.who !== who)
  }

  /** Everything comes so much earlier. */
  advance(ms: number): void {
    for (const entry of this.entries) entry.at -= ms
  }

  has(who: number, what: string): boolean {
    return this.byKey.has(`${who} ${what}`)
  }

  /** The next thing that is due by then. */
  take(by: number): Entry | undefined {
    const next = this.entries.at(-1)
    if (!next || next.at > by) return undefined
    this.entries.pop()
    this.byKey.delete(next.key)
    return next
  }
}
