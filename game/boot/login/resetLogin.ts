/*
 * Clears what a session leaves in the login, the session manager and the cross-server sockets.
 */
import { getLocalStorage } from '../../../framework/runtime/storage'
import { resetSessionValues } from '../../core/session/sessionValues'
import { forgetEnterData } from '../enter/enterData'
import { closeCrossSockets, disposeCrossSockets, setCrossAutoConnect } from '../session/crossServer'
import { SessionManager } from '../session/sessionManager'
import { stopCreateSync } from './roleCreation'

/** Undoes a session, so that the next login finds nothing of it. */
export function resetLogin(forget = false): void {
  // If a player leaves during role creation, its 30-second interval would otherwise go on sending
  // `u.c` over the next player's socket.
  stopCreateSync()
  forgetEnterData()
  getLocalStorage().setPrefix('celtis')
  SessionManager.inst.reset(forget)
  setCrossAutoConnect(false)
  closeCrossSockets()
  disposeCrossSockets()
  resetSessionValues()
}
