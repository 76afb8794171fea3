import { guard } from '../../../engine/events/failures'
import { on } from '../../../framework/runtime/events'

let isInited = false
const waiting: (() => unknown)[] = []

/** Runs once the first game of this page stands; from then on at once. */
export function runAfterGameInited<Args extends unknown[]>(
  callback: (...args: Args) => unknown,
  context: unknown = null,
  ...[args]: Args extends [] ? [args?: Args] : [args: Args]
): void {
  const run = () => callback.apply(context, (args ?? []) as Args)
  if (isInited) run()
  else waiting.push(run)
}

export function installGameInited(): void {
  const listener = on('game_inited', () => {
    listener.dispose()
    isInited = true
    for (const run of waiting.splice(0)) guard(run)
  })
}
