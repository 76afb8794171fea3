let source: () => number = () => performance.now()
let asleep = 0

/** Milliseconds since the program started, never going back. */
export function now(): number {
  return source() + asleep
}

/** Some devices stop the run time clock while they sleep: the foreground handler adds what the wall clock gained. */
export function addSleep(ms: number): void {
  if (ms > 0) asleep += ms
}

/** Tests drive time by their own source; none goes back to the real one. */
export function setClock(next: (() => number) | null): void {
  source = next ?? (() => performance.now())
  asleep = 0
}
