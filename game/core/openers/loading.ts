import { onSessionEnd, whileInSession } from '../session/onSessionEnd'
import { openerPorts } from './ports'

/** Keeps the player waiting under the loading view until the work is done or has failed. */
export async function whileLoading<T>(work: Promise<T>, delay = 50): Promise<T> {
  const view = openerPorts.showLoading(delay)
  // Who leaves meanwhile takes it along.
  const leaving = onSessionEnd(() => view.dispose())
  try {
    return await whileInSession(work)
  } finally {
    leaving.dispose()
    view.dispose()
  }
}
