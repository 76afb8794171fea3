import { getItemRow } from '../../../core/items/itemTables'
import { ArmBookPropType } from '../../../models/arm/armBookItems'
import { ArmBookModel } from '../../../models/arm/armBookModel'
import type { BookRecord } from '../../../shared/growth/holdings'
import { ItemEffectType } from '../../../shared/itemKinds'
import { PropItemSource } from '../../../ui/items/propItemData'

/** An entry of the book, its chip or its box; or what stands in somebody else's book. */
export type EntryArg = number | string | { model: ArmBookModel; sourceList: BookRecord[] }

export interface ShownEntry {
  entry: ArmBookModel
  isChip: boolean
  /** Only one's own can be changed; what is not owned yet shows as it would begin. */
  mode: 'own' | 'preview' | 'other'
  /** The weapon mastery that counts for it. */
  tier: number
}

/** Where the player looks at his own things. Without a source it is nobody's. */
const own: unknown[] = [PropItemSource.DEFAULT, PropItemSource.ARM_BOOK, PropItemSource.BAG]

export function resolveEntry(id: EntryArg, source?: PropItemSource): ShownEntry | undefined {
  if (typeof id === 'object')
    return { entry: id.model, isChip: false, mode: 'other', tier: ArmBookModel.omaster }
  const itemId = Number(id)
  const entry = ArmBookModel.get(ArmBookModel.toId(itemId) ?? inBox(itemId))
  if (!entry?.conf) return undefined
  const isChip = ArmBookModel.getPropType(itemId) === ArmBookPropType.CHIP
  const mode = own.includes(source) ? 'own' : 'preview'
  return { entry: mode === 'own' ? entry : atFirstStar(entry), isChip, mode, tier: ArmBookModel.mmaster }
}

function inBox(itemId: number): number {
  const row = getItemRow(itemId)
  return row?.effectType === ItemEffectType.qizhen ? Number(row.value) : 0
}

const atFirstStar = ({ id, p }: ArmBookModel) => ArmBookModel.create(p ? { ...p, lv: 1 } : id)
