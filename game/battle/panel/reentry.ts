import { errorHandler } from '../../../framework/net/errorHandler'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { fightClock } from '../../core/fight/fightClock'
import { isFight1GuideNext, isFight1GuidePending } from '../../core/player/guideProgress'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { disposeNull } from '../../core/view/delays'
import type { FightSnapshot } from '../../shared/fight'
import { learnWhereMapsLie } from '../../world/bosses/movedMaps'
import { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'
import { hasMoved } from './levels'
import { showScene } from './snapshot'

const nextTryMs = 500

export function socketClose(panel: FightPanel): void {
  console.log('战斗中掉线')
  panel._isCut = true
  // The player may have to answer a question over it.
  panel._levelMove = disposeNull(panel._levelMove)
  // What was asked over this line is out of date; the next one asks anew.
  panel._entries++
}

export async function socketReconnect(panel: FightPanel): Promise<void> {
  console.log('战斗中重连')
  panel._isCut = false
  const answer = await enterAgain(panel, false)
  if (answer === 'late') return
  if (!answer) {
    panel.reconnectError()
    return
  }
  if (panel._myTarget) panel.setMyTarget(0)
  // Blows that were dealt before must not play over it.
  setSessionValue('FightPanel_initTime', fightClock())
  showScene(panel, answer, false)
  if (panel.pro_hp) {
    if (panel.g_name) panel.g_name.visible = false
    panel.pro_hp.reset()
  }
  panel.autoSelectTarget()
  if (isFight1GuideNext() && getSessionValue('wait_guide_lvup') === 1) await selectForGuide(panel)
}

/** Also in the middle of a fight: quests ask for it when they miss somebody. */
export async function refreshFightPanel(panel: FightPanel): Promise<void> {
  const answer = await enterAgain(panel)
  if (!answer || answer === 'late') return
  showScene(panel, answer)
}

/**
 * Asks for the scene as it is now. Of several entries only the last one counts, and while the line is cut none does: the
 * next connection brings its own. Those answer "late".
 */
export async function enterAgain(
  panel: FightPanel,
  isFirst?: boolean,
): Promise<FightSnapshot | null | 'late'> {
  if (panel._isCut) return 'late'
  const mine = ++panel._entries
  const isWanted = () => panel.isEnter && mine === panel._entries
  const snapshot = await panel._delegate.reconnect(isFirst).catch((error) => failed(panel, error, isWanted))
  if (snapshot === 'late') return 'late'
  if (isWanted()) return snapshot
  // The server has put a player back who has left meanwhile.
  if (snapshot && !panel.isEnter && !getSessionValue('in_fight')) void panel._delegate.leave()
  return 'late'
}

/** The panel goes after a map that has changed servers as soon as it hears of it. */
async function failed(panel: FightPanel, error: unknown, isWanted: () => boolean): Promise<null | 'late'> {
  if (!isWanted()) return null
  if ((await learnWhereMapsLie(error)) && isWanted() && hasMoved(panel)) return 'late'
  if (isWanted()) errorHandler(error)
  return null
}

async function selectForGuide(panel: FightPanel): Promise<void> {
  const head = panel.getComp('guide_select_fighter')
  if (!(head instanceof FightHeadBase)) return
  const { id } = head
  if (await panel._delegate.selectTarget(id as number)) panel.setMyTarget(id)
}

export function reconnectError(panel: FightPanel): void {
  panel.leaveBattle()
  put('leave_fight', panel._fightType)
}

export function gamePause(panel: FightPanel): void {
  if (isFight1GuidePending()) return
  console.log('游戏失去焦点')
  void panel._delegate.leave()
}

export function gameResume(panel: FightPanel): void {
  if (isFight1GuidePending()) return
  if (getSocket().connected) {
    console.log('游戏恢复焦点')
    void panel.socketReconnect()
  } else void panel.delayFun(() => panel.gameResume(), nextTryMs)
}

export function onDisposeGame(panel: FightPanel): void {
  if (panel.needLeave()) void panel._delegate.leave()
}
