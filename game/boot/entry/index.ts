export { Stage } from '../../../engine/display/stage'
export { Main } from './main'
