export { achievement as default } from '../../shared/growth/rows/achievement'
