import { FIRST_TOKEN } from '../ids'
import { byId } from './table'

export interface TokenRow {
  id: number
  quality: number
  /** The player's level to wear it. */
  needLv: number
  durable: number
  type: number
  useType: number
  group: number
  time?: number
  /** While it is worn: seconds more for ultimates and manuals, and ultimates more in a fight. */
  duration: number
  frequency: number
  /** As long as it is owned and whole: energy less for an ultimate. */
  reply: number
  hide?: 1
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    token: TokenRow
  }
}

type Line = [needLv: number, duration: number, frequency: number, reply: number, hide?: 1]

const lines: Line[] = [
  [28, 1, 0, 1],
  [28, 1, 1, 1],
  [35, 1, 1, 2],
  [45, 2, 1, 2],
  [60, 2, 2, 3],
  [80, 3, 3, 4],
  [100, 3, 3, 5, 1],
]

/** Only its masters have it, who are met every day. */
export const TRIAL_TOKEN = FIRST_TOKEN + 13

function rowOf(id: number, quality: number, [needLv, duration, frequency, reply, hide]: Line): TokenRow {
  const kinds = { type: 1, useType: 1, group: 1 }
  return { id, quality, needLv, durable: 100, ...kinds, duration, frequency, reply, ...(hide && { hide }) }
}

/** The better ones have the higher numbers: the strip of tokens sorts by quality, and its arrows count along it. */
export const token = byId([
  ...lines.map((line, at) => rowOf(FIRST_TOKEN + at, [2, 3, 4, 6, 7, 8, 10][at]!, line)),
  rowOf(TRIAL_TOKEN, 10, [60, 3, 3, 4]),
])
