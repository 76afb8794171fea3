/**
 * An item is a line in a list of this folder, by its kind. Its picture stands under its number in `resource/art/items.json`,
 * what using it does in `server/features/useItem.ts`, and a shop sells it by a line in `shared/shops.ts`.
 */

import { ItemEffectType, ItemType } from '../../itemKinds'
import type { ItemRow } from '../../tables'

export type ItemLine = [
  id: number,
  name: string,
  type: keyof typeof ItemType,
  effect: keyof typeof ItemEffectType,
  quality: number,
  desc: string,
  more?: Partial<ItemRow>,
]

/** The order in which a bag shows its kinds. */
const sortTypes: Partial<Record<keyof typeof ItemType, number>> = { consumables: 1, hecheng: 2 }

export function itemRow([id, name, type, effect, quality, desc, more]: ItemLine): ItemRow {
  return {
    id,
    name,
    desc,
    type: ItemType[type],
    effectType: ItemEffectType[effect],
    useType: type === 'consumables' ? 1 : 0,
    quality,
    sortType: sortTypes[type] ?? 3,
    icon: id,
    ...more,
  }
}
