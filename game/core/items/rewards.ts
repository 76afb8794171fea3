import type { AwardRow } from '../../shared/tables'
import type { RewardEntry } from '../types/records'
import { itemPorts } from './itemPorts'
import { getItemRow } from './itemTables'

export { parsePrizes } from '../../shared/prizes'

/** One entry for each item, in the order of their ids. */
export function mergeRewards<T extends AwardRow>(list: readonly (T | readonly T[])[]): T[] {
  const merged = new Map<number, T>()
  for (const entry of list.flat() as T[]) {
    const known = merged.get(entry.propId)
    if (known) known.num += entry.num
    else merged.set(entry.propId, { ...entry })
  }
  return [...merged.values()].sort((a, b) => a.propId - b.propId)
}

type RewardRow = Partial<Pick<RewardEntry, 'propId' | 'toId' | 'showPropId'>>

/** In place: the best first, and what the tables do not know last. */
export function sortByQuality<T extends RewardRow>(rows: T[]): T[] {
  const idOf = ({ toId, propId, showPropId }: T) => toId || propId || showPropId || 0
  const qualityOf = (id: number) => getItemRow(id)?.quality ?? -1
  return rows.sort((a, b) => {
    const [idA, idB] = [idOf(a), idOf(b)]
    return qualityOf(idB) - qualityOf(idA) || idA - idB
  })
}

/** Equipment that was taken apart as soon as it was won would otherwise be missed. */
export function showAutoBreakTip(rows: readonly Pick<RewardEntry, 'eBreak'>[]): void {
  if (rows.some(({ eBreak }) => eBreak)) itemPorts.showFlyingText('main@autoBreak')
}
