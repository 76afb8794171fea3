export { fashion as default } from '../../shared/growth/rows/fashion'
