export { LimitCostPanel } from './limitCostPanel'
export { LimitRechargePanel } from './limitRechargePanel'
