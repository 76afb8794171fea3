export { param as default } from '../../shared/growth/rows/param'
