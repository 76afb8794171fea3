import * as activities from '../core/activity/activityList'
import * as activityTables from '../core/activity/activityTables'
import { getActBuyTable, getActFunKey } from '../core/activity/eventCatalogue'
import * as recharge from '../core/activity/recharge'
import { setPropertyOpts } from '../core/attributes/propertyRows'
import * as sounds from '../core/audio/sounds'
import { runAfterGameInited } from '../core/flow/afterGameInited'
import { laterAfterReward } from '../core/flow/laterAfterReward'
import * as itemDesc from '../core/items/itemDesc'
import * as itemIcons from '../core/items/itemIcons'
import * as itemKinds from '../core/items/itemKinds'
import * as pills from '../core/items/pills'
import * as rewards from '../core/items/rewards'
import { getCompleteTaskId } from '../core/player/completedTask'
import * as killTitle from '../core/player/killTitle'
import * as players from '../core/player/players'
import * as relations from '../core/player/relations'
import * as sectPosition from '../core/player/sectPosition'
import * as bosses from '../core/scenes/bosses'
import * as redTips from '../core/scenes/redTips'
import * as sceneKeys from '../core/scenes/sceneKeys'
import * as sceneNames from '../core/scenes/sceneNames'
import { isInExcludedHour } from '../core/time/excludedHour'
import * as lists from '../core/util/lists'
import * as delays from '../core/view/delays'
import * as heads from '../core/view/heads'
import * as layout from '../core/view/layout'
import * as loading from '../core/view/loading'
import * as platform from '../core/view/platform'
import * as richText from '../core/view/richText'
import { capitalize, percentText } from '../core/view/wording'
import * as armView from './items/armView'
import { closeAllPanels, isTopViewOf } from './views/topView'
import * as headLayers from './widgets/headLayers'
import * as movies from './widgets/movies'
import * as pressScale from './widgets/pressScale'

/** The helpers of all views under one name, for bundles that look them up. Code of the client imports what it uses. */
export const GameUtils = {
  ...layout,
  closeAllPanels,
  isTopViewOf,
  ...pressScale,
  ...headLayers,
  ...movies,
  ...richText,
  ...delays,
  runAfterGameInited,
  laterAfterReward,
  ...loading,
  ...platform,
  ...lists,
  capitalize,
  percentText,
  ...heads,
  ...players,
  ...relations,
  ...killTitle,
  ...sectPosition,
  ...sounds,
  ...rewards,
  ...itemKinds,
  ...itemIcons,
  ...itemDesc,
  ...pills,
  ...armView,
  setPropertyOpts,
  ...activities,
  ...activityTables,
  getActFunKey,
  getActBuyTable,
  ...recharge,
  ...sceneKeys,
  ...sceneNames,
  ...bosses,
  ...redTips,
  getCompleteTaskId,
  isInExcludedHour,
}
