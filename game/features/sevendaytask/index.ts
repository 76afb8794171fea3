export { SevenDayTaskView } from './sevenDayTaskView'
