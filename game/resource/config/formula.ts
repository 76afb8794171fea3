export { formula as default } from '../../shared/growth/rows/formula'
