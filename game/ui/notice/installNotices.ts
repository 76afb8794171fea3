/*
 * Plugs the boxes of this folder into the ports through which the core reports unlocked functions,
 * gained levels and red names.
 */
import { levelUpPort } from '../../core/flow/levelUps'
import { unlockPorts } from '../../core/gates/funUnlock'
import { playerPorts } from '../../core/player/playerPorts'
import { registerGlobal } from '../../core/util/registerGlobal'
import { UIOpen } from '../views/uiOpen'
import { FunUnlockPanel, showUnlockBox } from './funUnlockPanel'
import { LevelUpPanel } from './levelUpPanel'
import { RedNamePanel } from './redNamePanel'

/** Gives the player's progress its boxes. */
export function installNotices(): void {
  unlockPorts.showBox = showUnlockBox
  levelUpPort.open = (before, after, closed) => {
    // `closed` hangs on the exit of the box, so it does not matter whether a tap or other code
    // removed it.
    UIOpen.openBox(new LevelUpPanel(), before, after).exit(closed)
  }
  playerPorts.showRedName = () => UIOpen.openTopBox(RedNamePanel)
  registerGlobal('FunUnlockPanel', FunUnlockPanel)
}
