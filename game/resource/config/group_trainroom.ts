export { groupTrainroom as default } from '../../shared/growth/rows/groupTrainroom'
