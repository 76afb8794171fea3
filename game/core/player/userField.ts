import { getCache } from '../../../framework/data/cache'
import { readPath } from '../../../framework/runtime/objects'
import type { RecordPath, UserRecord } from '../../shared/userRecord'

/** A field of the current player's record, or the whole record without a path. Nobody has one before the game. */
export function getUserField(): UserRecord
export function getUserField<F extends keyof UserRecord>(field: F): UserRecord[F]
export function getUserField<T = any>(path: RecordPath): T
export function getUserField(path?: string): unknown {
  const record = getCache('User.getInfo', 'i')
  return path ? (readPath(record, path) ?? undefined) : record
}
