/**
 * The world's data is plain: handlers read and write it like any other. What makes it more is that its writes are
 * known. Whoever read something hears when it changes, so that each client is told without comparing everybody's data;
 * and what a refused action wrote is taken back.
 *
 * Objects taken from the world notice writes, the ones put into it do not: `const item = { num: 1 }` pushed into a bag
 * and kept for later has to be taken from the bag again. An object lies in one place only. `plain` gives the data behind,
 * to read a lot of it quickly.
 */

/** Hears once that something it has read is about to change; then it reads again. */
export interface Reader {
  written(): void
}

type Data = Record<PropertyKey, any>

/** Where data in the world keeps its notebook; looking there is much quicker than in a map. */
const NOTES = Symbol('notes')

let reader: Reader | undefined
/** How to take back what the action under way has done, by what it has written to. */
let undo: Map<object, () => void> | undefined

/** Remembers who has read an object, all of it or single fields. */
class Notebook implements ProxyHandler<Data> {
  readonly proxy: Data
  private readers: Reader[] = []
  /** What each of them was given as a copy. */
  private copies: (Data | undefined)[] = []
  private fieldReaders: Map<PropertyKey, Reader[]> | undefined
  /** Hears of every write, here and in whatever is taken from here. */
  watcher: Reader | undefined

  constructor(readonly data: Data) {
    this.proxy = new Proxy(data, this)
    Object.defineProperty(data, NOTES, { value: this })
  }

  get(data: Data, field: PropertyKey): unknown {
    if (field === NOTES) return this
    // Requests name fields. With a notebook of its own the prototype would pass for data, and with it all that has it.
    if (field === '__proto__') return undefined
    const value = data[field as string]
    if (reader) this.noteField(data, field)
    if (typeof value === 'object' && value !== null) return this.within(value)
    return typeof value === 'function' && searches.has(value) ? searchIn(data as unknown[], value) : value
  }

  has(data: Data, field: PropertyKey): boolean {
    if (reader) this.noteField(data, field)
    return field in data
  }

  ownKeys(data: Data): (string | symbol)[] {
    if (reader) this.noteAll(reader)
    return Reflect.ownKeys(data)
  }

  set(data: Data, field: string, value: unknown): boolean {
    if (field === '__proto__') return false
    const next = bare(value)
    if (data[field] === next && Object.hasOwn(data, field)) return true
    this.write(data, field)
    data[field] = next
    return true
  }

  deleteProperty(data: Data, field: string): boolean {
    if (Object.hasOwn(data, field)) this.write(data, field)
    return delete data[field]
  }

  /** A copy for the reader. Whatever was not written since the last one is the same object as then. */
  copyFor(by: Reader): Data {
    const { data } = this
    const at = this.noteAll(by)
    const former = this.copies[at]
    if (!former) {
      this.copies[at] = copyFields(data, true)
      return this.copies[at]
    }
    const copied = Array.isArray(former) ? copyList(former, data as unknown[]) : copyRecord(former, data)
    this.copies[at] = copied
    return copied
  }

  /** Whoever has read the data before it was written, here or by taking back what an action did. */
  tell(field?: PropertyKey): void {
    this.watcher?.written()
    const { readers } = this
    if (readers.length) {
      this.readers = []
      this.copies = []
      for (const each of readers) each.written()
    }
    if (!this.fieldReaders) return
    for (const [name, fieldReaders] of this.fieldReaders) {
      if (field !== undefined && name !== field) continue
      this.fieldReaders.delete(name)
      for (const each of fieldReaders) each.written()
    }
  }

  private within(value: object): object {
    const notebook = notebookOf(value)
    if (!notebook) return value
    notebook.watcher ??= this.watcher
    return notebook.proxy
  }

  /** The reader's place among those who have read everything. */
  private noteAll(by: Reader): number {
    const at = this.readers.indexOf(by)
    return at < 0 ? this.readers.push(by) - 1 : at
  }

  private noteField(data: Data, field: PropertyKey): void {
    const by = reader!
    if (Array.isArray(data)) this.noteAll(by)
    if (this.readers.includes(by)) return
    this.fieldReaders ??= new Map()
    const readers = this.fieldReaders.get(field)
    if (!readers) this.fieldReaders.set(field, [by])
    else if (!readers.includes(by)) readers.push(by)
  }

  private write(data: Data, field: PropertyKey): void {
    if (undo && !undo.has(data)) undo.set(data, restorer(data))
    this.tell(field)
  }
}

/** The same data, with its writes known from here on. */
export function tracked<T extends object>(value: T): T {
  return (notebookOf(value)?.proxy ?? value) as T
}

/** The data itself. Writes to it are not noticed. */
export function plain<T>(value: T): T {
  return typeof value === 'object' && value !== null ? ((value as Data)[NOTES]?.data ?? value) : value
}

/** A copy to keep, whether it was in the world or not: `structuredClone` takes nothing from there. */
export function copyOf<T>(value: T): T {
  return copy(value, false)
}

/** A copy of what `read` gives. The reader hears when anything that went into it changes. */
export function readFor<T>(by: Reader, read: () => T): T {
  const outer = reader
  reader = by
  try {
    return copy(read(), false)
  } finally {
    reader = outer
  }
}

