/** Takes the next unit of a key into its hash, which begins with 0. */
export function hashStep(hash: number, unit: number): number {
  return Math.imul(hash ^ unit, 0x5bd1e995)
}

/** No byte of any text, for letters that are not Latin. */
const foreign = 0xff

/**
 * Texts by key. Opening a table looks up each of its texts by a key that was only just read; a host's own map leaves
 * compiled code to hash such a key, which costs more than everything here. Keys and texts lie in the order in which they
 * came, which mostly is that of the tables: what is read one after the other lies side by side.
 */
export class TextMap {
  private readonly keys: string[] = []
  private readonly texts: string[] = []
  /** All keys once more, one after the other, and where each of them ends. */
  private letters = new Uint8Array(1024)
  private readonly ends: number[] = []
  /** By the hash of a key one above its number; half of them are free, so that searches are short. */
  private places = new Int32Array(1024)

  get(key: string): string | undefined {
    return this.texts[this.places[this.placeOf(key)] - 1]
  }

  textAt(number: number): string {
    return this.texts[number]
  }

  /** The number of a key that stands in bytes, in Latin letters, whose hash the caller knows from reading it; −1 for none. */
  find(bytes: Uint8Array, from: number, to: number, hash: number): number {
    const { places } = this
    const last = places.length - 1
    for (let place = (hash ^ (hash >>> 15)) & last; ; place = (place + 1) & last) {
      const number = places[place] - 1
      if (number < 0 || this.endOf(number, bytes, from) === to) return number
    }
  }

  /** Where the key of that number ends in bytes that begin with it; −1 when they do not. */
  endOf(number: number, bytes: Uint8Array, from: number): number {
    const { letters, ends } = this
    if (number >= ends.length) return -1
    const end = ends[number]
    for (let at = number ? ends[number - 1] : 0; at < end; at++, from++)
      if (letters[at] !== bytes[from]) return -1
    return from
  }

  /** The first text of a key stays. */
  add(key: string, text: string): void {
    const place = this.placeOf(key)
    if (this.places[place]) return
    this.texts.push(text)
    this.places[place] = this.keys.push(key)
    this.keepLetters(key)
    if (this.keys.length * 2 > this.places.length) this.grow()
  }

  private keepLetters(key: string): void {
    let end = this.ends.at(-1) ?? 0
    if (end + key.length > this.letters.length) {
      const more = new Uint8Array(2 * (end + key.length))
      more.set(this.letters)
      this.letters = more
    }
    for (let i = 0; i < key.length; i++) this.letters[end++] = Math.min(key.charCodeAt(i), foreign)
    this.ends.push(end)
  }

  /** Where a key stands or, being new, would go. */
  private placeOf(key: string): number {
    let hash = 0
    for (let i = 0; i < key.length; i++) hash = hashStep(hash, key.charCodeAt(i))
    const { keys, places } = this
    const last = places.length - 1
    let place = (hash ^ (hash >>> 15)) & last
    while (places[place] && keys[places[place] - 1] !== key) place = (place + 1) & last
    return place
  }

  private grow(): void {
    this.places = new Int32Array(this.places.length * 2)
    this.keys.forEach((key, number) => {
      this.places[this.placeOf(key)] = number + 1
    })
  }
}
