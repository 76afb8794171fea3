import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { session } from '../../core/session/currentSession'

const patienceMs = 30_000

let watchdog: Disposable | null = null

/** Nothing on the boot view can be tapped, so a start that hangs there ends in the question whether to begin anew. */
export function openBootWatchdog(): void {
  closeBootWatchdog()
  watchdog = setTimeout(() => session.showDisconnect(), null, patienceMs)
}

export function closeBootWatchdog(): void {
  watchdog?.dispose()
  watchdog = null
}

on('remove_manualLoadingView', closeBootWatchdog)
