import { getCache } from '../../framework/data/cache'
import { getConfig } from '../../framework/data/tables'

interface Branch {
  aId: number
  bId: number
  num: number
}

/** How often the player has done something, as achievements count it. */
export function getDeedCount(kind: string): number {
  const rows = Object.values(getConfig('achievement_json') ?? {})
  const row = rows.find(({ value1 }) => value1 === kind)
  const branches = getCache<Branch[]>('Achieve.getList', 'l', [])
  return (row && branches.find(({ aId, bId }) => aId === row.aId && bId === row.branch)?.num) ?? 0
}
