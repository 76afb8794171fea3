/*
 * Asks conditionValue about one player, built by typical(50) with a few fields laid over it, and
 * compares the answers with fixed numbers over the written rows.
 */
import { expect, test } from 'vitest'
import type { UserRecord } from '../userRecord'
import { type ConditionSource, conditionValue } from './conditions'
import { writtenRows } from './rows/tables'
import { typical } from './typical'

const held = typical(50)
/**
 * The overrides follow the spread of held.i, so they win over what typical set.
 */
const source: ConditionSource = {
  ...held,
  i: { ...held.i, fp: 7, group: 2, guildLv: 0, barrier: 3, loginDays: 9 } as UserRecord,
  armSkins: [{}],
  sevenDaySign: {},
}

// Pairs such as 60 and 61 show that bounds are inclusive. "cardLv|x" parses to NaN, which becomes
// 0, so all six cards count.
test.each([
  [{ value1: 'lv' }, 50],
  [{ type: 3, value1: 'battle' }, 7],
  // The game server counts what quests of other kinds ask for.
  [{ type: 2, value1: 'lv' }, -1],
  [{ value1: 'killWorldBoss|137' }, -1],
  [undefined, -1],
  [{ value1: 'joinGroup' }, 1],
  [{ value1: 'cardLv|60' }, 6],
  [{ value1: 'cardLv|61' }, 0],
  [{ value1: 'cardLv|x' }, 6],
  [{ value1: 'equipTotalLv' }, 150],
  [{ value1: 'equipLv|25' }, 6],
  [{ value1: 'equipUseingLv', value: '50' }, 6],
  [{ value1: 'equipUseingLv', value: '51' }, 0],
  [{ value1: 'shenbingLv' }, 12],
  [{ value1: 'npcLv' }, 0],
  [{ value1: 'npcLv|1002' }, 7],
  [{ value1: 'bootyQuality|4' }, 3],
  [{ value1: 'sevenDay' }, 0],
  [{ value1: 'mainCheckpointProgress', value: '10005' }, 0],
])('the condition %j stands at %i', (row, value) => {
  expect(conditionValue(row, source, writtenRows)).toBe(value)
})
