export { FundMainPanel } from './fundMainPanel'
export { FundTipPanel } from './fundTipPanel'
