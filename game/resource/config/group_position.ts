export { groupPosition as default } from '../../shared/growth/rows/groupPosition'
