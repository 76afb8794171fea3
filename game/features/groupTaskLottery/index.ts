export { GroupTaskLottery } from './groupTaskLottery'
