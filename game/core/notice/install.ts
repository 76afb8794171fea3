import { unlockPorts } from '../gates/funUnlock'
import { playerPorts } from '../player/ports'
import { registerGlobal } from '../util/registerGlobal'
import { UIOpen } from '../util/uiOpen'
import { FunUnlockPanel, showUnlockBox } from './funUnlockPanel'
import { LevelUpPanel } from './levelUpPanel'
import { RedNamePanel } from './redNamePanel'

/** Gives the player's progress its boxes. */
export function installNotices(): void {
  unlockPorts.showBox = showUnlockBox
  playerPorts.showLevelUp = LevelUpPanel.show
  playerPorts.showRedName = () => UIOpen.openTopBox(RedNamePanel)
  registerGlobal('FunUnlockPanel', FunUnlockPanel)
}
