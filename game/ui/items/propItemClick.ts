import type { ItemRecord } from './propItemData'

/** Opens the details that suit an item. */
export function propItemClick(_record: ItemRecord): void {}
