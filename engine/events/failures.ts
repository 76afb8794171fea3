/** Shows a failure to the page's error handler, with its stack, as if nobody had caught it, while the caller goes on. */
export function reportFault(error: unknown): void {
  if (typeof globalThis.reportError === 'function') globalThis.reportError(error)
  else console.error(error)
}

/** Runs the step; what it throws is reported and goes no further. */
export function guard(step: () => unknown): void {
  try {
    step()
  } catch (error) {
    reportFault(error)
  }
}

/** What goes wrong on a round that has to reach everybody. */
export class Failures {
  private first: { error: unknown } | null = null

  watch(step: () => unknown): void {
    try {
      step()
    } catch (error) {
      this.add(error)
    }
  }

  add(error: unknown): void {
    if (this.first) reportFault(error)
    else this.first = { error }
  }

  /** At the end of the round: throws the first failure, if there was any. The others have been reported. */
  end(): void {
    if (this.first) throw this.first.error
  }
}

/** Gives everybody a turn, whatever the others throw; the first failure is thrown at the end. */
export function everyone<T>(all: Iterable<T>, turn: (each: T) => unknown): void {
  let failures: Failures | null = null
  for (const each of all)
    try {
      turn(each)
    } catch (error) {
      failures ??= new Failures()
      failures.add(error)
    }
  failures?.end()
}

/** Steps of which none may be left out because an earlier one failed; the first failure is thrown at the end. */
export function together(...steps: (() => unknown)[]): void {
  everyone(steps, (step) => step())
}
