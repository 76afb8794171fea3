export { EquipChangeView } from './compare/equipChangeView'
export { EquipExchangeView } from './compare/equipExchangeView'
export { EquipPanel } from './equipPanel'
export { EquipBreakPanel } from './smelting/equipBreakPanel'
