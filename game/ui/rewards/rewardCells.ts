import type { RewardEntry } from '../../core/types/records'
import type { PropItemData } from '../items/propItemData'

/**
 * What was partly changed into something else, or put to use, fills two cells: what is left of it, and what the rest has
 * become.
 */
function cellsOf(reward: RewardEntry): PropItemData[] {
  const { propId, num, tranNum = 0, toId, toNum, double, source, auto } = reward as PropItemData & RewardEntry
  if (!toId && !auto) return [{ ...reward }]
  const changed = { propId, num: tranNum, toId, toNum, source, ...(toId ? { double } : { auto }) }
  return num > tranNum ? [{ propId, num: num - tranNum, double }, changed] : [changed]
}

const isChanged = ({ toId, auto }: PropItemData) => !!toId || !!auto

/** In the order of the rewards, or with what was changed at the end. */
export function rewardCells(rewards: readonly RewardEntry[], changedLast = false): PropItemData[] {
  const cells = rewards.flatMap(cellsOf)
  if (!changedLast) return cells
  return [...cells.filter((cell) => !isChanged(cell)), ...cells.filter(isChanged)]
}
