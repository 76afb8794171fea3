export { SettleChangeView } from './settleChangeView'
export { AudiencePropItem, PropertyAdditionItem } from './settleItems'
export { SettleRewardView } from './settleRewardView'
