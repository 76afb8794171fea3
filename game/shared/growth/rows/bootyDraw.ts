/*
 * Builds two draw tables of a single row each: hunt picks treasures of the wanted qualities, then
 * offers them whole, as their chips, or plain materials instead.
 */
import type { HuntGroup, HuntRow } from '../../hunts'
import { chipOf } from '../ids'
import { booty } from './booty'
import { byId } from './table'

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    booty_draw: HuntRow
    booty_senior_draw: HuntRow
  }
}

/** Enough for a first star. */
const CHIPS = 5

function hunt(
  gcCost: number,
  qualities: readonly number[],
  [treasure, chips, rest]: [number, number, number],
  materials: [item: number, num: number][],
): Record<string, HuntRow> {
  // A treasure tells its quality by its number.
  const treasures = Object.values(booty).filter(({ id }) => qualities.includes(Math.floor(id / 100) % 100))
  // The three values of showPro add up to 10000 in both tables: 400 + 5600 + 4000 and 500 + 6000 +
  // 3500.
  const show: HuntGroup[] = [
    { type: 1, showPro: treasure, showItem: treasures.map(({ id }) => ({ item: id, num: 1 })) },
    { type: 2, showPro: chips, showItem: treasures.map(({ id }) => ({ item: chipOf(id), num: CHIPS })) },
    { type: 3, showPro: rest, showItem: materials.map(([item, num]) => ({ item, num })) },
  ]
  // Ten cost as much as nine: 450 at a gcCost of 50, 1350 at 150.
  return byId([{ id: 1, gcCost, tenCost: 9 * gcCost, show }])
}

export const bootyDraw = hunt(
  50,
  [4, 6],
  [400, 5600, 4000],
  [
    [172, 6],
    [185, 3],
  ],
)

export const bootySeniorDraw = hunt(
  150,
  [7, 8, 10],
  [500, 6000, 3500],
  [
    [166, 2],
    [172, 20],
    [185, 10],
  ],
)
