import { Event, PropertyEvent } from '../events/event'
import { EventDispatcher } from '../events/eventDispatcher'
import { everyone, Failures } from '../events/failures'

/** Announces a new value of an engine object's property. */
export function propertyChanged(target: EventDispatcher, property: string): void {
  if (!target.hasEventListener(PropertyEvent.PROPERTY_CHANGE)) return
  const event = Event.create(PropertyEvent, PropertyEvent.PROPERTY_CHANGE)
  event.property = property
  target.dispatchEvent(event)
  Event.release(event)
}

type Notice = () => void
interface Field {
  value: unknown
  notices: Set<Notice>
}

/** Fields of records that somebody watches. */
const watched = new WeakMap<object, Map<string, Field>>()
/** While a merge runs: the values that fields had before it. */
let held: Map<object, Map<string, unknown>> | null = null

/** Calls `notice` when the field of a record takes another value. Fields that cannot be followed are left alone. */
export function watchField(record: object, name: string, notice: Notice): void {
  let fields = watched.get(record)
  if (!fields) watched.set(record, (fields = new Map()))
  let field = fields.get(name)
  if (!field) {
    field = { value: undefined, notices: new Set() }
    if (!follow(record, name, field)) return
    fields.set(name, field)
  }
  field.notices.add(notice)
}

export function unwatchField(record: object, name: string, notice: Notice): void {
  watched.get(record)?.get(name)?.notices.delete(notice)
}

/** Takes a field off a record. Its watchers hear of that, and of the value it may get again. */
export function deleteField(record: object, name: string): void {
  const field = watched.get(record)?.get(name)
  const old = (record as any)[name]
  delete (record as any)[name]
  if (!field) return
  awaitField(record, name, field)
  report(record, name, old)
}

/** Takes an element out of a list. Those behind it move up, which whoever watches their places hears anyway. */
export function removeElement(list: unknown[], at: number): void {
  const end = String(list.length - 1)
  const field = watched.get(list)?.get(end)
  const old = list.at(-1)
  list.splice(at, 1)
  if (!field) return
  // Its last place is gone now, and may come again.
  awaitField(list, end, field)
  report(list, end, old)
}

/** Tells the watchers of a record's field, whether its value changed or not. */
export function tellField(record: object, name: string): void {
  const notices = watched.get(record)?.get(name)?.notices
  if (notices?.size) everyone([...notices], (notice) => notices.has(notice) && notice())
}

/**
 * Holds notices of plain records back while a merge runs, and sends them when it has finished, so that listeners see
 * the whole record.
 */
export function batchChanges<T>(merge: () => T): T {
  if (held) return merge()
  const changes = (held = new Map<object, Map<string, unknown>>())
  const failures = new Failures()
  let result: T
  failures.watch(() => {
    result = merge()
  })
  held = null
  for (const [record, fields] of changes)
    for (const [name, old] of fields)
      if ((record as any)[name] !== old) failures.watch(() => tellField(record, name))
  failures.end()
  return result!
}

function follow(record: object, name: string, field: Field): boolean {
  const own = Object.getOwnPropertyDescriptor(record, name)
  if (own && (!own.configurable || own.get || own.set)) return false
  if (own) {
    becomeAccessor(record, name, field, own.value)
    return true
  }
  if (!Object.isExtensible(record) || hasAccessor(record, name)) return false
  awaitField(record, name, field)
  return true
}

function hasAccessor(record: object, name: string): boolean {
  for (let each = Object.getPrototypeOf(record); each; each = Object.getPrototypeOf(each)) {
    const descriptor = Object.getOwnPropertyDescriptor(each, name)
    if (descriptor) return !!(descriptor.get || descriptor.set)
  }
  return false
}

function becomeAccessor(record: object, name: string, field: Field, value: unknown): void {
  field.value = value
  Object.defineProperty(record, name, {
    configurable: true,
    enumerable: true,
    get: () => field.value,
    set(this: object, next: unknown) {
      // Records made with this one as their prototype keep fields of their own.
      if (this !== record) return void Object.defineProperty(this, name, plainField(next))
      if (next === field.value) return
      const old = field.value
      field.value = next
      report(record, name, old)
    },
  })
}

/**
 * A field that the record lacks must not come into being by being watched: the record would then take merges meant
 * only for records that have it. Its first value is caught one step up the prototype chain instead.
 */
function awaitField(record: object, name: string, field: Field): void {
  if (record instanceof EventDispatcher) {
    becomeAccessor(record, name, field, (record as any)[name])
    return
  }
  const between = betweens.get(record) ?? Object.create(Object.getPrototypeOf(record))
  if (!betweens.has(record)) {
    betweens.set(record, between)
    Object.setPrototypeOf(record, between)
  }
  Object.defineProperty(between, name, {
    configurable: true,
    enumerable: false,
    get: () => undefined,
    set(this: object, next: unknown) {
      if (this !== record) return void Object.defineProperty(this, name, plainField(next))
      becomeAccessor(record, name, field, next)
      report(record, name, undefined)
    },
  })
}

const betweens = new WeakMap<object, object>()

function plainField(value: unknown): PropertyDescriptor {
  return { value, configurable: true, enumerable: true, writable: true }
}

function report(record: object, name: string, old: unknown): void {
  if (!held) {
    tellField(record, name)
    return
  }
  let fields = held.get(record)
  if (!fields) held.set(record, (fields = new Map()))
  if (!fields.has(name)) fields.set(name, old)
}
