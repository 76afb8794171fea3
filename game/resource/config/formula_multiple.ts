export { formulaMultiple as default } from '../../shared/growth/rows/formula'
