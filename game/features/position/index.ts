export { PositionFullPanel } from './positionFullPanel'
