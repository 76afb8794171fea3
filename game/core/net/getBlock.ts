import { cache } from '../../../framework/data/cache'
import type { Block, BlockKey } from './replies'

/** What the client keeps of the server's answers, by its key; nothing before it is there. */
export function getBlock<Key extends BlockKey>(key: Key): Block<Key> | undefined {
  return cache.get(key)
}
