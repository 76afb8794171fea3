import { put } from '../../../framework/runtime/events'
import { enterAgain } from '../../battle/panel/reentry'
import { showScene } from '../../battle/panel/snapshot'
import { setSessionValue } from '../../core/session/sessionValues'
import { disposeNull } from '../../core/view/delays'
import { lockTouch } from '../../ui/views/touchLock'
import { groupSceneDelegate as delegate } from '../../world/delegates/groupSceneDelegate'
import { isLeaveLocked, showLeaveLockTip } from '../../world/router/leaveLocks'
import type { SectLevels } from './sectLevels'

/**
 * Through the gate, or out of it. The player leaves one level and enters the other; where he is not let in he comes back
 * to the former. Whatever fails or is cut off, the delegate names the level that the server will put him on.
 */
export async function switchLevel(panel: SectLevels): Promise<void> {
  if (isLeaveLocked()) {
    showLeaveLockTip()
    return
  }
  if (panel._levelMove || delegate.cding(delegate.getSwitchId())) return
  const wasInner = delegate.isIn()
  panel._enterTipTime.clear()
  const unlock = lockTouch()
  const mine = {
    dispose() {
      unlock()
      setSessionValue('switch_scene', 0)
    },
  }
  const isOn = () => panel._levelMove === mine
  const end = () => {
    if (isOn()) panel._levelMove = disposeNull(panel._levelMove)
  }
  panel._levelMove = mine
  setSessionValue('switch_scene', 1)
  panel.showWays(false)
  try {
    await delegate.leave()
  } catch {
    end()
    if (panel.isEnter) panel.forceLeave()
    return
  }
  if (!panel.isEnter) return
  if (!isOn()) {
    // The line was cut, and the next one has brought him back to where this may just have taken him away.
    void panel.refreshFightPanel()
    return
  }
  panel.juexueEnd('atk&def')
  panel._mijiDelegate?.miJiEnd()
  delegate.setIsIn(!wasInner)
  const answer = await enterAgain(panel)
  if (answer && answer !== 'late' && isOn()) {
    put('map_cd_change', delegate.cId, 0)
    // Whoever comes during the slide belongs to the new level, and shows with it.
    panel._data = answer
    panel._hasInitView = false
    panel.slideTo(!wasInner, () => {
      if (!isOn()) return
      end()
      showScene(panel, answer)
    })
    return
  }
  end()
  // Another entry brings the level, or nobody waits for it any more.
  if (answer) return
  delegate.setIsIn(wasInner)
  await panel.socketReconnect()
}
