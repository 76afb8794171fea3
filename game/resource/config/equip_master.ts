export { equipMaster as default } from '../../shared/growth/rows/equipMaster'
