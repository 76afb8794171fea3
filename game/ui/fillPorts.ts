/*
 * Hands functions of the views to the ports through which core and model code calls them, so that
 * those modules need not import the views. It all happens as the module loads: importing it once
 * is enough, and a port holds its view's function only from then on. Some functions are handed
 * over as they are; others are wrapped to fit what the port's caller passes.
 */
import { activityPorts } from '../core/activity/activityPorts'
import { levelUpPort } from '../core/flow/levelUps'
import { talks } from '../core/flow/talks'
import { unlockPorts } from '../core/gates/funUnlock'
import { itemPorts } from '../core/items/itemPorts'
import { openerPorts } from '../core/openers/openerPorts'
import { playerPorts } from '../core/player/playerPorts'
import { viewPorts } from '../core/view/viewPorts'
import { modelPorts } from '../models/modelPorts'
import { showCostume, showItemDetails } from './details/itemDetails'
import { gGotoAllEnd } from './gotoPointer/gotoPointer'
import { FlyPropItem } from './items/flyPropItem'
import { detailPorts } from './items/propItemClick'
import { addTapTip } from './items/tapTips'
import { showUnlockBox } from './notice/funUnlockPanel'
import { LevelUpPanel } from './notice/levelUpPanel'
import { RedNamePanel } from './notice/redNamePanel'
import { composeAvatar } from './people/composeAvatar'
import { setNpcFigure, setRoleFigure } from './people/roleFigure'
import { CommonRewardPanel } from './rewards/commonRewardPanel'
import { CommonBuyCountPanel } from './shop/commonBuyCountPanel'
import { plotToNpc } from './talk/plot'
import { closeTalk } from './talk/talkPanel'
import { UIOpen } from './views/uiOpen'

// What services ask of the views that come with the home.
unlockPorts.showBox = showUnlockBox
levelUpPort.endPointing = gGotoAllEnd
// The caller's callback is tied to the panel's exit, not to its opening.
levelUpPort.open = (before, after, closed) => {
  UIOpen.openBox(new LevelUpPanel(), before, after).exit(closed)
}
modelPorts.showWon = (awards) => FlyPropItem.show(awards)
// The promise is dropped: whoever shows rewards does not wait for the panel.
modelPorts.showRewards = (awards) => void CommonRewardPanel.show(awards)
playerPorts.showRedName = () => UIOpen.openTopBox(RedNamePanel)
itemPorts.addTapTip = addTapTip
// The port's type says which boss fights are meant and goes in as val; the panel's own type is
// fixed.
activityPorts.buyBossFights = (type) => void CommonBuyCountPanel.show({ type: 'dailyboss', val: type })
viewPorts.composeAvatar = composeAvatar
viewPorts.setRoleFigure = setRoleFigure
viewPorts.setNpcFigure = setNpcFigure
// The flying item of showWon again, given a name in place of awards.
itemPorts.showFlyingText = (name) => FlyPropItem.show({ custom: true, name })
detailPorts.show = showItemDetails
openerPorts.showCostume = showCostume
talks.plot = plotToNpc
// Wrapped, so that nothing a caller passes reaches closeTalk.
talks.close = () => closeTalk()
