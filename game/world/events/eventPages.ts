import { errorHandler } from '../../../framework/net/errorHandler'
import type { Disposable } from '../../../framework/runtime/disposable'
import { checkRes } from '../../core/activity/activityConfigs'
import { getRankTables } from '../../core/activity/eventPages'
import { bundleLoader } from '../../core/openers/bundles'
import { openerPorts } from '../../core/openers/openerPorts'
import { OpenModule } from '../../core/openers/openModule'
import { callLaterTwice } from '../../core/view/delays'
import { withLoading } from '../../ui/loading/withLoading'

const BUNDLE = 'commActPart'

/** What can be won in an event, or its packs, as the design of its round has them. */
export async function openEventPage(kind: 'detail' | 'gift', activity: string): Promise<void> {
  try {
    bundleLoader(BUNDLE)
    // What was bought in the tomb only its own feature can tell.
    const feature = activity === 'tomb' && bundleLoader('tomb')()
    await withLoading(Promise.all([feature, ...getRankTables(activity).map(checkRes)]))
    await OpenModule.openCommActPart(kind, activity)
  } catch (error) {
    errorHandler(error)
  }
}

/** Whoever comes to an event for the first time sees by itself what can be won there. */
export function showDetailOnce(seen: { isOpenDetail: boolean }, activity: string): Disposable[] {
  if (!seen.isOpenDetail || !openerPorts.findBundle(BUNDLE)) return []
  seen.isOpenDetail = false
  return [callLaterTwice(() => void openEventPage('detail', activity))]
}
