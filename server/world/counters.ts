/**
 * A deed has its name in `shared/deeds.ts`. The feature where it happens says so by `counts`, and each time by `count`. How
 * players are asked for it stands in `shared/growth/rows/asked.ts`, and who asks beside it: `periodTask.ts` has the tasks of
 * each day and week.
 */

import type { Counts, Deed } from '../../game/shared/deeds'
import { achievement } from '../../game/shared/growth/rows/achievement'
import { type Player, playerHas } from './player'

declare module './player' {
  interface Player {
    /** How often each thing was done. Totals never go back: a span is what came since a copy of them. */
    counts: Counts
    /** As they were when the day and the week began. */
    spans: { day?: Counts; week?: Counts }
    /** Achievements whose reward was taken. */
    achieved: number[]
  }
}

playerHas(() => ({ counts: { login: 1 }, spans: {}, achieved: [] }), {
  day(player) {
    const { counts, spans } = player
    const day = { ...counts }
    count(player, 'login')
    return { spans: { ...spans, day } }
  },
  week: ({ counts, spans }) => ({ spans: { ...spans, week: { ...counts } } }),
  // Who was saved before there were spans has not done all of it today.
  passing({ counts, spans }) {
    spans.day ??= { ...counts }
    spans.week ??= { ...counts }
  },
})

const known = new Set<Deed>()

/** Said beside the code that counts them: nobody is asked for what is not counted yet. */
export function counts(...deeds: Deed[]): void {
  for (const deed of deeds) known.add(deed)
}

export const isCounted = (deed: Deed): boolean => known.has(deed)

/** Stands where a thing happens: spent stamina, a killed monster, a smelted piece. */
export function count(player: Player, deed: Deed, n = 1): void {
  player.counts[deed] = (player.counts[deed] ?? 0) + n
}

/** Since that copy of the player's counts. */
export function countedSince(player: Player, mark: Counts, deed: Deed): number {
  return (player.counts[deed] ?? 0) - (mark[deed] ?? 0)
}

/** Treasures and achievements also grow by what the player has become, which needs no counting. */
export function counted(player: Player, kind: string): number {
  if (kind === 'lv') return player.i.lv
  if (kind === 'getBooty') return player.bootyList.filter(({ lv }) => lv > 0).length
  return player.counts[kind as Deed] ?? 0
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
