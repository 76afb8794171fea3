export { token as default } from '../../shared/growth/rows/token'
