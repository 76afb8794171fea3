import { binType, jsonType, soundType, textType } from './dataTypes'
import { type Downloaded, type DownloadKind, Downloads, type Urgency } from './downloads'
import { ResourceError, resourceErrors } from './resourceError'
import { resourceName, typeOfFile } from './resourceNames'

export { ResourceError } from './resourceError'

export type ResourceType =
  'image' | 'json' | 'sheet' | 'gather' | 'font' | 'sound' | 'txt' | 'text' | 'bin' | string

export interface ResourceEntry {
  name: string
  url: string
  type: ResourceType
  root: string
  subkeys?: string
  scale9grid?: string
}

/** Plain resource list. A later list adds entries and replaces them by name. */
export interface ResourceList {
  groups: { name: string; keys: string }[]
  resources: { name: string; url: string; type?: ResourceType; subkeys?: string; scale9grid?: string }[]
}

/** Loads one type of resource. `get` finds the content of a subkey. */
export interface Processor {
  load(host: ProcessorHost, entry: ResourceEntry): Promise<unknown>
  remove(host: ProcessorHost, entry: ResourceEntry): void
  get?(host: ProcessorHost, entry: ResourceEntry, key: string, subkey: string): unknown
}

export interface ProcessorHost {
  /** Loads the entry as the given kind (its own when none is given), without keeping it. */
  load(entry: ResourceEntry, kind?: ResourceType | Processor): Promise<any>
  /** The raw content of an address, in its turn among all downloads. */
  download<K extends DownloadKind>(url: string, kind: K): Promise<Downloaded[K]>
  /** Where the entry's file lies, with its version. */
  address(entry: ResourceEntry): string
  keep(entry: ResourceEntry, content: unknown): void
  get(entry: ResourceEntry): any
  unload(entry: ResourceEntry): void
  forget(entry: ResourceEntry): void
  versionedUrl(url: string): string
  find(name: string): ResourceEntry | undefined
  addSubkey(subkey: string, entry: ResourceEntry): void
  addEntry(entry: ResourceEntry): void
}

export type GroupProgress = (loaded: number, total: number, name: string) => void

interface RunningLoad extends Urgency {
  content: Promise<any>
}

/** What a screen asks for by name goes ahead of groups loaded in advance. */
const singleLoad = 1

/**
 * Finds resources by name (file name with its last dot turned into "_"). Loads of one name share a request; at most
 * `maxLoads` files are fetched at once. Failures carry a code: 1001 for a picture.
 */
export class ResourceManager {
  readonly host: ProcessorHost = new LoadHost(this, { priority: singleLoad })
  readonly downloads = new Downloads()
  /** Replaceable: puts a version into an address. */
  versionedUrl = (url: string): string => url
  private readonly processors = new Map<ResourceType, Processor>([
    ['text', textType],
    ['txt', textType],
    ['json', jsonType],
    ['bin', binType],
    ['sound', soundType],
  ])
  private readonly entries = new Map<string, ResourceEntry>()
  private readonly subkeyOwners = new Map<string, ResourceEntry>()
  private readonly groups = new Map<string, string[]>()
  private readonly contents = new Map<string, unknown>()
  private readonly running = new Map<string, RunningLoad>()

  get maxLoads(): number {
    return this.downloads.maxLoads
  }
  set maxLoads(count: number) {
    this.downloads.maxLoads = count
  }

  /** The list passes the "json" processor under its address as name, which may turn another form into the plain one. */
  async loadConfig(url: string, root: string): Promise<void> {
    const entry = { name: url, url, type: 'json', root: '' }
    const list: ResourceList | undefined = await new LoadHost(this, { priority: 10 }, entry).load(entry)
    if (!list) throw new ResourceError(resourceErrors.unreadable, url)
    this.addConfig(list, root)
  }

  addConfig(list: ResourceList, root: string): void {
    for (const { name, keys } of list.groups ?? []) this.groups.set(name, splitKeys(keys))
    for (const resource of list.resources ?? [])
      this.addEntry({ ...resource, type: resource.type || typeOfFile(resource.url), root })
  }

  addEntry(entry: ResourceEntry): void {
    this.entries.set(entry.name, entry)
    for (const subkey of splitKeys(entry.subkeys)) this.subkeyOwners.set(subkey, entry)
  }

  /** What a file has under a name that a list gives to another one stays out of sight. */
  addSubkey(subkey: string, entry: ResourceEntry): void {
    if (!this.subkeyOwners.has(subkey)) this.subkeyOwners.set(subkey, entry)
  }

  knows(name: string): boolean {
    return this.entries.has(name) || this.subkeyOwners.has(name)
  }

  getEntry(name: string): ResourceEntry | undefined {
    return this.entries.get(name)
  }

  /** Only what is in memory; also subkeys of sheets and atlases. */
  get(name: string): any {
    const content = this.contents.get(name)
    if (content !== undefined) return content
    const owner = this.subkeyOwners.get(name)
    if (!owner || !this.contents.has(owner.name)) return undefined
    return this.processors.get(owner.type)?.get?.(this.host, owner, owner.name, name)
  }

  /** Replaceable member: aliases and measures wrap it. */
  async load(name: string, priority = singleLoad): Promise<any> {
    const entry = this.entries.get(name)
    if (entry) return this.loadAndKeep(entry, priority)
    const owner = this.subkeyOwners.get(name)
    if (!owner) throw new ResourceError(resourceErrors.unknown, name)
    await this.loadAndKeep(owner, priority)
    return this.get(name)
  }

  /** Pictures and sounds stay under their address like any resource; data is read afresh each time. */
  loadUrl(url: string, type: ResourceType = typeOfFile(url)): Promise<any> {
    const entry = this.entries.get(url) ?? { name: url, url, type, root: '' }
    if (type !== 'image' && type !== 'sound') return this.share(entry, singleLoad)
    this.entries.set(url, entry)
    return this.loadAndKeep(entry, singleLoad)
  }

