/** All callers share one load and its result; a failure is forgotten, so that the next call tries again. */
export function shareLoad<A extends unknown[], T>(
  load: (...args: A) => Promise<T>,
): (...args: A) => Promise<T> {
  let running: Promise<T> | null = null
  return (...args) => {
    running ??= load(...args).catch((error) => {
      running = null
      throw error
    })
    return running
  }
}
