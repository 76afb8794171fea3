export { NewTowerDailyClearPanel } from './daily/newTowerDailyClearPanel'
export { NewTowerPanel } from './panel/newTowerPanel'
