export { Stage } from '../../../engine/display/stage'
export { disposeLimit, disposeLimitStep, isReloading, reload } from '../session/restart'
export { Main } from './main'
