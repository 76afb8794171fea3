export { DailyWelfareMainPanel } from './panel/dailyWelfareMainPanel'
