export { yaoyu as default } from '../../shared/growth/rows/yaoyu'
