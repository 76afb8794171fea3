import type { KnightLevelRow } from '../growth/rows/knightOrder'
import type { AwardRow } from '../tables'

/** The chivalry order: its levels, and the great reward at one of them. */
export interface KnightOrder {
  activity: KnightLevelRow[]
  big: { level: number; award: AwardRow }[]
}

/** What everybody gets at a level, and what only buyers do. */
export type PassLine = 'awards1' | 'awards2'

/** Buying the order raises it by so many levels at once. */
export const BOUGHT_LEVELS = 10
/** So many more can be had once a day, for so many ingots. */
export const EXTRA_LEVELS = 5
export const EXTRA_COST = 500

export function passLevel({ activity }: Pick<KnightOrder, 'activity'>, exp: number): number {
  const next = activity.findIndex((row) => row.exp > exp)
  return next < 0 ? activity.length : next
}

/** The experience after some more levels; what was gathered within a level stays. Above the last one there is nothing. */
export function raisedExp(pass: Pick<KnightOrder, 'activity'>, exp: number, levels: number): number {
  const lv = passLevel(pass, exp)
  const needs = (level: number) => (level ? pass.activity[level - 1]!.exp : 0)
  const target = Math.min(pass.activity.length, lv + levels)
  return target === lv ? exp : needs(target) + (exp - needs(lv))
}

/** What buyers have been given by a level, besides what they took before: the great reward is the last. */
export function unlockedAtOnce(
  { activity, big }: KnightOrder,
  lv: number,
  taken: Record<string, readonly string[] | undefined>,
): AwardRow[] {
  const rows = activity.filter(({ id }) => id <= lv && !taken[id]?.includes('awards2'))
  return [
    ...rows.flatMap(({ awards2 }) => awards2),
    ...big.filter(({ level }) => rows.some(({ id }) => id === level)).map(({ award }) => award),
  ]
}
