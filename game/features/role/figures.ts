/*
 * Builds the lines that explain a power number: the percentages of the equipment mastery, and for
 * equipment four separate parts with those percentages after them. Values are read at each call,
 * so the caller gets current ones.
 */
import { getEquipMasterPer } from '../../models/role/equipMaster'
import { EquipSlot } from '../../models/role/equipSlot'
import { type Figure, figure } from '../../ui/widgets/powerFigures'

/** What the equipment mastery adds to everything. */
export const masteryFigures = (): Figure[] =>
  (['atk', 'def', 'hp'] as const).map((key) => figure(`main@${key}`, `+${getEquipMasterPer(key)}%`))

export const equipFigures = (): Figure[] => [
  figure('main@equipFpBase', EquipSlot.getDisplayBaseFp()),
  figure('main@equipFpMaster', EquipSlot.getDisplayMasterFp()),
  figure('main@equipFpStrength', EquipSlot.getDisplayStrengthFp()),
  figure('main@equipFpEntry', EquipSlot.getDisplayEntryFp()),
  ...masteryFigures(),
]
