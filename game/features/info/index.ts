export { OtherPersonPanel } from './otherPersonPanel'
