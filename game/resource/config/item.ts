export { item as default } from '../../shared/growth/rows/item'
