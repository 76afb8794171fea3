export { level as default } from '../../shared/growth/rows/level'
