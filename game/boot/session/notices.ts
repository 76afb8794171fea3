import { getLocaleType } from '../../../framework/data/locale'
import { request } from '../../../framework/net/request'
import { LoginStatEvent } from '../../core/report/statEvents'
import { statEvent } from '../../core/report/statReport'
import { centrePath } from '../../core/session/platformGroups'
import { sessionPorts } from './ports'
import { type Notices, SessionManager } from './sessionManager'

/** Fetches the announcements. Without them the login goes on, so this never fails. */
export async function fetchNotices(report: boolean): Promise<void> {
  let notices: Notices | undefined
  let type: number = LoginStatEvent.gongao1Suc
  try {
    const url = SessionManager.inst.getUrl(centrePath('center/gongGaoList'))
    notices = (await request({ url, query: { locate: getLocaleType() } })).gonggao
  } catch {
    type = LoginStatEvent.gongao1Fail
  }
  SessionManager.gonggao = notices ?? { l: [], ver: 0 }
  if (report) statEvent({ type })
}

export function showNotices(): void {
  if (SessionManager.gonggao.l.length) sessionPorts.showNotices()
}
