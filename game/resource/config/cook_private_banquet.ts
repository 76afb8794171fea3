export { cookPrivateBanquet as default } from '../../shared/growth/rows/people'
