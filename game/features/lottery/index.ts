export { LotteryPanel } from './lotteryPanel'
