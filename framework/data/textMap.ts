/** Takes the next unit of a key into its hash, which begins with 0. */
export function hashStep(hash: number, unit: number): number {
  return Math.imul(hash ^ unit, 0x5bd1e995)
}

/**
 * Texts by key. Opening a table looks up each of its texts by a key that was only just read; a host's own map leaves
 * compiled code to hash such a key, which costs more than everything here.
 */
export class TextMap {
  private keys: string[] = new Array(1024)
  private texts: string[] = new Array(1024)
  private size = 0

  get(key: string): string | undefined {
    return this.texts[this.placeOf(key)]
  }

  /** The same for a key that stands in bytes, in Latin letters, whose hash the caller knows from reading it. */
  find(bytes: Uint8Array, from: number, to: number, hash: number): string | undefined {
    const { keys } = this
    const last = keys.length - 1
    for (let place = (hash ^ (hash >>> 15)) & last; ; place = (place + 1) & last) {
      const key = keys[place]
      if (key === undefined) return undefined
      if (key.length !== to - from) continue
      let at = from
      while (at < to && key.charCodeAt(at - from) === bytes[at]) at++
      if (at === to) return this.texts[place]
    }
  }

  /** The first text of a key stays. */
  add(key: string, text: string): void {
    const place = this.placeOf(key)
    if (this.keys[place] !== undefined) return
    this.keys[place] = key
    this.texts[place] = text
    if (++this.size * 2 > this.keys.length) this.grow()
  }

  /** Where a key stands or, being new, would go; half of the places are free, so the search is short. */
  private placeOf(key: string): number {
    let hash = 0
    for (let i = 0; i < key.length; i++) hash = hashStep(hash, key.charCodeAt(i))
    const { keys } = this
    const last = keys.length - 1
    let place = (hash ^ (hash >>> 15)) & last
    while (keys[place] !== undefined && keys[place] !== key) place = (place + 1) & last
    return place
  }

  private grow(): void {
    const { keys, texts } = this
    this.keys = new Array(keys.length * 2)
    this.texts = new Array(keys.length * 2)
    keys.forEach((key, from) => {
      const place = this.placeOf(key)
      this.keys[place] = key
      this.texts[place] = texts[from]
    })
  }
}