/**
 * The data itself, for a single watcher who hears when anything in it changes. Unlike with readers nothing is kept for
 * what nobody touches, so that a whole world can be watched.
 */
export function watchedBy(watcher: Reader, part: object): object {
  const data = plain(part) as Data
  watch(watcher, data)
  return data
}

function watch(watcher: Reader, data: Data): void {
  const notebook = data[NOTES] as Notebook | undefined
  if (notebook) notebook.watcher = watcher
  for (const field in data) {
    const inner = data[field]
    if (typeof inner === 'object' && inner !== null) watch(watcher, inner)
  }
}

/** The action, to be called whenever it might be due: it runs only when something it has read was written since. */
export function whenWritten(action: () => void): () => void {
  let isDue = true
  const by: Reader = {
    written() {
      isDue = true
    },
  }
  return () => {
    if (!isDue) return
    isDue = false
    readFor(by, action)
  }
}

/** Does all or nothing: when the action fails, everything it has written is as it was. */
export function wholly<T>(action: () => T): T {
  if (undo) return action()
  undo = new Map()
  try {
    return action()
  } catch (error) {
    for (const takeBack of undo.values()) takeBack()
    throw error
  } finally {
    undo = undefined
  }
}

/** Whether the action under way has changed anything so far. */
export const hasWritten = (): boolean => !!undo?.size

function restorer(data: Data): () => void {
  const former = Array.isArray(data) ? data.slice() : { ...data }
  return () => {
    if (Array.isArray(data)) data.length = 0
    else for (const field of Object.keys(data)) if (!Object.hasOwn(former, field)) delete data[field]
    Object.assign(data, former)
    notebookOf(data)!.tell()
  }
}

/** Players by id and the like: whatever is put in is part of the world, and comes out as such. */
export class TrackedMap<K, V extends object> extends Map<K, V> {
  override set(key: K, value: V): this {
    this.rememberAll()
    return super.set(key, tracked(value))
  }

  override delete(key: K): boolean {
    this.rememberAll()
    return super.delete(key)
  }

  private rememberAll(): void {
    if (!undo || undo.has(this)) return
    const former = [...this]
    undo.set(this, () => {
      super.clear()
      for (const [key, value] of former) super.set(key, value)
    })
  }
}

/** Whoever asked for a member hears when it comes or goes. */
export class TrackedSet<T extends string | number> extends Set<T> {
  private readonly members = tracked<Partial<Record<T, true>>>({})

  override has(value: T): boolean {
    return value in this.members
  }

  override add(value: T): this {
    this.members[value] = true
    return super.add(value)
  }

  override delete(value: T): boolean {
    delete this.members[value]
    return super.delete(value)
  }
}

/** Of data or its proxy; other things have none. */
function notebookOf(value: object): Notebook | undefined {
  return (value as Data)[NOTES] ?? (isData(value) ? new Notebook(value) : undefined)
}

/** Records and lists; a frozen one never changes, and a proxy may not stand for what lies in it. */
function isData(value: object): boolean {
  if (!Object.isExtensible(value)) return false
  if (Array.isArray(value)) return true
  const prototype = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

/** What is put into the world, without the proxies of what was taken from it. */
function bare(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  const data = value as Data
  if (data[NOTES]) return data[NOTES].data
  if (!isData(data)) return data
  for (const field of Object.keys(data)) {
    const inner = data[field]
    const next = bare(inner)
    if (next !== inner) data[field] = next
  }
  return data
}

function copy<T>(value: T, isInWorld: boolean): T {
  if (typeof value !== 'object' || value === null) return value
  const notebook = isInWorld ? notebookOf(value) : ((value as Data)[NOTES] as Notebook | undefined)
  if (notebook && reader) return notebook.copyFor(reader) as T
  return copyFields(notebook?.data ?? value, !!notebook) as T
}

/** The former copy of a list that was not written itself; things in it may have been. */
function copyList(former: unknown[], list: unknown[]): unknown[] {
  let copied = former
  for (let at = 0; at < list.length; at++) {
    const inner = copy(list[at], true)
    if (inner === former[at]) continue
    if (copied === former) copied = former.slice()
    copied[at] = inner
  }
  return copied
}

/** The same for a record. */
function copyRecord(former: Data, data: Data): Data {
  let copied = former
  for (const field in former) {
    const inner = copy(data[field], true)
    if (inner === former[field]) continue
    if (copied === former) copied = { ...former }
    copied[field] = inner
  }
  return copied
}

function copyFields(data: Data, isInWorld: boolean): Data {
  if (Array.isArray(data)) return data.map((each) => copy(each, isInWorld))
  const result: Data = {}
  for (const field in data) if (data[field] !== undefined) result[field] = copy(data[field], isInWorld)
  return result
}

/** Lists hold data, so what is looked for in them has to be that too. */
const searches = new Set<unknown>([
  Array.prototype.indexOf,
  Array.prototype.lastIndexOf,
  Array.prototype.includes,
])

function searchIn(list: unknown[], search: (...args: unknown[]) => unknown) {
  return (value: unknown, ...from: unknown[]) => search.call(list, plain(value), ...from)
}
