import { hashStep, type TextMap } from './textMap'
import { textOf } from './textOf'

const [space, quote, comma, colon, backslash] = [32, 34, 44, 58, 92]
const [openList, closeList, openRecord, closeRecord] = [91, 93, 123, 125]
const [zero, nine, beforeA, lastLatin] = [48, 57, 96, 126]
const letters = 27

const asWritten: TableLanguage = { translate: (text) => text }

/** Where the texts of a table come from. */
export interface TableLanguage {
  /** By their full keys. */
  texts?: TextMap
  /** For those that are not there. */
  translate: (text: string) => string
}

/**
 * Reads a table from the bytes of its JSON, straight into rows with their own field names, in the player's language. The
 * host's reader and a walk over what it has made take twice as long, mostly for keys that nobody needs afterwards.
 */
export class TableReader {
  /** Fields without a name, each told once. */
  private readonly unnamed = new Set<string>()
  private at = 0
  /** Tables name their texts mostly in the order in which the language has them: this one should be next. */
  private nextText = 0
  /** Texts that were found elsewhere since. */
  private strays = 1
  private readonly decoder = new TextDecoder('utf-8', { fatal: true })
  /** Names by the number that a key of one or two letters makes. */
  private readonly shortNames: (string | undefined)[] = new Array(letters ** 2).fill(undefined)

  constructor(
    private readonly bytes: Uint8Array,
    /** Field names by the short keys that stand for them. */
    private readonly names: Record<string, string>,
    private readonly language: TableLanguage,
  ) {
    for (const [key, name] of Object.entries(names))
      if (/^[a-z]{1,2}$/.test(key))
        this.shortNames[[...key].reduce((code, each) => code * letters + letter(each.charCodeAt(0)), 0)] =
          name
  }

  /** Rows by their ids, or a list of them. */
  read(): any {
    const table = this.next() === openRecord ? this.rows() : this.value()
    if (this.next() >= 0) this.fail()
    return table
  }

  private rows(): Record<string, any> {
    const rows: Record<string, any> = {}
    for (let more = this.enter(closeRecord); more; more = this.goesOn(closeRecord)) {
      const id = this.key()
      const first = this.next()
      if (first === openRecord || first === openList) this.readLater(rows, id)
      else rows[id] = this.value()
    }
    return rows
  }

  /** Most tables are asked for a few of their rows: each is made when somebody wants it. */
  private readLater(rows: Record<string, any>, id: string): void {
    const from = this.at
    const put = (value: unknown) =>
      Object.defineProperty(rows, id, { value, enumerable: true, configurable: true, writable: true })
    Object.defineProperty(rows, id, {
      get: () => {
        this.at = from
        const row = this.value()
        put(row)
        return row
      },
      set: put,
      enumerable: true,
      configurable: true,
    })
    this.skip()
  }

  /** Past a record or list. */
  private skip(): void {
    const { bytes } = this
    let depth = 0
    let at = this.at
    for (; at < bytes.length; at++) {
      const byte = bytes[at]
      if (byte === quote) at = this.textEnd(at)
      else if (byte === openRecord || byte === openList) depth++
      else if ((byte === closeRecord || byte === closeList) && !--depth) break
    }
    this.at = at + 1
    if (depth) this.fail()
  }

  private value(): any {
    const byte = this.next()
    if (byte >= zero && byte <= nine) return this.number()
    if (byte === quote) return this.text(this.language)
    if (byte === openRecord) return this.record()
    return byte === openList ? this.list() : this.word()
  }

  private record(): Record<string, any> {
    const record: Record<string, any> = {}
    for (let more = this.enter(closeRecord); more; more = this.goesOn(closeRecord)) {
      const name = this.shortName() ?? this.longName()
      record[name] = this.value()
    }
    return record
  }

  private list(): any[] {
    const list: any[] = []
    for (let more = this.enter(closeList); more; more = this.goesOn(closeList)) list.push(this.value())
    return list
  }

  /** Nearly all fields: their names are found without making any text. */
  private shortName(): string | undefined {
    const { bytes, at } = this
    let code = letter(bytes[at + 1])
    let end = at + 2
    if (bytes[end] !== quote) code = code * letters + letter(bytes[end++])
    if (bytes[at] !== quote || bytes[end] !== quote || bytes[end + 1] !== colon) return undefined
    const name = this.shortNames[code]
    if (name !== undefined) this.at = end + 2
    return name
  }

