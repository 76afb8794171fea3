/*
 * Dresses the shared boot picture with the label of the loading step, and tells platform and host
 * that the start has begun. Repeated calls get the same layer and add nothing to it, until
 * removeBootView forgets it.
 */
import { externalInterface } from '../../../engine/host/capabilities'
import type { UILayer } from '../../../engine/ui/group'
import { startMaskView } from '../../../framework/net/loadingMask'
import { platformPort } from '../../../framework/runtime/platformPort'
import { removeBootPicture, showBootPicture } from './bootPicture'
import { openBootWatchdog } from './bootWatchdog'
import { newStepLabel } from './loadSteps'

let current: UILayer | null = null

/** Stands until the server list has arrived: the login's background, and under it the step under way. */
export async function showBootView(): Promise<void> {
  const layer = await showBootPicture()
  // Stands before the check, so a repeated call also starts the watchdog's time afresh.
  openBootWatchdog()
  if (layer === current) return
  current = layer
  layer.addChild(newStepLabel())
  platformPort.getPlatComp('phase')?.phase('initBegin')
  startMaskView()
  externalInterface.call('closeLoading', '')
}

export function removeBootView(): void {
  removeBootPicture()
  current = null
}
