import { display } from '../../../framework/runtime/display'
import { functions } from '../../../framework/runtime/functions'
import { closeBootWatchdog } from '../bootView/bootWatchdog'
import { plainConfirm } from '../confirm/plainConfirm'

/** The game's own dialog gets this long to arrive over a network that has just failed. */
const patienceMs = 3000

/** Tells the player that the start hangs. Any answer means another try. */
export async function askRetry(): Promise<void> {
  const ask = await functions.within(
    loadDialog().catch(() => null),
    patienceMs,
  )
  // One question is enough, and the player may take time for it.
  closeBootWatchdog()
  if (ask) await ask()
  else await plainConfirm(display.stage, '网络连接错误，是否重新连接?', '重试')
}

async function loadDialog(): Promise<() => Promise<unknown>> {
  const { retryDialog } = await import('./bootstrap')
  return retryDialog(display.stage)
}
