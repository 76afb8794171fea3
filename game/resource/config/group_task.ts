export { groupTask as default } from '../../shared/growth/rows/groupTask'
