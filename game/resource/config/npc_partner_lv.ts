export { npcPartnerLv as default } from '../../shared/growth/rows/partner'
