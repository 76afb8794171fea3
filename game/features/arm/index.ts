export { ArmMainPanel } from './armMainPanel'
export { ArmBookDetailPanel } from './detail/armBookDetailPanel'
export { ArmBookGuidePanel } from './guide/armBookGuidePanel'
