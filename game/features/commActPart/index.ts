export { CommonActivityDetailPanel } from './detail/commonActivityDetailPanel'
export { CommonActivityGiftPacksPanel } from './gifts/commonActivityGiftPacksPanel'
export { CommonActivityRankPanel } from './rank/commonActivityRankPanel'
