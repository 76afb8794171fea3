export { gemPosition as default } from '../../shared/growth/rows/gem'
