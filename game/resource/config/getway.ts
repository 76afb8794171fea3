export { getway as default } from '../../shared/growth/rows/getway'
