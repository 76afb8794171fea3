export { ECookMainType } from '../../core/openers/viewTypes'
export { CookMainPanel } from './cookMainPanel'
