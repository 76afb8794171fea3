export { VipView } from './vipView'
