export { npcPartnerInvite as default } from '../../shared/growth/rows/partner'
