import { isRecord } from '../params'

export type Delta = Record<string, unknown>
export type Fields = Record<string, unknown>

/** Amounts that travel as what came or went; everything else is told as its new value. */
const amounts = new Set(['sc', 'gc', 'anc', 'bc', 'nl', 'btc', 'hc', 'csc', 'respect', 'guildContri'])
const idFields = ['cId', 'id', 'uId', 'sId', 'mId']

/** Of the player's record: its own settings the client knows best, and the time travels with every reply. */
const unsaid = new Set(['gameData', 'nowTime'])
/** Records whose followers hear only that they are replaced, not what changes inside. */
const followedWhole = new Set(['signIn', 'teachDict', 'fund', 'equip'])

/**
 * What turns `before` into `after` in the client's data, in the protocol's delta keys: a plain key goes into
 * a field or adds a number, "@s." sets, "@d." removes; in lists "@f_" changes, "@d_" removes and "@a" adds.
 */
export function difference(before: Fields, after: Fields): Delta | undefined {
  const delta: Delta = {}
  for (const key in after) {
    const value = after[key]
    if (value === before[key] || unsaid.has(key)) continue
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
  for (const field in after) if (!unsaid.has(field) && !isSame(field)) delta[`@s.${field}`] = after[field]
  for (const state of states)
    for (const field in state) if (!Object.hasOwn(after, field)) delta[`@d.${field}`] = 1
  return Object.keys(delta).length ? delta : undefined
}

function compare(delta: Delta, key: string, before: unknown, after: unknown): void {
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
  const [old, now] = [indexOf(before), indexOf(after)]
  const field = now?.field || old?.field
  if (!old || !now || (old.field || field) !== (now.field || field))
    return JSON.stringify(before) === JSON.stringify(after) ? undefined : 'replace'
  const delta: Delta = {}
  for (const id of old.records.keys()) if (!now.records.has(id)) delta[`@d_${field}_@${id}`] = 1
  const added: Fields[] = []
  for (const [id, item] of now.records) {
    const held = old.records.get(id)
    if (held === item) continue
    if (!held) {
      added.push(item)
      continue
    }
    if (!isNameable(held) || !isNameable(item)) return 'replace'
    const inner = difference(held, item)
    if (inner) delta[`@f_${field}_@${id}`] = inner
  }
  if (added.length) delta['@a'] = added
  return Object.keys(delta).length ? delta : undefined
}

interface Index {
  /** The first of the known ones that the records have; empty for a list without records. */
  field: string
  records: Map<string, Fields>
}

/** Each state of a list is compared twice, with the one before and the one after it. */
const indexes = new WeakMap<unknown[], Index | undefined>()

function indexOf(list: unknown[]): Index | undefined {
  if (!indexes.has(list)) indexes.set(list, newIndex(list))
  return indexes.get(list)
}

/** None when the records cannot be told apart, or an id holds the "_" that cuts delta keys. */
function newIndex(list: unknown[]): Index | undefined {
  const [first] = list
  const field = isRecord(first) ? idFields.find((name) => Object.hasOwn(first, name)) : undefined
  if (!field) return list.length ? undefined : { field: '', records: new Map() }
  const records = new Map<string, Fields>()
  for (const item of list) {
    const id = isRecord(item) ? item[field] : undefined
    if (typeof id === 'number' || (typeof id === 'string' && id !== '' && !/[_@]/.test(id)))
      records.set(String(id), item as Fields)
  }
  return records.size === list.length ? { field, records } : undefined
}
