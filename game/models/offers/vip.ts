import { getConfig } from '../../../framework/data/tables'
import { getUserField } from '../../core/player/userField'
import type { VipRow } from '../../shared/growth/rows/vip'

const rowOf = (vip: number) => getConfig('vip_json', vip)

/** Whose level has no row of its own has all that there is. */
const TOP_ROW = 10

/** A benefit of the player's VIP level. */
export function getVipValue<Key extends keyof VipRow>(key: Key): VipRow[Key] | 0 {
  return (rowOf(getUserField('vip')) ?? rowOf(TOP_ROW))?.[key] || 0
}

/** The same of the next level; nothing at the last one. */
export function getNextVipValue<Key extends keyof VipRow>(key: Key): VipRow[Key] | 0 | undefined {
  const next = rowOf(getUserField('vip') + 1)
  return next ? next[key] || 0 : undefined
}
