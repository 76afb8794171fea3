export { HeroLandBossInfoBox } from './heroLandBossInfoBox'
export { HeroLandBoxRewardPanel } from './heroLandBoxRewardPanel'
export { HeroLandMainPanel } from './heroLandMainPanel'
export { HeroLandTaskPanel } from './heroLandTaskPanel'
