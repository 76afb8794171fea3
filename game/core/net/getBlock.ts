import { cache } from '../../../framework/data/cache'
import type { Block, BlockKey } from './replies'

/** What the client keeps of the server's answers, by its key; nothing before it is there. */
export function getBlock<Key extends BlockKey>(key: Key): Block<Key> | undefined {
  return cache.get(key)
}

/** The records of a list. Damaged data may hold something else in its place, or nothing in that of a record. */
export function recordsIn<T extends object>(list: readonly (T | null)[] | undefined): T[] {
  return Array.isArray(list) ? list.filter((each) => typeof each === 'object' && each !== null) : []
}
