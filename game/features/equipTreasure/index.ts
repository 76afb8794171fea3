export { EquipTreasurePanel } from './equipTreasurePanel'
