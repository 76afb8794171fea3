export { sevendayTask as default } from '../../shared/growth/rows/sevendayTask'
