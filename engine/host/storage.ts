/** The device's key and text store. A page may be denied one (private windows, full disk): then nothing is kept. */
export interface KeyValueStore {
  getItem(key: string): string | null
  /** False when the text could not be stored. */
  setItem(key: string, value: string): boolean
  removeItem(key: string): void
  clear(): void
}

export const localStorage: KeyValueStore = {
  getItem: (key) => attempt((store) => store.getItem(key), null),
  setItem: (key, value) =>
    attempt((store) => {
      store.setItem(key, value)
      return true
    }, false),
  removeItem: (key) => attempt((store) => store.removeItem(key), undefined),
  clear: () => attempt((store) => store.clear(), undefined),
}

function attempt<T>(use: (store: Storage) => T, otherwise: T): T {
  try {
    return use(globalThis.localStorage)
  } catch {
    return otherwise
  }
}
