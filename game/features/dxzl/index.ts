export { SevenDayTaskAgainView } from './sevenDayTaskAgainView'
