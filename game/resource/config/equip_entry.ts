export { equipEntry as default } from '../../shared/growth/rows/equipEntry'
