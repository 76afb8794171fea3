export { pill as default } from '../../shared/growth/rows/pill'
