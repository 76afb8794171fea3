/*
 * Gathers the item lists into one table and adds to each item the shops that sell it.
 */
import { waysToBuy } from '../../shops'
import type { ItemRow } from '../../tables'
import { cards } from '../items/arts'
import { collections } from '../items/collections'
import { currencies, hints } from '../items/currencies'
import { gear, repairs } from '../items/gear'
import { gifts } from '../items/gifts'
import { itemRow } from '../items/itemRow'
import { dishes, remedies } from '../items/remedies'
import { tools, usable } from '../items/tools'
import { byId } from './table'

const lines = [currencies, hints, tools, usable, gifts, remedies, dishes, repairs, cards, collections].flat()

/** Its own ways come first. */
function withShops(row: ItemRow): ItemRow {
  // The set below keeps the first of equal ways: own '5,10' with shops 10 and 11 gives '5,10,11'.
  const ways = [...(row.getway?.split(',') ?? []), ...waysToBuy(row.id).map(String)]
  return ways.length ? { ...row, getway: [...new Set(ways)].join() } : row
}

/**
 * Gear skips `itemRow` but still gets its shops.
 */
export const item: Record<string, ItemRow> = byId([...lines.map(itemRow), ...gear].map(withShops))
