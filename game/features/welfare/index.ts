export { WelfareMainPanel } from './hub/welfareMainPanel'
