import type { UserRecord } from '../userRecord'

/** Also the names of their switches, and of what the server keeps of each. */
export const FundType = {
  ingotFund: 'ingotFund',
  skillFund: 'skillFund',
  killFund: 'killFund',
  equipFund: 'equipFund',
  levelFund: 'levelFund',
} as const
export type FundType = keyof typeof FundType

type Grown = Pick<UserRecord, 'lv' | 'loginDays' | 'arm' | 'cards' | 'equip'>

const best = (slots: Record<string, { lv?: number }> | undefined): number =>
  Math.max(...[1, 2, 3, 4, 5, 6].map((slot) => slots?.[slot]?.lv ?? 0))

const levels: Record<string, ((player: Grown) => number) | undefined> = {
  lv: ({ lv }) => lv,
  day: ({ loginDays }) => loginDays,
  skill: ({ cards }) => best(cards),
  kill: ({ arm }) => arm,
  equip: ({ equip }) => best(equip),
}

/** How far a player is with what a fund goes by; no number where it goes by something else. */
export const fundLevelOf = (player: Grown, kind: string): number =>
  (Object.hasOwn(levels, kind) ? levels[kind]?.(player) : undefined) ?? Number.NaN
