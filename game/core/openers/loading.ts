import { isInSession, onSessionEnd, whileInSession } from '../session/onSessionEnd'
import { openerPorts } from './openerPorts'

/** Keeps the player waiting under the loading view until the work is done or has failed. */
export function whileLoading<T>(work: Promise<T>, delay = 50, period = 1000): Promise<T> {
  if (isInSession()) waitUnderView(work, delay, period)
  return whileInSession(work)
}

/** Who leaves meanwhile takes the view along. */
function waitUnderView(work: Promise<unknown>, delay: number, period: number): void {
  const view = openerPorts.showLoading(delay, period)
  const close = () => {
    leaving.dispose()
    view.dispose()
  }
  const leaving = onSessionEnd(close)
  work.then(close, close)
}
