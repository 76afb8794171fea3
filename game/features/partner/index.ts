export { PartnerMainPanel } from './list/partnerMainPanel'
