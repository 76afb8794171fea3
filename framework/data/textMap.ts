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
    for (let i = 0; i < key.length; i++) hash = Math.imul(hash ^ key.charCodeAt(i), 0x5bd1e995)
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
