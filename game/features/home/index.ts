export { HomePanel } from './homePanel'
