import { getConfig } from '../../../framework/data/tables'
import { getItemRow } from '../../core/items/itemTables'
import type { WorldBossRow } from '../../shared/world/rows'

type Award = WorldBossRow['showAwards'][number]

const sorted = new Map<number, readonly Award[]>()

/** What the owner alone gets comes first, then the best; what no table knows stands at the end. */
function compare(a: Award, b: Award): number {
  const [first, second] = [getItemRow(a.propId), getItemRow(b.propId)]
  if (!first || !second) return Number(!first) - Number(!second)
  const isOwners = ({ belong }: Award) => Number(belong === 1)
  return isOwners(b) - isOwners(a) || second.quality - first.quality || first.id - second.id
}

/** What a boss or monster gives, in the order in which it is shown. */
export function getBossAwards(id: number): readonly Award[] {
  let awards = sorted.get(id)
  if (!awards) {
    const row = getConfig('worldboss_json', id)
    sorted.set(id, (awards = [...(row?.showAwards ?? [])].sort(compare)))
  }
  return awards
}
