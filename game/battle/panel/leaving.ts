/*
 * Takes the player out of a fight and decides whether the server must be told first. onBack is the
 * common way out, for clicks as well as for forceLeave; it deals with pending results and a fallen
 * player before it calls leave, which ends in panel.leaveBattle. The return value of onBack tells
 * whether the departure went ahead; false means the scene stays. Apart from that, meLockInfo
 * counts down on the back button the seconds the player is still held.
 */
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { kindOf } from '../../core/fight/fightKinds'
import { getUserField } from '../../core/player/userField'
import { setSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { FightType } from '../../shared/fight'
import { isResGroupFree } from '../../ui/memory/resourceRelease'
import { getLeaveLockLeft } from '../../world/router/leaveLocks'
import type { FightPanel } from './fightPanel'

/** Whether the server still believes the player to be here. */
export function needLeave(panel: FightPanel): boolean {
  const { _fightType: type, _delegate: delegate, my } = panel
  // The order matters: these kinds report the departure even without a connection, while the tests
  // after the next line need one.
  if (kindOf(type).tellsLeaving) return true
  if (!getSocket().connected) return false
  if (panel.canReborn()) return !delegate.isReplay()
  if (type === FightType.dailyBoss) return true
  // The head knows the latest hp; before it is filled the entry record serves, and with neither
  // the player counts as dead.
  const isAlive = (my?.getUserInfo?.hp ?? panel._meInfo?.hp ?? 0) > 0
  return !delegate.isReplay() && isAlive && !panel._meDie
}

export function onBack(panel: FightPanel, clicked: boolean, jump: boolean): boolean {
  if (!panel.isEnter) {
    console.log('已经离开了')
    return true
  }
  // Holds only for this departure; the later call takes it back.
  setSessionValue('autoJump', jump)
  callLaterTwice(() => setSessionValue('autoJump', false))
  if (clicked && panel.gameOver.length) {
    // Relies on delayOver taking entries out of gameOver, or the loop would not end.
    while (panel.gameOver.length) panel.delayOver()
    // The results stand over the scene; the next tap leaves.
    if (!panel.playerFightScene()) return false
    leave(panel, jump)
  } else if (clicked && panel._meDie) {
    // A fallen player's click is handed to meDrop and does not leave.
    panel.meDrop()
    return false
  } else {
    leave(panel, jump)
    if (getSocket().connected) put('leave_fight', panel._fightType)
  }
  return true
}

function leave(panel: FightPanel, jump: boolean): void {
  const go = () => panel.leaveBattle(jump)
  // A refused or failed request leads out just as a successful one does, so the player is not kept
  // in the scene.
  if (panel.needLeave()) panel._delegate.leave().then(go, go)
  else go()
}

export function forceLeave(panel: FightPanel, jump: boolean): void {
  if (!isResGroupFree('jiesuan')) put('remove_fightresult')
  // Passing false for clicked skips the branches for results and for the fallen, either of which
  // could keep the scene open.
  panel.onBack(false, false, jump)
}

/** Boxes that make no sense without the fight. */
const boxes = ['FightResult', 'FriendInvitePanel', 'SetPanel', 'ConfirmSkin', 'CommonBuyCountPanel']

/** The home takes the scene away, and leads the player to where its kind of fights begins. */
export function leaveBattle1(panel: FightPanel, jump: boolean): void {
  // Other fights just lose their panel; closing boxes and sending exit_wb_fight is for boss
  // fights.
  if (!panel.isBossFight()) {
    UI.remove(panel)
    return
  }
  for (const box of boxes) UI.remove(box)
  put('exit_wb_fight', jump)
  setSessionValue('toUpAfterKilled', false)
}

/** How long the player must still stay, on the button that leads out. */
export function meLockInfo(panel: FightPanel): void {
  // Called again, it replaces the running countdown, so two never write to the same button.
  panel._lockTick = disposeNull(panel._lockTick)
  const button = panel.btn_back
  if (!button) return
  const show = () => {
    const left = secondsLocked()
    button.label = left > 0 ? `(${left}s)` : ''
    if (left <= 0) panel._lockTick = disposeNull(panel._lockTick)
  }
  // The timer is stored before the first show, so that show can end it at once when nothing holds
  // the player.
  panel._lockTick = setInterval(show, null, 1000)
  show()
}

function secondsLocked(): number {
  // A running bounty goes first: expire 1060 at server time 1000 gives (60s). Once it is over, the
  // leave lock counts.
  const hunted = (getUserField('bounty')?.expire ?? 0) - serverNow()
  return hunted > 0 ? hunted : getLeaveLockLeft()
}

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    exit_wb_fight: true
    remove_fightresult: true
  }
}
