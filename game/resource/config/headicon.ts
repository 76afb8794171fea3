export { headIcon as default } from '../../shared/growth/rows/honours'
