import * as activities from './activity/activityList'
import * as activityTables from './activity/activityTables'
import * as recharge from './activity/recharge'
import { setPropertyOpts } from './attributes/propertyRows'
import * as sounds from './audio/sounds'
import { runAfterGameInited } from './flow/afterGameInited'
import { laterAfterReward } from './flow/laterAfterReward'
import * as armView from './items/armView'
import * as itemDesc from './items/itemDesc'
import * as itemIcons from './items/itemIcons'
import * as itemKinds from './items/itemKinds'
import * as pills from './items/pills'
import * as rewards from './items/rewards'
import { getCompleteTaskId } from './player/completedTask'
import * as killTitle from './player/killTitle'
import * as players from './player/players'
import * as relations from './player/relations'
import * as sectPosition from './player/sectPosition'
import * as bosses from './scenes/bosses'
import * as redTips from './scenes/redTips'
import * as sceneKeys from './scenes/sceneKeys'
import * as sceneNames from './scenes/sceneNames'
import { isInExcludedHour } from './time/excludedHour'
import * as delays from './view/delays'
import * as headLayers from './view/headLayers'
import * as heads from './view/heads'
import * as layout from './view/layout'
import * as loading from './view/loading'
import * as movies from './view/movies'
import * as platform from './view/platform'
import * as pressScale from './view/pressScale'
import * as richText from './view/richText'
import * as small from './view/small'
import { closeAllPanels, isTopViewOf } from './view/topView'

/** The helpers of all views under one name, for bundles that look them up. Code of the client imports what it uses. */
export const GameUtils = {
  ...{ ...layout, closeAllPanels, isTopViewOf, ...pressScale, ...headLayers, ...movies },
  ...{ ...richText, ...delays, runAfterGameInited, laterAfterReward, ...loading, ...platform, ...small },
  ...{ ...heads, ...players, ...relations, ...killTitle, ...sectPosition, ...sounds },
  ...{ ...rewards, ...itemKinds, ...itemIcons, ...itemDesc, ...pills, ...armView, setPropertyOpts },
  ...{ ...activities, ...activityTables, ...recharge, ...sceneKeys, ...sceneNames, ...bosses, ...redTips },
  ...{ getCompleteTaskId, isInExcludedHour },
}
