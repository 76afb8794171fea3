/** What mini games may offer their players beside the game itself. */
export { CommonUtils } from '../commonUtils'
export { GameSettings } from '../gameSettings'
export { BannerBehavior } from './bannerBehavior'
export { HelpGameBox } from './helpGameBox'
export {
  AdvertBehavior,
  AdvertInteractive,
  Interactive,
  InteractiveBehavior,
  ShareBehavior,
  ShareInteractive,
} from './interactive'
export { InteractiveBox } from './interactiveBox'
export { MatrixGameView } from './matrixGameView'
export { RecommendGameBox } from './recommendGameBox'
