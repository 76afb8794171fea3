export { RechargePanel } from './shop/rechargePanel'
