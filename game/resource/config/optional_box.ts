export { optionalBox as default } from '../../shared/growth/rows/boxes'
