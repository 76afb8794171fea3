import { isRecord } from '../params'

export type Delta = Record<string, unknown>
type Fields = Record<string, unknown>

/** Amounts that travel as what came or went; everything else is told as its new value. */
const amounts = new Set(['sc', 'gc', 'anc', 'bc', 'nl', 'btc', 'hc', 'csc', 'respect', 'guildContri'])
const idFields = ['cId', 'id', 'uId', 'sId']

/**
 * What turns `before` into `after` in the client's data, in the protocol's delta keys: a plain key goes into
 * a field or adds a number, "@s." sets, "@d." removes; in lists "@f_" changes, "@d_" removes and "@a" adds.
 * With `repeatable` the delta may reach a client that has had some of it already.
 */
export function difference(before: Fields, after: Fields, repeatable = false): Delta | undefined {
  const delta: Delta = {}
  for (const key in after) {
    const value = after[key]
    if (!Object.hasOwn(before, key)) delta[`@s.${key}`] = value
    else compare(delta, key, before[key], value, repeatable)
  }
  for (const key in before) if (!Object.hasOwn(after, key)) delta[`@d.${key}`] = 1
  return Object.keys(delta).length ? delta : undefined
}

function compare(delta: Delta, key: string, before: unknown, after: unknown, repeatable: boolean): void {
  if (before === after) return
  if (isRecord(before) && isRecord(after) && nameable(before) && nameable(after)) {
    const inner = difference(before, after, repeatable)
    if (inner) delta[key] = inner
  } else if (Array.isArray(before) && Array.isArray(after)) {
    const inner = listDifference(before, after, repeatable)
    if (inner === 'replace') delta[`@s.${key}`] = after
    else if (inner) delta[key] = inner
  } else if (typeof before === 'number' && typeof after === 'number' && amounts.has(key) && !repeatable) {
    delta[key] = after - before
  } else if (JSON.stringify(before) !== JSON.stringify(after)) delta[`@s.${key}`] = after
}

/** A dot or a leading "@" in a field's name cannot be said in a delta key. */
function nameable(record: Fields): boolean {
  return Object.keys(record).every((key) => !key.startsWith('@') && !key.includes('.'))
}

function listDifference(
  before: unknown[],
  after: unknown[],
  repeatable: boolean,
): Delta | undefined | 'replace' {
  if (JSON.stringify(before) === JSON.stringify(after)) return undefined
  const field = idFields.find((name) => identifies(name, before) && identifies(name, after))
  if (!field) return 'replace'
  const old = new Map((before as Fields[]).map((item) => [item[field], item]))
  const now = new Map((after as Fields[]).map((item) => [item[field], item]))
  const delta: Delta = {}
  for (const id of old.keys()) if (!now.has(id)) delta[`@d_${field}_@${id}`] = 1
  const added: Fields[] = []
  for (const [id, item] of now) {
    const held = old.get(id)
    if (!held) {
      // Taken out first, so that a client which has it already does not hold it twice.
      if (repeatable) delta[`@d_${field}_@${id}`] = 1
      added.push(item)
      continue
    }
    const inner = difference(held, item, repeatable)
    if (inner) delta[`@f_${field}_@${id}`] = inner
  }
  if (added.length) delta['@a'] = added
  return Object.keys(delta).length ? delta : undefined
}

/** Whether every element can be found by this field: present, unlike the others, and without the "_" that cuts keys. */
function identifies(field: string, list: unknown[]): boolean {
  const seen = new Set<unknown>()
  for (const item of list) {
    const id = isRecord(item) && nameable(item) ? item[field] : undefined
    const usable = typeof id === 'number' || (typeof id === 'string' && id !== '' && !/[_@]/.test(id))
    if (!usable || seen.has(id)) return false
    seen.add(id)
  }
  return true
}
