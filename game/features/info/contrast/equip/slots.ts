/*
 * Turns a side into its equipment slots, and a position number into its name.
 */
import { tr } from '../../../../../framework/data/locale'
import { EquipSlot } from '../../../../models/role/equipSlot'
import { slotAt } from '../../shownPlayer'
import { playerAt, type Side } from '../contrastView'

/** The positions of which his record knows, whatever is worn there. */
export function getContrastSlots(side: Side): EquipSlot[] {
  const { role } = playerAt(side)
  if (!role.equip) return []
  // Positions count from 1. Where slotAt gives null or undefined, an empty array takes its place
  // and flat() removes it.
  return Array.from({ length: EquipSlot.MaxPos }, (_, at) => slotAt(role, at + 1) ?? []).flat()
}

export const positionName = (position: number): string => tr('main@equipPos').split('|')[position] ?? ''
