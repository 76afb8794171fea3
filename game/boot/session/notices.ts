import { getLocaleType } from '../../../framework/data/locale'
import { request } from '../../../framework/net/request'
import { functions } from '../../../framework/runtime/functions'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { centrePath } from '../../core/session/platformGroups'
import { type Notices, SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'

/** Nobody waits longer for news than for the game. */
const patienceMs = 8000

/** Fetches the announcements. Without them the login goes on, so this never fails. */
export async function fetchNotices(report: boolean): Promise<void> {
  let notices: Partial<Notices> | undefined
  let type: number = LoginStatEvent.gongao1Suc
  try {
    const url = SessionManager.inst.getUrl(centrePath('center/gongGaoList'))
    // No spinner may stand over the login when nobody waits for it any more.
    const asked = request({ url, query: { locate: getLocaleType() } }, { mask: false })
    const reply = await functions.within(asked, patienceMs)
    if (!reply) throw new Error('timeout')
    notices = reply.gonggao
  } catch {
    type = LoginStatEvent.gongao1Fail
  }
  SessionManager.gonggao = { l: notices?.l ?? [], ver: notices?.ver ?? 0 }
  if (report) statEvent({ type })
}

export function showNotices(): void {
  if (SessionManager.gonggao.l.length) sessionPorts.showNotices()
}
