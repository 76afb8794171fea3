export { contracts as default } from '../../shared/shops'
