import type { UserRecord } from '../userRecord'
import type { PositionRow } from './rows/groupPosition'

/** What a position asks of whoever wants the next one, and how far a player is, by the fields of his record. */
const needs = { lv: 'lv', skill: 'cardAc', shenbinglv: 'arm', equip: 'equipMaster' } as const

type Need = keyof typeof needs

export function isReadyToRise(row: PositionRow, reached: Pick<UserRecord, (typeof needs)[Need]>): boolean {
  return (Object.keys(needs) as Need[]).every((need) => !row[need] || reached[needs[need]] >= row[need])
}
