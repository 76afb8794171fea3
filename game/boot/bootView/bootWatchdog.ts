import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { setTimeout } from '../../../framework/runtime/timers'
import { session } from '../../core/session/currentSession'
import { askRetry } from '../entry/askRetry'

const patienceMs = 30_000
const words = 'common@disconnect'

let watchdog: Disposable | null = null

/** Nothing on the boot view can be tapped, so a start that hangs there ends in the question whether to begin anew. */
export function openBootWatchdog(): void {
  closeBootWatchdog()
  watchdog = setTimeout(tellHang, null, patienceMs)
}

export function closeBootWatchdog(): void {
  watchdog?.dispose()
  watchdog = null
}

async function tellHang(): Promise<void> {
  if (tr(words) !== words) return session.showDisconnect()
  // The language's texts are what has not come, and without them the game's dialog would show their keys.
  await askRetry()
  platformPort.getPlatComp('reload').reload()
}

on('remove_manualLoadingView', closeBootWatchdog)
