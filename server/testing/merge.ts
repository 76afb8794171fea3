/**
 * Applies a delta to a client's copy in place and brings blocks into a comparable form, so that a
 * test can hold a merged copy against the server's state. Keys that begin with "@" add, set,
 * delete or pick out records; other keys lead deeper or change a plain value.
 */
type Fields = Record<string, any>

/** The client's merge rules, written down apart from everything that makes deltas. */
export function merge(target: any, delta: any): void {
  if (!target || !String(JSON.stringify(delta)).includes('{')) return
  for (const [key, value] of Object.entries<any>(delta)) {
    const [form, field, ...rest] = key.split('_')
    if (!key.startsWith('@')) {
      // Without a brace inside, numbers are differences and the rest replaces: 300 with a delta of
      // -20 becomes 280.
      if (String(JSON.stringify(value)).includes('{')) {
        if (Object.hasOwn(target, key)) merge(target[key], value)
      } else target[key] = typeof value === 'number' ? target[key] + value : value
    } else if (key === '@a') target.push(...value)
    else if (key.startsWith('@s.')) target[key.slice(3)] = value
    else if (key.startsWith('@d.')) delete target[key.slice(3)]
    else if (rest.length === 1 && Array.isArray(target)) {
      // The first character of the third part is dropped and the rest compared as text. Only the
      // first matching record is touched.
      const at = target.findIndex((item: Fields) => String(item[field!]) === rest[0]!.slice(1))
      if (at >= 0 && form === '@d') target.splice(at, 1)
      else if (at >= 0) merge(target[at], value)
    }
  }
}

/** Where "@a" puts records is the client's choice, so lists of records are compared without order. */
export function unordered(value: any): any {
  if (Array.isArray(value)) {
    const items = value.map(unordered)
    // Plain values keep their order, since there it carries meaning.
    return items.every((item) => typeof item === 'object')
      ? items.sort((a, b) => (JSON.stringify(a) < JSON.stringify(b) ? -1 : 1))
      : items
  }
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(
    Object.keys(value)
      .sort()
      .map((key) => [key, unordered(value[key])]),
  )
}
