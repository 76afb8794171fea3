/** Store reviewers see the same offers: whatever lacks its price cannot even be shown. */
export { default } from './recharge'
