export { counts as default } from '../../shared/counts'
