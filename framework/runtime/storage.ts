/*
 * Stores settings as texts through an exchangeable provider, by default the device storage with a
 * memory in front. The typed setters end in setItem, which hands the text to the provider at once
 * or, between begin and commit, gathers it in a pending map. The typed getters read from the
 * provider through getItem and use their default when nothing is there. Callers of getLocalStorage
 * share one instance.
 */
import { localStorage } from '../../engine/host/storage'

/**
 * Keys arrive with the prefix already in front; null from get means absent.
 */
export interface StorageProvider {
  get(key: string): string | null
  /** False when a value could not be stored. */
  save(values: Map<string, string>, extra?: unknown): boolean
  remove(key: string): void
  clear(): void
}

/** Keeps what was read or written in memory, also what the device refused to store. */
class DeviceStorage implements StorageProvider {
  private readonly memory = new Map<string, string | null>()

  get(key: string): string | null {
    let value = this.memory.get(key)
    // undefined means not asked yet and null means known to be absent, so a missing key is not
    // looked up on the device again and again.
    if (value === undefined) this.memory.set(key, (value = localStorage.getItem(key)))
    return value
  }

  save(values: Map<string, string>): boolean {
    let stored = true
    for (const [key, value] of values) {
      this.memory.set(key, value)
      // One refusal does not end the loop; the remaining values are still tried.
      if (!localStorage.setItem(key, value)) stored = false
    }
    return stored
  }

  remove(key: string): void {
    this.memory.delete(key)
    localStorage.removeItem(key)
  }

  clear(): void {
    this.memory.clear()
    localStorage.clear()
  }
}

/** Settings kept on the device as texts, under a prefix that tells the players apart. */
export class SettingsStorage {
  private prefix = ''
  private provider: StorageProvider = new DeviceStorage()
  private pending: Map<string, string> | null = null

  setPrefix(prefix: string): void {
    // Writes already pending keep the prefix they were made under, since their full key was built
    // in setItem.
    this.prefix = prefix
  }

  setProvider(provider: StorageProvider): void {
    this.provider = provider
  }

  /** Collects the writes that follow; reads do not see them before the commit. */
  begin(): void {
    // Transactions do not nest: a second begin keeps what was gathered, and the first commit
    // writes it all.
    this.pending ??= new Map()
  }

  commit(extra?: unknown): void {
    const values = this.pending
    // Reset before saving, so that a provider that throws does not leave the transaction open.
    this.pending = null
    if (values?.size) this.provider.save(values, extra)
  }

  getItem(key: string): string | null {
    // A stored empty text also becomes null and so reads as absent.
    return this.provider.get(this.fullKey(key)) || null
  }

  getString(key: string, def = ''): string {
    return this.getItem(key) ?? def
  }

  getInt(key: string, def = 0): number {
    const value = Number.parseInt(this.getString(key), 10)
    return Number.isNaN(value) ? def : value
  }

  getFloat(key: string, def = 0): number {
    const value = Number.parseFloat(this.getString(key))
    return Number.isNaN(value) ? def : value
  }

  getBool(key: string, def = false): boolean {
    const value = this.getItem(key)
    return value === null ? def : value === 'true'
  }

  setItem(key: string, value: string): boolean {
    const values = this.pending ?? new Map<string, string>()
    values.set(this.fullKey(key), value)
    // Within a transaction, true says only that the write was gathered, not that it was stored.
    return this.pending ? true : this.provider.save(values)
  }

  setString(key: string, value: string): boolean {
    return this.setItem(key, value)
  }

  setInt(key: string, value: number): boolean {
    return this.setItem(key, decimal(value))
  }

  setFloat(key: string, value: number): boolean {
    return this.setItem(key, decimal(value))
  }

  setBool(key: string, value: boolean): boolean {
    // Other truthy values, such as 1, are stored as 'false'.
    return this.setItem(key, String(value === true))
  }

  removeItem(key: string): void {
    this.provider.remove(this.fullKey(key))
  }

  /** Empties the whole device storage, whatever the prefix. */
  clear(): void {
    this.provider.clear()
  }

  private fullKey(key: string): string {
    return this.prefix ? `${this.prefix}-${key}` : key
  }
}

function decimal(value: number): string {
  // NaN is written as '0', so a later read gives 0 and not the caller's default.
  return typeof value === 'number' && !Number.isNaN(value) ? String(value) : '0'
}

const settings = new SettingsStorage()

export function getLocalStorage(): SettingsStorage {
  return settings
}
