export { NewRankPanel } from './newRankPanel'
