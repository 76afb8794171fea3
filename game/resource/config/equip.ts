export { equip as default } from '../../shared/growth/rows/equip'
