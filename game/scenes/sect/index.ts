export { groupSceneDelegate } from '../../world/delegates/groupSceneDelegate'
export { GroupPanel } from './groupPanel'
