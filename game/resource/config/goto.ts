export { gotoTable as default } from '../../shared/growth/rows/goto'
