import { openerPorts } from './ports'

/** Keeps the player waiting under the loading view until the work is done or has failed. */
export async function whileLoading<T>(work: Promise<T>, delay = 50): Promise<T> {
  const view = openerPorts.showLoading(delay)
  try {
    return await work
  } finally {
    view.dispose()
  }
}
