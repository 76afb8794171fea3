/*
 * Connects the ports that ask for unlock, level-up and red-name boxes to the panels that show
 * them; until installNotices has run, those ports do not reach these panels.
 */
import { unlockPorts } from '../gates/funUnlock'
import { playerPorts } from '../player/ports'
import { registerGlobal } from '../util/registerGlobal'
import { UIOpen } from '../util/uiOpen'
import { FunUnlockPanel, showUnlockBox } from './funUnlockPanel'
import { LevelUpPanel } from './levelUpPanel'
import { levelUpPort } from './levelUps'
import { RedNamePanel } from './redNamePanel'

/** Gives the player's progress its boxes. */
export function installNotices(): void {
  unlockPorts.showBox = showUnlockBox
  levelUpPort.open = (before, after, closed) => {
    // closed hangs on the box's exit, so it runs on closing, not on opening.
    UIOpen.openBox(new LevelUpPanel(), before, after).exit(closed)
  }
  playerPorts.showLevelUp = LevelUpPanel.show
  playerPorts.showRedName = () => UIOpen.openTopBox(RedNamePanel)
  registerGlobal('FunUnlockPanel', FunUnlockPanel)
}
