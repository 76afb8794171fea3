import { tableRows } from '../tableRows'

/** What an item is for the book: an entry, the chip of one, or nothing. */
export enum ArmBookPropType {
  FULL = 0,
  CHIP = 1,
  OTHER = 2,
}

interface BookItem {
  type: ArmBookPropType
  entry: number
}

let items: Map<number, BookItem> | null = null

/** The entry that an item is or is a chip of. Item cells ask this of everything they show. */
export function bookItem(itemId: number): BookItem | undefined {
  if (!items) {
    const ids = tableRows.ids('booty')
    // Before its table has come nothing is settled.
    if (!ids.length) return undefined
    items = new Map()
    for (const { id, lv } of ids.map((id) => tableRows.row('booty', id)!)) {
      items.set(id, { type: ArmBookPropType.FULL, entry: id })
      if (lv[0]) items.set(lv[0].need, { type: ArmBookPropType.CHIP, entry: id })
    }
  }
  return items.get(Number(itemId))
}
