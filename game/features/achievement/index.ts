export { Achievement2View } from './achievement2View'
export { AchievementMainView } from './achievementMainView'
