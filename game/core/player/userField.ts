import { getCache } from '../../../framework/data/cache'

/** A field of the current player's record, or the whole record without a path. */
export function getUserField<T = any>(path?: string): T {
  return getCache('User.getInfo', path ? `i.${path}` : 'i')
}
