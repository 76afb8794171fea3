export { titleNew as default } from '../../shared/growth/rows/honours'
