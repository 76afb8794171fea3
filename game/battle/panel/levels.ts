import { tween } from '../../../engine/time/tween'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { singleton } from '../../../framework/runtime/singleton'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { isReply } from '../../core/net/requests'
import { UserInfoService } from '../../core/player/userInfoService'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat, statClick } from '../../core/report/statReport'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { disposeNull } from '../../core/view/delays'
import { FightHeadType, FightType } from '../../shared/fight'
import { withCloudLoading } from '../../ui/loading/withLoading'
import { lockTouch } from '../../ui/views/touchLock'
import { isCrossMission } from '../../world/bosses/crossHosting'
import { jumpTo } from '../../world/router/jumpTo'
import { isLeaveLocked, showLeaveLockTip } from '../../world/router/leaveLocks'
import { offerEntryTip } from '../overlays/entryTips'
import { showMapTitle } from '../overlays/mapTitle'
import type { FightPanel } from './fightPanel'
import { enterAgain } from './reentry'
import { showScene } from './snapshot'

// The other level of the map

const moveMs = 1000

/** Leaves one level, moves the view, enters the other. Whatever fails or is cut off, the touches come back. */
export async function switchScene(panel: FightPanel): Promise<void> {
  const { _delegate: delegate } = panel
  if (isLeaveLocked()) {
    delegate.target = undefined
    showLeaveLockTip()
    return
  }
  if (!delegate.isMoveScene || panel._levelMove) return
  const level = delegate.getSwitchId()
  if (!delegate.target && delegate.cding(level)) return
  const mine = { dispose: () => setSessionValue('switch_scene', 0) }
  panel._levelMove = mine
  setSessionValue('switch_scene', 1)
  panel.juexueEnd('atk&def')
  panel._mijiDelegate?.miJiEnd()
  panel.disposeHandlePickCrossThread()
  try {
    const former = delegate.cId
    const reply = await delegate.leave(false)
    if (!panel.isEnter) return
    if (panel._fightType === FightType.worldboss && isReply(reply))
      put('map_cd_change', former, reply.cd ?? 0)
    moveTo(panel, level)
  } catch {
    panel._levelMove = disposeNull(panel._levelMove)
    panel.forceLeave()
  }
}

function moveTo(panel: FightPanel, level: number): void {
  const { _delegate: delegate, moveContainer } = panel
  if (panel.pro_hp) panel.pro_hp.fightKey = ''
  delegate.cId = level
  panel.refreshBg()
  const unlock = lockTouch()
  panel._levelMove = {
    dispose() {
      setSessionValue('switch_scene', 0)
      unlock()
      showFixedGroups(panel, true)
    },
  }
  showFixedGroups(panel, false)
  const arrive = () => panel.switchDone()
  if (moveContainer) tween(moveContainer).to({ y: panel.initMoveContainer() }, moveMs).call(arrive)
  else arrive()
}

/** What lies outside the moving part would stand still over it. */
function showFixedGroups({ grp_plotContainer, grp_hpContainer }: FightPanel, shown: boolean): void {
  for (const group of [grp_plotContainer, grp_hpContainer]) if (group) group.visible = shown
}

export async function switchDone(panel: FightPanel): Promise<void> {
  panel._enterTipTime.clear()
  setSessionValue('switch_scene', 0)
  const answer = await enterAgain(panel, true)
  panel._levelMove = disposeNull(panel._levelMove)
  // Another entry under way brings the level.
  if (answer === 'late') return
  if (answer) showScene(panel, answer)
  else panel.forceLeave()
}

// Arrival

const firstMap = 201

export function mapEnterEffect(panel: FightPanel): void {
  const { _delegate: delegate, _fightType: type, _meInfo: own } = panel
  if (type === FightType.worldboss) {
    statClick(delegate.cId)
    if (delegate.cId === firstMap) spotStat({ type: SpotStatEvent.gusu })
  }
  if (!UI.getUIComponentAll(ComponentType.Box).length) showMapTitle(delegate.name(true))
  if (own && singleton(UserInfoService).groupTop === 1 && type !== FightType.visitCapital)
    offerEntryTip(panel._enterTipTime, own)
}

const lockMs = 1000
/** So long the clouds wait for a place that the player cannot get out of. */
const patienceMs = 10_000

/** Whether another server has taken the map over, or given it back. */
export function hasMoved({ _delegate: delegate }: FightPanel): boolean {
  const mission = getConfig('mission_json', delegate.cId)
  return !!mission && isCrossMission(mission) !== delegate.isCross()
}

/** Another server took the map over, or gave it back: the player goes there, as soon as no fight holds him. */
export function onMissionCrossChange(panel: FightPanel): void {
  const { _delegate: delegate } = panel
  const mission = getConfig('mission_json', delegate.cId)
  if (!mission || !hasMoved(panel)) return
  if (isLeaveLocked()) {
    void panel.delayFun(() => panel.onMissionCrossChange(), lockMs)
    return
  }
  const region = getConfig('mission_region_json', mission.groupId)
  const outer = (delegate.isIn() && region?.missionId[0]?.missionId) || delegate.cId
  screens.tooltip(tr(delegate.isCross() ? 'main@crossMissionClose' : 'main@crossMissionOpen'))
  void withCloudLoading(functions.within(jumpTo(`main_${outer}`), patienceMs))
}

// Peace

const peaceMs = 3000
/** So many log pushes a fallen player is seen lying there. */
const graceTicks = 5

/** Three seconds without a blow: nobody fights anybody any more. */
export function checkScene(panel: FightPanel): void {
  panel._fixScene?.dispose()
  panel._fixScene = setTimeout(() => makePeace(panel), null, peaceMs)
}

function makePeace(panel: FightPanel): void {
  panel._tick += graceTicks
  for (const head of panel.monsterList)
    if (head.getUserInfo?.type === FightHeadType.Boss) panel.setOwner(head, null)
  for (const role of panel._data.ms) role.target = 0
  panel.clearAtk()
  panel.checkDie()
  panel.onTick()
}
