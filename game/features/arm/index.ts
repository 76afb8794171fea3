export { ArmMainPanel } from './armMainPanel'
