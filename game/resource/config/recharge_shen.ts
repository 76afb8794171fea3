import all from './recharge'

/** What a store's reviewers see: plain ingots only. */
export default Object.fromEntries(Object.entries(all).filter(([, row]) => row.type === 1))
