import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { PropId } from '../../shared/propIds'
import type { ItemRow } from '../../shared/tables'
import { itemPorts } from './itemPorts'
import { getItemRow } from './itemTables'

/** Used up by features of their own. */
const usedElsewhere = new Set<number>([
  PropId.rebornItem,
  PropId.yirong,
  PropId.dailyBossItem,
  PropId.inspireItem,
])
const unusableEffects = new Set<number>([ItemEffectType.noUseBag, ItemEffectType.naijiu, 5, 6, 7, 25])

/** Offers "use" in the bag. */
export function isUsableConsumable(item: number | ItemRow): boolean {
  const row = typeof item === 'number' ? getItemRow(item) : item
  return (
    row?.type === ItemType.consumables && !unusableEffects.has(row.effectType) && !usedElsewhere.has(row.id)
  )
}

export function isPillItem({ type, effectType }: ItemRow): boolean {
  return type === ItemType.consumables && effectType === ItemEffectType.danyao
}

/** A treasure for the divine weapon's collection. */
export function isArmBookItem({ type, value }: ItemRow): boolean {
  return type === ItemType.consumables && itemPorts.isTreasure(Number(value))
}

const gradeIcons: Record<number, number | undefined> = { 1: 10, 2: 8, 3: 6, 4: 4 }

/** The number of a secret manual's picture. */
export function getMijiGradeIcon(grade: number): number {
  return gradeIcons[grade] ?? 1
}
