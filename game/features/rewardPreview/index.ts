export { RewardPreview } from './rewardPreview'
export { RewardPreview2 } from './rewardPreview2'
