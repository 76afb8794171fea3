import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import type { FightPanel, Tap } from '../../battle/panel/fightPanel'
import { screens } from '../../core/session/screens'

/** Whoever may not pass a door tries it all the same. */
export const isKnock = ({ _delegate }: FightPanel, [id, sceneId]: Tap): boolean =>
  id === -1 && _delegate.isOut() && sceneId === _delegate.sceneId()

/** At some doors luck decides: one slips in, or the house is on its guard. */
export async function knock(panel: FightPanel): Promise<void> {
  const { _delegate: delegate } = panel
  const { cId } = delegate
  if (delegate.cding(cId + 1)) return
  try {
    const reply = (await delegate.selectTarget(-1, true)) as { success?: number } | undefined
    if (!reply || !panel.isEnter || delegate.cId !== cId) return
    const isIn = reply.success === 1
    if (isIn) put('fight_switch_scene')
    if (isIn) screens.tellSuccess(tr('main@gyzTip1'))
    else screens.tooltip(tr('main@gyzTip2'))
  } catch (error) {
    errorHandler(error)
  }
}
