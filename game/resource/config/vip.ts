export { vip as default } from '../../shared/growth/rows/vip'
