import type { RewardEntry } from '../../core/types/records'
import type { PropItemData } from '../../ui/items/propItemData'

/** A cell for each card that was drawn; those that became something else come last, one by one. */
export function drawnCards(awards: readonly RewardEntry[]): PropItemData[] {
  const kept = awards.flatMap(({ propId, num, toId, tranNum = 0 }): PropItemData[] => {
    if (!toId) return Array.from({ length: num }, () => ({ propId, num: 1 }))
    return num > tranNum ? [{ propId, num: num - tranNum }] : []
  })
  const changed = awards.flatMap(({ propId, toId, toNum = 0, tranNum = 0 }): PropItemData[] =>
    toId ? Array.from({ length: tranNum }, () => ({ propId, num: 1, toId, toNum: toNum / tranNum })) : [],
  )
  return [...kept, ...changed]
}
