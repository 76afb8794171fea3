export { groupTaskAwards as default } from '../../shared/growth/rows/groupTask'
