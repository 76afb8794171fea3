export { gem as default } from '../../shared/growth/rows/gem'
