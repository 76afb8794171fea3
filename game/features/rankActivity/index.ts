export { NewRankActivityPanel } from './list/newRankActivityPanel'
export { NewRushTopMainPanel } from './panel/newRushTopMainPanel'
