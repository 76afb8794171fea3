/*
 * Starts the activity manager, registers two global functions and has two more run when the user's
 * level changes.
 */
import { on } from '../../../framework/runtime/events'
import { getCompleteTaskId } from '../player/completedTask'
import { reviveBossesAtLevel } from '../scenes/bosses'
import { registerGlobal } from '../util/registerGlobal'
import { checkRes } from './activityConfigs'
import { ActivityManager } from './activityManager'
import { tryOpenFundTip } from './recharge'

export function installActivities(): void {
  ActivityManager.initialize()
  registerGlobal('checkRes', checkRes)
  registerGlobal('getCompleteTaskId', getCompleteTaskId)
  // Without the wrapper, an argument of the event would be taken for `kind`.
  on('user_lv_change', () => tryOpenFundTip())
  on('user_lv_change', reviveBossesAtLevel)
}
