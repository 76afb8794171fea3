export { BagMainPanel } from './bagMainPanel'
export { BagGetWayBox } from './getWays/bagGetWayBox'
export { BagDetailBox } from './item/bagDetailBox'
