export { HeroLandPanel } from './heroLandPanel'
export { PracticePanel } from './practicePanel'
export { YumenPassPanel } from './yumenPassPanel'
