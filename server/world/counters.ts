import { achievement } from '../../game/shared/growth/rows/achievement'
import { type Player, playerHas } from './player'

declare module './player' {
  interface Player {
    /** How often each thing was done. Totals never go back: who needs a span subtracts its start. */
    counts: Record<string, number>
    /** Achievements whose reward was taken. */
    achieved: number[]
  }
}

playerHas(() => ({ counts: {}, achieved: [] }))

/** Stands where a thing happens: spent stamina, a killed monster, a smelted piece. */
export function count(player: Player, kind: string, n = 1): void {
  player.counts[kind] = (player.counts[kind] ?? 0) + n
}

export function counted(player: Player, kind: string): number {
  // What the player has become needs no counting.
  if (kind === 'lv') return player.i.lv
  if (kind === 'getBooty') return player.bootyList.filter(({ lv }) => lv > 0).length
  return player.counts[kind] ?? 0
}

/** A branch of achievements counts one kind of deed for all its steps. */
interface Branch {
  aId: number
  bId: number
  num: number
  awardIds: { id: number }[]
}

export function achievementsOf(player: Player): Branch[] {
  const branches = new Map<string, Branch>()
  for (const { id, aId, branch, value1 } of Object.values(achievement)) {
    const key = `${aId}_${branch}`
    const entry = branches.get(key) ?? { aId, bId: branch, num: counted(player, value1), awardIds: [] }
    if (player.achieved.includes(id)) entry.awardIds.push({ id })
    branches.set(key, entry)
  }
  return [...branches.values()]
}
