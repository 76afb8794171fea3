import { put } from '../../../framework/runtime/events'
import { onSessionEnd } from '../../core/session/onSessionEnd'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    doing_task_change: true
  }
}

let isDoing = false

/** The player is at it right now: nobody needs to point at the quest. */
export function setDoingTask(doing: boolean): void {
  isDoing = doing
  put('doing_task_change')
}

export const isDoingTask = (): boolean => isDoing

onSessionEnd(() => {
  isDoing = false
})
