import { isRecord } from '../params'

export type Delta = Record<string, unknown>
export type Fields = Record<string, unknown>

/** Amounts that travel as what came or went; everything else is told as its new value. */
const amounts = new Set(['sc', 'gc', 'anc', 'bc', 'nl', 'btc', 'hc', 'csc', 'respect', 'guildContri'])
const idFields = ['cId', 'id', 'uId', 'sId']

/** Records whose followers hear only that they are replaced, not what changes inside. */
const followedWhole = new Set(['signIn', 'teachDict', 'fund'])

/**
 * What turns `before` into `after` in the client's data, in the protocol's delta keys: a plain key goes into
 * a field or adds a number, "@s." sets, "@d." removes; in lists "@f_" changes, "@d_" removes and "@a" adds.
 */
export function difference(before: Fields, after: Fields): Delta | undefined {
  const delta: Delta = {}
  for (const key in after) {
    const value = after[key]
    if (!Object.hasOwn(before, key)) delta[`@s.${key}`] = value
    else compare(delta, key, before[key], value)
  }
  for (const key in before) if (!Object.hasOwn(after, key)) delta[`@d.${key}`] = 1
  return Object.keys(delta).length ? delta : undefined
}

/**
 * What leads to `after` from each of these states; fields that all of them share with it are left out. Without any state
 * every field is set.
 */
export function settling(states: Fields[], after: Fields): Delta | undefined {
  const delta: Delta = {}
  const isSame = (field: string) =>
    states.length > 0 &&
    states.every((state) => JSON.stringify(state[field]) === JSON.stringify(after[field]))
  for (const field in after) if (!isSame(field)) delta[`@s.${field}`] = after[field]
  for (const state of states)
    for (const field in state) if (!Object.hasOwn(after, field)) delta[`@d.${field}`] = 1
  return Object.keys(delta).length ? delta : undefined
}

function compare(delta: Delta, key: string, before: unknown, after: unknown): void {
  if (before === after) return
  if (!followedWhole.has(key) && isNameable(before) && isNameable(after)) {
    const inner = difference(before, after)
    if (inner) delta[key] = inner
  } else if (Array.isArray(before) && Array.isArray(after)) {
    const inner = listDifference(before, after)
    if (inner === 'replace') delta[`@s.${key}`] = after
    else if (inner) delta[key] = inner
  } else if (typeof before === 'number' && typeof after === 'number' && amounts.has(key)) {
    delta[key] = after - before
  } else if (JSON.stringify(before) !== JSON.stringify(after)) delta[`@s.${key}`] = after
}

/** A record whose fields can be said in delta keys: there is no dot and no leading "@" in them. */
function isNameable(value: unknown): value is Fields {
  return isRecord(value) && Object.keys(value).every((key) => !key.startsWith('@') && !key.includes('.'))
}

function listDifference(before: unknown[], after: unknown[]): Delta | undefined | 'replace' {
  const field = idField(before, after)
  if (!field) return JSON.stringify(before) === JSON.stringify(after) ? undefined : 'replace'
  const old = new Map((before as Fields[]).map((item) => [item[field], item]))
  const now = new Map((after as Fields[]).map((item) => [item[field], item]))
  const delta: Delta = {}
  for (const id of old.keys()) if (!now.has(id)) delta[`@d_${field}_@${id}`] = 1
  const added: Fields[] = []
  for (const [id, item] of now) {
    const held = old.get(id)
    const inner = held && difference(held, item)
    if (inner) delta[`@f_${field}_@${id}`] = inner
    if (!held) added.push(item)
  }
  if (added.length) delta['@a'] = added
  return Object.keys(delta).length ? delta : undefined
}

/** The field that tells the records of both lists apart. The client's models know one such field for each list. */
function idField(before: unknown[], after: unknown[]): string | undefined {
  const [first] = after.length ? after : before
  const field = isRecord(first) ? idFields.find((name) => Object.hasOwn(first, name)) : undefined
  return field && identifies(field, before) && identifies(field, after) ? field : undefined
}

/** Whether every element can be found by this field: present, unlike the others, and without the "_" that cuts keys. */
function identifies(field: string, list: unknown[]): boolean {
  const seen = new Set<string>()
  for (const item of list) {
    const id = isNameable(item) ? item[field] : undefined
    const usable = typeof id === 'number' || (typeof id === 'string' && id !== '' && !/[_@]/.test(id))
    if (!usable || seen.has(String(id))) return false
    seen.add(String(id))
  }
  return true
}
