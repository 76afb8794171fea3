/**
 * Reads, copies, compares and serialises records and lists, and keeps members inherited from
 * Object.prototype from passing as data. A text path is split at its dots and walked through the
 * same guarded lookup that plain keys use. The copying and comparing functions call themselves for
 * nested values. The container test they share counts arrays as records too.
 */
type Fields = Record<string, any>

/** Names through which outside data could reach what all objects share. */
const forbidden = new Set(['__proto__', 'constructor', 'prototype'])

export function isSafeName(name: string): boolean {
  return !forbidden.has(name)
}

function isContainer(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null
}

function step(value: unknown, name: string): unknown {
  // Texts and numbers are no containers, so a path that leads into one ends in undefined.
  if (!isContainer(value)) return undefined
  // What every object inherits is no data, unless the record has a field of that name.
  return !(name in Object.prototype) || Object.hasOwn(value, name) ? value[name] : undefined
}

/** The value at a dotted path or a plain key; nothing when a step is missing. */
export function readPath(value: unknown, path: string | number): unknown {
  if (Number.isInteger(path)) return isContainer(value) ? value[path] : undefined
  const text = String(path)
  // A field whose own name holds a dot wins over the path: in { 'a.b': 2 } the path 'a.b' gives 2
  // and is not split.
  if (!text.includes('.') || (isContainer(value) && Object.hasOwn(value, text))) return step(value, text)
  // Once a step yields undefined, the remaining ones pass it on, so no check is needed between
  // them.
  return text.split('.').reduce(step, value)
}

export const objects = {
  getValue<T = any>(record: unknown, path: string | number, def: T = null as T): T {
    // The default also replaces a stored null, while 0, false and '' are kept.
    return (readPath(record, path) ?? def) as T
  },

  hasValue(record: unknown, path: string | number): boolean {
    return readPath(record, path) != null
  },

  values<T>(record: Record<string, T> | readonly T[] | null | undefined): T[] {
    return Object.values(record ?? {}) as T[]
  },

  keys(record: object | null | undefined): string[] {
    return Object.keys(record ?? {})
  },

  has(record: object | null | undefined, name: string | number): boolean {
    return record != null && Object.hasOwn(record, name)
  },

  assign: Object.assign as <T extends object>(
    target: T,
    ...sources: (object | null | undefined)[]
  ) => T & Fields,

  clone<T>(value: T): T {
    if (Array.isArray(value)) return value.slice() as T
    // Only own enumerable fields are copied, so a class instance comes back as a plain object;
    // nested values stay shared.
    return isContainer(value) ? ({ ...value } as T) : value
  },

  // Expects data without cycles, since nothing keeps track of what was already visited.
  deepClone<T>(value: T): T {
    if (Array.isArray(value)) return value.map(objects.deepClone) as T
    if (!isContainer(value)) return value
    return Object.fromEntries(
      Object.entries(value).map(([name, field]) => [name, objects.deepClone(field)]),
    ) as T
  },

  /** Equal content, however the two came about. */
  isMatch(a: unknown, b: unknown): boolean {
    // Object.is lets NaN match NaN, but tells 0 from -0.
    if (Object.is(a, b)) return true
    if (!isContainer(a) || !isContainer(b) || Array.isArray(a) !== Array.isArray(b)) return false
    const names = Object.keys(a)
    // With equal counts, finding each name of a in b leaves no room for extra fields in b.
    return (
      names.length === Object.keys(b).length &&
      names.every((name) => Object.hasOwn(b, name) && objects.isMatch(a[name], b[name]))
    )
  },

  /** Values go in as they are: who needs escapes has put them there already. */
  obj2query(record: Fields): string {
    return Object.entries(record)
      .map(([name, value]) => `${name}=${value}`)
      .join('&')
  },

  query2obj(text: string): Record<string, string> {
    const record: Record<string, string> = {}
    for (const pair of text.replace(/^\?/, '').split('&')) {
      // Only the first '=' splits, so 'a=b=c' gives a the value 'b=c'.
      const at = pair.indexOf('=')
      const name = unescapeQuery(at < 0 ? pair : pair.slice(0, at))
      // The name is checked after decoding, so an escaped spelling of a forbidden name is dropped
      // as well.
      if (name && isSafeName(name)) record[name] = at < 0 ? '' : unescapeQuery(pair.slice(at + 1))
    }
    return record
  },
}

function unescapeQuery(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    // A broken escape such as '50%' makes decodeURIComponent throw; the raw text is kept then.
    return text
  }
}

export const types = {
  isUndefined: (value: unknown): value is undefined => value === undefined,
  isUndefinedOrNull: (value: unknown): value is undefined | null => value == null,
  isNumber: (value: unknown): value is number => typeof value === 'number' && !Number.isNaN(value),
  isString: (value: unknown): value is string => typeof value === 'string',
  isArray: (value: unknown): value is any[] => Array.isArray(value),
  isFunction: (value: unknown): value is (...args: any[]) => any => typeof value === 'function',
  isObject: (value: unknown): value is Fields => isContainer(value) && !Array.isArray(value),
  isEmptyObject: (value: unknown): boolean => types.isObject(value) && !Object.keys(value).length,
}
