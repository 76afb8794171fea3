/*
 * Sets up tables and a player for tests of growth. The tables have to be there before models look
 * up their rows; playTypical then clears what an earlier player left, fills the cache block by
 * block and returns the same holdings, so that a test can compare them with what the models say.
 */
import { cache } from '../../framework/data/cache'
import { DataCenter } from '../../framework/data/models/dataCenter'
import { playAs, setTable } from '../core/testing'
import type { Holdings } from '../shared/growth/holdings'
import { formula } from '../shared/growth/rows/formula'
import { gemPosition } from '../shared/growth/rows/gem'
import { getway } from '../shared/growth/rows/getway'
import { writtenTables } from '../shared/growth/rows/tables'
import { typical } from '../shared/growth/typical'
import type { UserRecord } from '../shared/userRecord'

/** The game's own tables of growth, for all tests of this file. */
export function useGrowthTables(): void {
  for (const [name, rows] of Object.entries(writtenTables)) setTable(name, rows)
  setTable('formula', formula)
  setTable('gem_position', gemPosition)
  setTable('getway', getway)
}

/**
 * Which field of the holdings fills which block of the cache; playTypical wraps each in l, where
 * the models' lists are read.
 */
const blocks = {
  equipList: 'Equip.getList',
  fashions: 'Fashion.getList',
  bootyList: 'Booty.getList',
  partner: 'Partner.getList',
  takePill: 'TakePill.getList',
  titleList: 'Title.getList',
  showList: 'Show.getList',
} as const

/** A player with what is usual at a level, as the game server tells it. */
export function playTypical(lv: number, change: Partial<UserRecord> = {}): Holdings {
  // Both are emptied before anything is filled in; clearing later would drop the new player's data
  // as well.
  cache.reset()
  DataCenter.reset()
  const held = typical(lv, lv, change.sex)
  // The later spread wins: change overrides the defaults here as well as the typical values.
  playAs({ ...held.i, mlv: lv, sex: 1, group: 0, cardSkVal: 0, ...change })
  for (const [field, key] of Object.entries(blocks)) cache.set(key, { l: held[field as keyof typeof blocks] })
  cache.set('Bag.getList', { l: [] })
  return held
}
