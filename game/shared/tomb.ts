import type { AwardRow, TrialRow } from './tables'
import { HOUR } from './time'

declare module '../../framework/data/tables' {
  interface ConfigTables {
    tomb_forbidden_area: TombRow
    cross_tomb_forbidden_area: TombRow
  }
}

/** What is found in the old tomb: those who guard it, and boxes. Its own server's players search it, or those of several. */
export type TombForm = 'tomb' | 'crossTomb'

export enum TombFind {
  boss = 1,
  box = 2,
}

export enum TombStatus {
  open = 1,
  /** The boss is beaten, or the box empty. */
  finished = 2,
}

/** Something that somebody has found; for all his guild, or for all who search. */
export interface TombEvent {
  id: number
  /** The cell of the map, from 1 on, row by row. */
  pos: number
  type: TombFind
  /** Its row. */
  cId: number
  status: TombStatus
  findUser: string
  /** What the finder is in his guild. */
  findRole: number
  guildRole: number
  user_id: number
  ts: number
  /** What is left of a boss. */
  hp?: number
  endTime?: number
  endUser?: number
  endUserName?: string
}

/** Who says or does what after a find. */
export interface TombStep {
  role: TombRole
  desc?: string
  /** Somebody by his number, or the name of a picture. */
  cId?: number | string
  /** The movie that is shown; of a choice the one that opens the box. */
  ani?: string
}

export enum TombRole {
  narrator,
  player,
  npc,
  monster,
  choice,
  movie,
}

export interface TombRow extends TrialRow {
  name: string
  type: TombFind
  /** The kind it is in the log, from 1 on without a gap. */
  sort: number
  /** What this map of the tomb is known for, and its number among the maps. */
  mapType: number
  activityId: number
  costSpirit?: number
  /** Which key opens the box. */
  chestCost?: number
  talk: { word1: TombStep[] }[]
  awards: AwardRow[]
}

export const TOMB_COLUMNS = 120
export const TOMB_ROWS = 40

/** The column and row of an event's place, from 0 on. */
export const tombCell = (pos: number): [column: number, row: number] => [
  (pos - 1) % TOMB_COLUMNS,
  Math.floor((pos - 1) / TOMB_COLUMNS),
]

/** The chambers of the tomb, in cells from the first one on: nothing lies in the rock between them. */
export const tombChambers: readonly [column: number, row: number, width: number, height: number][] = [
  [2, 14, 14, 12],
  [10, 1, 16, 8],
  [8, 31, 18, 8],
  [24, 12, 22, 16],
  [32, 1, 18, 7],
  [34, 32, 22, 7],
  [53, 13, 17, 14],
  [57, 1, 18, 8],
  [62, 31, 20, 8],
  [77, 12, 16, 16],
  [82, 1, 17, 7],
  [89, 32, 22, 7],
  [99, 11, 19, 17],
]

/** So many searches there are at most by themselves, and one comes back after so many seconds. */
export const TOMB_SEARCHES = 10
export const TOMB_REGROWTH = HOUR

/** Gives back those that are due; `ts` is when the next one comes. */
export function regrowSearches(searches: { findNum: number; ts: number; max?: number }, now: number): void {
  const { max = TOMB_SEARCHES } = searches
  while (searches.findNum < max && now >= searches.ts) {
    searches.findNum++
    searches.ts += TOMB_REGROWTH
  }
}

/** So much may wait to be finished. */
export const tombCapacity: Record<TombForm, number> = { tomb: 100, crossTomb: 300 }
