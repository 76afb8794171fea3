import { setTimeout } from '../../../framework/runtime/timers'
import { whileLoading } from '../../core/openers/loading'
import { whileInSession } from '../../core/session/onSessionEnd'
import { CloudLoadingView } from './cloudLoadingView'

/** Waits that the player must not interfere with. None of them goes on once its player has left. */

/** The empty list lets each result keep the type of its place. */
type Work = Promise<any> | Promise<any>[] | []

type Result<W extends Work> = W extends Promise<infer T> ? T : { [Key in keyof W]: Awaited<W[Key]> }

const all = <W extends Work>(work: W): Promise<Result<W>> =>
  (Array.isArray(work) ? Promise.all(work) : work) as Promise<Result<W>>

/** Under the loading view, which is drawn only after the delay. */
export function withLoading<W extends Work>(work: W, period = 1000, delay = 50): Promise<Result<W>> {
  return whileLoading(all(work), delay, period)
}

/** The view stays a moment longer, while what came is put in its place. */
export function withLoadingHold<W extends Work>(
  work: W,
  after?: (() => unknown) | null,
  hold = 100,
): Promise<Result<W>> {
  const held = whileInSession(all(work)).then(async (result) => {
    after?.()
    if (hold) await new Promise((resolve) => setTimeout(resolve, null, hold))
    return result
  })
  return withLoading(held) as Promise<Result<W>>
}

/** Behind closed clouds. Gives the first of the results. */
export async function withCloudLoading(work: Work): Promise<any> {
  const result = whileInSession(all(work))
  // It may fail before anybody waits for it.
  result.catch(() => {})
  const clouds = CloudLoadingView.show()
  try {
    await clouds.promise
    return ((await result) as any)?.[0]
  } finally {
    clouds.hide()
  }
}