  /** False when the group stands already (and may not be replaced) or nothing in it is known. */
  defineGroup(name: string, keys: string[], replace = false): boolean {
    if (this.groups.has(name) && !replace) return false
    const known = [...new Set(keys)].filter((key) => this.knows(key))
    if (!known.length) return false
    this.groups.set(name, known)
    return true
  }

  groupKeys(name: string): string[] {
    return [...(this.groups.get(name) ?? [])]
  }

  /** Rejects when a member fails, after all others have been loaded. */
  async loadGroup(name: string, onProgress?: GroupProgress, priority = 0): Promise<void> {
    const keys = this.groups.get(name)
    if (!keys) throw new ResourceError(resourceErrors.unknown, name)
    let done = 0
    const failures: unknown[] = []
    const loadOne = async (key: string) => {
      await this.load(key, priority).catch((error) => failures.push(error))
      onProgress?.(++done, keys.length, key)
    }
    await Promise.all(keys.map(loadOne))
    if (failures.length) throw failures[0]
  }

  groupLoaded(name: string): boolean {
    const keys = this.groups.get(name)
    return !!keys && keys.every((key) => this.get(key) !== undefined)
  }

  /** A resource or a whole group; unknown names are ignored. */
  destroy(name: string): boolean {
    const keys = this.entries.has(name) ? [name] : (this.groups.get(name) ?? [])
    const loaded = keys.filter((key) => this.entries.has(key) && this.contents.has(key))
    for (const key of loaded) this.unload(this.entries.get(key)!)
    return loaded.length > 0
  }

  /** Names of all that is in memory, by type, for the debug console. */
  profile(): Record<ResourceType, string[]> {
    const names: Record<ResourceType, string[]> = {}
    for (const name of this.contents.keys()) (names[this.entries.get(name)!.type] ??= []).push(name)
    return names
  }

  mapType(type: ResourceType, processor: Processor): void {
    this.processors.set(type, processor)
  }

  processor(type: ResourceType): Processor | undefined {
    return this.processors.get(type)
  }

  keep(entry: ResourceEntry, content: unknown): void {
    if (content == null) return
    if (!this.entries.has(entry.name)) this.entries.set(entry.name, entry)
    this.contents.set(entry.name, content)
  }

  unload(entry: ResourceEntry): void {
    if (!this.contents.has(entry.name)) return
    try {
      this.processors.get(entry.type)?.remove(this.host, entry)
    } finally {
      this.contents.delete(entry.name)
    }
  }

  forget(entry: ResourceEntry): void {
    this.contents.delete(entry.name)
    this.entries.delete(entry.name)
    for (const [subkey, owner] of this.subkeyOwners)
      if (owner.name === entry.name) this.subkeyOwners.delete(subkey)
  }

  /** One running load for each name, whoever asks; the most urgent wish counts. */
  share(entry: ResourceEntry, priority: number): Promise<any> {
    const kept = this.contents.get(entry.name)
    if (kept !== undefined) return Promise.resolve(kept)
    const running = this.running.get(entry.name)
    if (running) {
      running.priority = Math.max(running.priority, priority)
      return running.content
    }
    const load: RunningLoad = { priority, content: Promise.resolve() }
    load.content = new LoadHost(this, load, entry).load(entry).finally(() => this.running.delete(entry.name))
    this.running.set(entry.name, load)
    return load.content
  }

  private async loadAndKeep(entry: ResourceEntry, priority: number): Promise<any> {
    const content = await this.share(entry, priority)
    this.keep(entry, content)
    return content
  }
}

/** What a processor sees: everything it loads in turn is as urgent as the resource it works for. */
class LoadHost implements ProcessorHost {
  constructor(
    private readonly manager: ResourceManager,
    private readonly urgency: Urgency,
    private readonly loading?: ResourceEntry,
  ) {}

  async load(entry: ResourceEntry, kind: ResourceType | Processor = entry.type): Promise<any> {
    if (kind === entry.type && entry !== this.loading) return this.manager.share(entry, this.urgency.priority)
    const processor = typeof kind === 'string' ? this.manager.processor(kind) : kind
    if (!processor) throw new ResourceError(resourceErrors.unknown, entry.url)
    return processor.load(this, entry)
  }

  download<K extends DownloadKind>(url: string, kind: K): Promise<Downloaded[K]> {
    return this.manager.downloads.get(url, kind, this.urgency)
  }

  address({ root, url }: ResourceEntry): string {
    return this.versionedUrl(/^(?:[a-z]+:|\/\/)/i.test(url) ? url : root + url)
  }

  versionedUrl(url: string): string {
    return this.manager.versionedUrl(url)
  }

  keep(entry: ResourceEntry, content: unknown): void {
    this.manager.keep(entry, content)
  }

  get(entry: ResourceEntry): any {
    return this.manager.get(entry.name)
  }

  unload(entry: ResourceEntry): void {
    this.manager.unload(entry)
  }

  forget(entry: ResourceEntry): void {
    this.manager.forget(entry)
  }

  /** By resource name or by file name. */
  find(name: string): ResourceEntry | undefined {
    return this.manager.getEntry(name) ?? this.manager.getEntry(resourceName(name))
  }

  addSubkey(subkey: string, entry: ResourceEntry): void {
    this.manager.addSubkey(subkey, entry)
  }

  addEntry(entry: ResourceEntry): void {
    this.manager.addEntry(entry)
  }
}

function splitKeys(keys: string | undefined): string[] {
  return (keys ?? '')
    .split(',')
    .map((key) => key.trim())
    .filter(Boolean)
}

export const resources = new ResourceManager()
