import { getConfig } from '../../../framework/data/tables'
import { getUserField } from '../../core/player/userField'
import type { BathRow } from '../../shared/growth/rows/yaoyu'

/** Experience that becomes a thing. */
export const fullExp = 500

/** Where the player is with inner force (1) or the body (2), or the step after that. */
export function bathRow(type: 1 | 2, ahead = 0): BathRow | null {
  const id = getUserField<Record<number, number> | undefined>('teachDict')?.[type]
  return id === undefined ? null : getConfig('yaoyu_json', Number(id) + ahead)
}
