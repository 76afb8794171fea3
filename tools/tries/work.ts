import { writeFileSync } from 'node:fs'
import type { Page } from 'playwright'
import { OWN_WORK } from './inPage'

/** Players notice longer ones. */
export const SLOW_MS = 100

/** As browsers write it; times in microseconds. */
interface TraceEvent {
  name: string
  ts: number
  dur?: number
  /** How long the processor worked: others on the machine may keep it waiting, which is no fault of the game. */
  tdur?: number
  pid: number
  tid: number
}

/**
 * Measures what the page does until the answer is called: how many milliseconds the longest task kept its processor, and with a
 * file's name also what it did, for the browser's own tools. A browser follows one page at a time.
 */
export async function watchWork(page: Page, isWhole = false): Promise<(file: string) => Promise<number>> {
  const browser = page.context().browser()!
  const categories = ['disabled-by-default-devtools.timeline', 'blink.user_timing']
  if (isWhole) categories.push('devtools.timeline', 'disabled-by-default-v8.cpu_profiler')
  await browser.startTracing(page, { categories })
  return async (file) => {
    const trace = await browser.stopTracing()
    const { traceEvents: events }: { traceEvents: TraceEvent[] } = JSON.parse(trace.toString())
    const marks = events.filter(({ name }) => name === OWN_WORK)
    const [first] = marks
    const tasks = events.filter(
      ({ name, pid, tid, ts, dur = 0 }) =>
        name === 'RunTask' &&
        first?.pid === pid &&
        first.tid === tid &&
        first.ts < ts &&
        !marks.some((mark) => mark.ts >= ts && mark.ts <= ts + dur),
    )
    const longest = Math.round(Math.max(0, ...tasks.map(({ tdur = 0 }) => tdur)) / 1000)
    if (isWhole && longest > SLOW_MS) writeFileSync(file, trace)
    return longest
  }
}
