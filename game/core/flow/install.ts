/*
 * Starts the listeners of both waiting queues and lets the player module ask whether a guide is
 * running.
 */
import { FunUnlockManager } from '../gates/funUnlock'
import { playerPorts } from '../player/ports'
import { installGameInited } from './afterGameInited'
import { installLaterAfterReward } from './laterAfterReward'

export function installFlow(): void {
  installGameInited()
  installLaterAfterReward()
  playerPorts.isUnlocking = () => FunUnlockManager.i.isGuiding()
}
