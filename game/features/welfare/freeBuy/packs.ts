/*
 * Finds a pack in the configuration table by its id, or undefined if no row has it.
 */
import { getConfig } from '../../../../framework/data/tables'
import type { FreeBuyPack } from '../../../shared/offers/rows/freeBuy'

export function findPack(id: number): FreeBuyPack | undefined {
  const rows = getConfig<FreeBuyPack[]>('free_buy_json', 'freeBuy.list.0.detail', [])
  return rows.find((row) => row.id === id)
}
