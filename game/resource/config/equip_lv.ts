export { equipLv as default } from '../../shared/growth/rows/equipLv'
