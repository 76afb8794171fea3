import type { UserRecord } from '../userRecord'
import type { PositionRow } from './rows/groupPosition'

/** What a position asks of whoever wants the next one, and how far a player is, by the fields of his record. */
const needs = { lv: 'lv', skill: 'cardAc', shenbinglv: 'arm', equip: 'equipMaster' } as const

export type PositionNeed = keyof typeof needs
export const positionNeeds = Object.keys(needs) as readonly PositionNeed[]

type Reached = Pick<UserRecord, (typeof needs)[PositionNeed]>

export const reachedFor = (need: PositionNeed, reached: Reached): number => reached[needs[need]]

export function isReadyToRise(row: PositionRow, reached: Reached): boolean {
  return positionNeeds.every((need) => !row[need] || reachedFor(need, reached) >= row[need])
}
