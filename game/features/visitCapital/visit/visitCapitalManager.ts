import { on, put } from '../../../../framework/runtime/events'
import { UIEvents } from '../../../core/const/events'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { isOver } from '../../../core/time/gameDay'
import { visit } from '../../../scenes/cross/crossPanel'
import { type PalaceKind, stageOf } from '../../../shared/events/palace'
import { VisitCapitalIdentityPanel } from '../disguise/visitCapitalIdentityPanel'
import { boards } from '../stage/boardDelegates'
import { stagePanels } from '../stage/stagePanels'
import { VisitCapitalData } from './visitCapitalData'
import { VisitCapitalMainPanel } from './visitCapitalMainPanel'
import { jumpto, leaveVisit, upkeep } from './ways'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** Gives the visit up, wherever its player stands. */
    on_leave_visitCapital: true
  }
}

/** The ways into the palace. */
export const VisitCapitalManager = {
  jumpto,
  onLeave: leaveVisit,
  onExit: () => upkeep.onExit(),

  /** Where the player is with his visit: of the kind that is named, or the last one again. */
  async begin(kind?: PalaceKind): Promise<void> {
    const data = VisitCapitalData.Instance
    if (kind) data.actType = kind
    upkeep.init()
    if (!(await whileInSession(data.getInitData())) || !(await whileInSession(data.visits.refresh()))) return
    data.curLv = data.record?.level ?? data.curLv
    const { expire = 0, progress = 0 } = data.actData
    if (isOver(expire)) VisitCapitalMainPanel.show()
    else if (progress) await jumpto(progress)
    else VisitCapitalIdentityPanel.show()
  },

  /** Into a stage, once its player stands nowhere else. */
  async enter(id: string | number): Promise<void> {
    const { actType, serverData } = VisitCapitalData.Instance
    const cId = Number(id)
    const stage = stageOf(actType, cId)
    if (!stage) return
    const groupId = serverData?.l[cId]?.gId ?? 0
    const entered = () => put(UIEvents.unselect_menu_enter_fight, false, 'visitCapital')
    await visit(stagePanels[stage], boards[actType], { cId, groupId }, entered)
  },
}

on('on_leave_visitCapital', leaveVisit)
