import { getLocalStorage } from '../../../framework/runtime/storage'

/** What this device keeps as JSON. What is missing or broken must not keep anybody from playing. */
function read(key: string): unknown {
  try {
    return JSON.parse(getLocalStorage().getString(key, 'null'))
  } catch {
    return null
  }
}

export function storedList<T = unknown>(key: string): T[] {
  const value = read(key)
  return Array.isArray(value) ? value : []
}

export function storedRecord<T extends object = Record<string, unknown>>(key: string): Partial<T> {
  const value = read(key)
  return isRecord(value) ? (value as Partial<T>) : {}
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export function store(key: string, value: object): void {
  getLocalStorage().setString(key, JSON.stringify(value))
}
