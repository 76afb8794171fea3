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

/**
 * Finds resources by name (file name with its last dot turned into "_"). Loads of one name share a request; at most
 * `maxLoads` run at once. Failures carry a code: 1001 for a picture.
 */
export declare class ResourceManager {
  maxLoads: number
  loadConfig(url: string, root: string): Promise<void>
  addConfig(list: ResourceList, root: string): void
  knows(name: string): boolean
  /** Only what is in memory; also subkeys of sheets and atlases. */
  get(name: string): any
  /** Replaceable member: aliases and measures wrap it. */
  load(name: string): Promise<any>
  loadUrl(url: string, type?: ResourceType): Promise<any>
  defineGroup(name: string, keys: string[], replace?: boolean): boolean
  groupKeys(name: string): string[]
  /** Rejects when a member fails. */
  loadGroup(name: string, onProgress?: GroupProgress, priority?: number): Promise<void>
  groupLoaded(name: string): boolean
  /** A resource or a whole group; unknown names are ignored. */
  destroy(name: string): boolean
  getEntry(name: string): ResourceEntry | undefined
  mapType(type: ResourceType, processor: Processor): void
  processor(type: ResourceType): Processor | undefined
  readonly host: ProcessorHost
}

export declare const resources: ResourceManager

export declare class ResourceError extends Error {
  code: number
  url: string
  constructor(code: number, url: string)
}
