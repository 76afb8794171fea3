import { badParam, Refusal, Status } from './refusal'

const MOST_LEVELS = 10

const checked: readonly unknown[] = [true, 1, 'true', '1']
const unchecked: readonly unknown[] = [false, 0, 'false', '0']

/** Reads the fields of a request; whatever has not the asked form is refused with the field's name. */
export class Params {
  constructor(private readonly fields: Record<string, unknown>) {}

  has(name: string): boolean {
    return this.raw(name) !== undefined
  }

  /** Whether whoever asks reads the traditional script. */
  get isTraditional(): boolean {
    return this.raw('locate') === 'zh_hant'
  }

  /** A whole number, as number or text. An empty text counts as absent, as forms send it. */
  int(name: string, fallback?: number): number {
    const value = this.raw(name)
    if ((value === undefined || value === '') && fallback !== undefined) return fallback
    const number = typeof value === 'string' && /^-?\d{1,15}$/.test(value) ? Number(value) : value
    if (!Number.isSafeInteger(number)) throw badParam(name)
    return number as number
  }

  /** A whole number of a few. */
  within(name: string, least: number, most: number): number {
    const number = this.int(name)
    if (number < least || number > most) throw badParam(name)
    return number
  }

  /** One of these numbers. */
  among<Value extends number>(name: string, ...values: Value[]): Value {
    const number = this.int(name) as Value
    if (!values.includes(number)) throw badParam(name)
    return number
  }

  /** A list of whole numbers, each of them once. */
  ints(name: string, most = 10_000): number[] {
    const value = this.raw(name)
    if (!Array.isArray(value) || value.length > most || !value.every(Number.isSafeInteger))
      throw badParam(name)
    return [...new Set<number>(value)]
  }

  /** One whole number, or a list of them. */
  intOrInts(name: string): number[] {
    return Array.isArray(this.raw(name)) ? this.ints(name) : [this.int(name)]
  }

  /** A list of records that have whole numbers in all of these fields. */
  rows<Field extends string>(name: string, fields: readonly Field[], most = 100): Record<Field, number>[] {
    const value = this.raw(name)
    if (!Array.isArray(value) || value.length > most) throw badParam(name)
    return value.map((row) => {
      const own = new Params(isRecord(row) ? row : {})
      return Object.fromEntries(fields.map((field) => [field, own.int(field)])) as Record<Field, number>
    })
  }

  text(name: string, limits: { max?: number; fallback?: string } = {}): string {
    const value = this.raw(name) ?? limits.fallback
    if (typeof value !== 'string' || value.length > (limits.max ?? 200)) throw badParam(name)
    return value
  }

  /** What a player has typed, without blanks around it. With `encode` clients send it in the way of addresses. */
  words(name: string, max: number, isEncoded = !!this.int('encode', 0)): string {
    // A character is four bytes at most, and each byte three signs.
    const sent = this.text(name, { max: 12 * max })
    const words = (isEncoded ? this.decoded(name, sent) : sent).trim()
    if ([...words].length > max) throw new Refusal(Status.failed, '内容过长')
    return words
  }

  /** Whether a word stands there, in place of what else is asked for. */
  says(name: string, word: string): boolean {
    return this.raw(name) === word
  }

  /** A check mark, sent as a boolean, a number or the same as text. */
  flag(name: string): boolean {
    const value = this.raw(name)
    if (!checked.includes(value) && !unchecked.includes(value)) throw badParam(name)
    return checked.includes(value)
  }

  record(name: string): Record<string, unknown> {
    const value = this.raw(name)
    if (typeof value !== 'object' || value === null) throw badParam(name)
    return value as Record<string, unknown>
  }

  /** A record that is kept as it came. One without an end to its depth could not be written down again. */
  keepsake(name: string, mostBytes: number): Record<string, unknown> {
    const record = this.record(name)
    if (isDeeper(record, MOST_LEVELS) || Buffer.byteLength(JSON.stringify(record)) > mostBytes)
      throw badParam(name)
    return record
  }

  private raw(name: string): unknown {
    const value = Object.hasOwn(this.fields, name) ? this.fields[name] : undefined
    return value === null ? undefined : value
  }

  private decoded(name: string, text: string): string {
    try {
      return decodeURIComponent(text)
    } catch {
      throw badParam(name)
    }
  }
}

const isDeeper = (value: unknown, levels: number): boolean =>
  typeof value === 'object' &&
  value !== null &&
  (!levels || Object.values(value).some((each) => isDeeper(each, levels - 1)))

/** What a request line asks for, or nothing when it is no address at all. */
export function parseAddress(path = ''): URL | undefined {
  const address = `http://localhost${path}`
  return path.startsWith('/') && URL.canParse(address) ? new URL(address) : undefined
}

/** Parses JSON from outside; a key that would reach an object's prototype is left out. */
export function parseJson(text: string): unknown {
  return JSON.parse(text, (key, value) => (key === '__proto__' ? undefined : value))
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
