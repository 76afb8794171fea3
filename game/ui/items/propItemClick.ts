import type { ItemRecord } from './propItemData'

/** The boxes about items are full of items themselves, so they stand above the cells and put their function here. */
export const detailPorts = {
  show: (_record: ItemRecord): void => {},
}

/** Opens the details that suit an item. */
export function propItemClick(record: ItemRecord): void {
  detailPorts.show(record)
}
