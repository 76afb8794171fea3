export { NewFriendMainPanel } from './friendsPanel'
