export { gemMaster as default } from '../../shared/growth/rows/gem'