  private longName(): string {
    const key = this.key()
    if (Object.hasOwn(this.names, key)) return this.names[key]
    if (!this.unnamed.has(key)) console.warn(`A table has no name for its field ${key}`)
    this.unnamed.add(key)
    return key
  }

  private key(): string {
    if (this.next() !== quote) this.fail()
    const key = this.text(asWritten)
    if (this.next() !== colon) this.fail()
    this.at++
    return key
  }

  /** Texts are found by the bytes of their keys; few have to be made first. */
  private text({ texts, translate }: TableLanguage): string {
    const { bytes } = this
    const from = this.at + 1
    const expected = texts ? texts.endOf(this.nextText, bytes, from) : -1
    if (expected >= 0 && bytes[expected] === quote) {
      this.at = expected + 1
      this.strays = 0
      return texts!.textAt(this.nextText++) || translate(latinText(bytes, from, expected))
    }
    let hash = 0
    let end = from
    for (; end < bytes.length && bytes[end] !== quote; end++) {
      const byte = bytes[end]
      if (byte < space || byte > lastLatin || byte === backslash) return translate(this.foreignText())
      hash = hashStep(hash, byte)
    }
    if (end === bytes.length) this.fail()
    this.at = end + 1
    const found = texts ? texts.find(bytes, from, end, hash) : -1
    // A text that came before stands between two that follow each other; after a second one the order is another.
    if (found >= 0 && this.strays++) this.nextText = found + 1
    return (found >= 0 && texts!.textAt(found)) || translate(latinText(bytes, from, end))
  }

  /** With other letters or escapes, which the host's reader knows best. */
  private foreignText(): string {
    return this.parse(this.textEnd(this.at) + 1)
  }

  /** The quote after the text whose first one is there. */
  private textEnd(from: number): number {
    const { bytes } = this
    let end = from + 1
    while (end < bytes.length && bytes[end] !== quote) end += bytes[end] === backslash ? 2 : 1
    return end
  }

  private number(): number {
    const { bytes } = this
    let number = 0
    let end = this.at
    for (; bytes[end] >= zero && bytes[end] <= nine; end++) number = number * 10 + bytes[end] - zero
    // Fractions, powers, and what is too large to be reckoned exactly.
    if (number >= 1e15 || !endsValue(bytes[end])) return this.word() as number
    this.at = end
    return number
  }

  /** Values that are neither texts nor whole numbers; null stands for an empty record. */
  private word(): unknown {
    let end = this.at
    while (!endsValue(this.bytes[end])) end++
    return this.parse(end) ?? {}
  }

  private parse(end: number): any {
    const json = this.decoder.decode(this.bytes.subarray(this.at, end))
    this.at = end
    return JSON.parse(json)
  }

  /** Into a record or list: is there anything inside? */
  private enter(end: number): boolean {
    this.at++
    if (this.next() !== end) return true
    this.at++
    return false
  }

  private goesOn(end: number): boolean {
    const byte = this.next()
    if (byte !== comma && byte !== end) this.fail()
    this.at++
    return byte === comma
  }

  /** The byte that the next piece begins with, −1 at the end. */
  private next(): number {
    const byte = this.bytes[this.at]
    return byte > space ? byte : this.afterSpaces()
  }

  private afterSpaces(): number {
    while (this.bytes[this.at] <= space) this.at++
    return this.bytes[this.at] ?? -1
  }

  private fail(): never {
    throw new SyntaxError(`A table cannot be read at its byte ${this.at}`)
  }
}

/** Most texts that are no keys are short: a view of the bytes would take longer than these letters. */
function latinText(bytes: Uint8Array, from: number, end: number): string {
  if (end - from > 20) return textOf(bytes.subarray(from, end))
  let text = ''
  for (let at = from; at < end; at++) text += String.fromCharCode(bytes[at])
  return text
}

/** 1 to 26; anything else falls outside the names. */
function letter(byte: number): number {
  return byte > beforeA && byte < beforeA + letters ? byte - beforeA : letters ** 2
}

function endsValue(byte: number | undefined): boolean {
  return byte === undefined || byte <= space || byte === comma || byte === closeRecord || byte === closeList
}
