/*
 * Makes the openers reachable by a global name and gives the player code two of them as ports.
 */
import { playerPorts } from '../player/ports'
import { registerGlobal } from '../util/registerGlobal'
import { OpenModule } from './openModule'

export function installOpeners(): void {
  registerGlobal('OpenModule', OpenModule)
  playerPorts.startFunGuide = (key) => void OpenModule.FunGuide(key)
  playerPorts.openRankActivity = (id) => void OpenModule.openRankActivity('info', id, true)
}
