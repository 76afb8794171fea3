export { AvatarScene } from './avatarScene'
export { show } from './roleCreation'
