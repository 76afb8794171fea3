/** On a terminal one line changes all the time, elsewhere there is a new one now and then. */
const { interval, before, after } = process.stdout.isTTY
  ? { interval: 100, before: '\r\x1b[K', after: '' }
  : { interval: 5000, before: '', after: '\n' }

let told = Number.NEGATIVE_INFINITY

export function tellProgress(words: string): void {
  if (performance.now() < told + interval) return
  told = performance.now()
  process.stdout.write(before + words + after)
}

/** Makes room for what is there to stay. */
export const endProgress = () => process.stdout.write(before)
