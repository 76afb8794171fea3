import { getConfig } from '../../framework/data/tables'
import { getBlock } from '../core/net/getBlock'

/** How often the player has done something, as achievements count it. */
export function getDeedCount(kind: string): number {
  const rows = Object.values(getConfig('achievement_json') ?? {})
  const row = rows.find(({ value1 }) => value1 === kind)
  const branches = getBlock('Achieve.getList')?.l ?? []
  return (row && branches.find(({ aId, bId }) => aId === row.aId && bId === row.branch)?.num) ?? 0
}
