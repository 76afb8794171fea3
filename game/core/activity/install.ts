/*
 * Starts the activity manager, then registers two global functions and fills two of the player
 * ports.
 */
import { getCompleteTaskId } from '../player/completedTask'
import { playerPorts } from '../player/ports'
import { reviveBossesAtLevel } from '../scenes/bosses'
import { registerGlobal } from '../util/registerGlobal'
import { checkRes } from './activityConfigs'
import { ActivityManager } from './activityManager'
import { tryOpenFundTip } from './recharge'

export function installActivities(): void {
  ActivityManager.initialize()
  registerGlobal('checkRes', checkRes)
  registerGlobal('getCompleteTaskId', getCompleteTaskId)
  // The wrapper passes no kind, so the funds of all kinds on offer are considered.
  playerPorts.tryOpenFundTip = () => tryOpenFundTip()
  playerPorts.reviveBossesAtLevel = reviveBossesAtLevel
}
