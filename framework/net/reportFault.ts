/** Shows a failure to the page's error handler, as if nobody had caught it, while the caller goes on. */
export function reportFault(error: unknown): void {
  if (typeof globalThis.reportError === 'function') globalThis.reportError(error)
  else console.error(error)
}
