import { EquipSlot } from '../../models/equipSlot'
import { figure, masteryFigures } from './powerTip'

/** What the power of the equipment comes from. */
export const equipFigures = () => [
  figure('main@equipFpBase', EquipSlot.getDisplayBaseFp()),
  figure('main@equipFpMaster', EquipSlot.getDisplayMasterFp()),
  figure('main@equipFpStrength', EquipSlot.getDisplayStrengthFp()),
  figure('main@equipFpEntry', EquipSlot.getDisplayEntryFp()),
  ...masteryFigures(),
]
