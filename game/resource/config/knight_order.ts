export { knightOrder as default } from '../../shared/growth/rows/knightOrder'
