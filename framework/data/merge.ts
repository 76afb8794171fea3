import { deleteField, removeElement } from '../../engine/ui/propertyChange'
import { isSafeName } from '../runtime/objects'
import { inKindOf, isNumeric } from './kinds'

/** Field name to change. "@" opens the special forms; everything else adds to, merges into or replaces a field. */
export type Delta = Record<string, any>

/** Records, and lists that hold a record at any depth: what a change walks into instead of replacing. */
function isRecordLike(value: unknown): value is Delta {
  if (typeof value !== 'object' || value === null) return false
  return !Array.isArray(value) || value.some(isRecordLike)
}

/**
 * Applies a server change to a stored value in place: models and views hold the very objects in it, and records that
 * join a list stay the objects they came as.
 *
 * - `name`: a record merges into the field, a number is added, anything else replaces it
 * - `@a`: the records join the list
 * - `@f_field_@value`, `@f_index`: the change goes to that element of the list
 * - `@d_field_@value`, `@d_index`: that element leaves the list
 * - `@s.name`, `@a.name`: the field is set; `@d.name`: it is removed
 */
export function merge(target: any, delta: unknown): void {
  if (typeof target !== 'object' || target === null || !isRecordLike(delta)) return
  for (const key of Object.keys(delta)) {
    if (key[0] === '@') applySpecial(target, key, delta[key])
    else applyPlain(target, key, delta[key])
  }
}

function applyPlain(target: any, name: string, value: unknown): void {
  if (isRecordLike(value)) {
    if (Object.hasOwn(target, name)) merge(target[name], value)
  } else if (typeof value === 'number') {
    const old = Object.hasOwn(target, name) ? target[name] : 0
    // Nor can a number be added to words, or to a record.
    if (typeof old === 'string' ? isNumeric(old) : typeof old !== 'object' || !old)
      setField(target, name, (Number(old) || 0) + value)
  } else setField(target, name, value)
}

function applySpecial(target: any, key: string, value: unknown): void {
  const kind = key[1]
  if (key === '@a') {
    if (Array.isArray(target) && Array.isArray(value))
      for (const record of value) setField(target, String(target.length), record)
  } else if (key[2] === '_') {
    if (kind !== 'f' && kind !== 'd') return
    const at = findElement(target, key)
    if (at < 0) return
    if (kind === 'f') merge(target[at], value)
    else removeElement(target, at)
  } else if (key[2] === '.') {
    const name = key.slice(3)
    if (kind === 'a' || kind === 's') setField(target, name, value)
    else if (kind === 'd' && !Array.isArray(target)) deleteField(target, name)
  }
}

/** A field keeps its kind, and the elements of a list are all of one. */
function setField(target: any, name: string, value: unknown): void {
  if (Array.isArray(target)) {
    // Anything but an index up to the end would leave holes, or cut the list.
    const index = wholeNumber(name)
    if (index < 0 || index > target.length) return
    const element = inKindOf(target[0], value, 'element')
    if (element !== undefined && element !== null) target[index] = element
  } else if (isSafeName(name)) {
    const own = inKindOf(Object.hasOwn(target, name) ? target[name] : undefined, value, name)
    if (own !== undefined) target[name] = own
  }
}

function wholeNumber(text: string): number {
  return /^\d+$/.test(text) ? Number(text) : -1
}

/** The element that "@f_…" or "@d_…" names: by index, or the first one whose field equals the value. */
function findElement(list: unknown, key: string): number {
  if (!Array.isArray(list)) return -1
  const pieces = key.split('_')
  if (pieces.length === 2) {
    const index = wholeNumber(pieces[1])
    return index < list.length ? index : -1
  }
  if (pieces.length !== 3) return -1
  const field = pieces[1]
  const text = pieces[2][0] === '@' ? pieces[2].slice(1) : pieces[2]
  const number = text === '' ? Number.NaN : Number(text)
  for (let i = 0; i < list.length; i++) {
    const value = list[i]?.[field]
    if (value === undefined || value === null || typeof value === 'object') continue
    if ((typeof value === 'number' ? value === number : String(value) === text) && isRecordLike(list[i]))
      return i
  }
  return -1
}
