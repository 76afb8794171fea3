import { sortByQuality } from '../../core/items/rewards'
import type { FightAward } from '../../shared/fight'

/** What was partly changed or put to use fills two cells: what is left of it, and what has become of the rest. */
export function awardCells(awards: readonly FightAward[]): FightAward[] {
  const plain: FightAward[] = []
  const changed: FightAward[] = []
  for (const award of awards) {
    const { propId, num, double, toId, toNum, tranNum = 0, auto } = award
    if (!toId && !auto) {
      plain.push({ ...award })
      continue
    }
    if (num > tranNum) plain.push({ propId, num: num - tranNum, double })
    changed.push({ propId, num: tranNum, toId, toNum, ...(toId ? { double } : { auto }) })
  }
  return sortByQuality([...plain, ...changed])
}
