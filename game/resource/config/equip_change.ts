export { equipChange as default } from '../../shared/growth/rows/equipChange'
