import { cpus, freemem, loadavg } from 'node:os'
import { setTimeout } from 'node:timers/promises'

/** What a browser with the game takes, and the server of its world. */
const PAGE_BYTES = 1.5 * 1024 ** 3

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)

/** How many cores have nothing to do just now: the system's own load still counts what has ended a minute ago. */
async function freeCores(): Promise<number> {
  const idle = () => sum(cpus().map(({ times }) => times.idle))
  const before = idle()
  const since = performance.now()
  await setTimeout(500)
  return (idle() - before) / (performance.now() - since)
}

/** How many more pages the machine can bear: one that runs out of memory ends whatever it likes. */
export async function roomForPages(): Promise<number> {
  return Math.min(await freeCores(), Math.floor(freemem() / PAGE_BYTES))
}

/** So many wait for each core that steps run out of time. */
export const isOverloaded = (): boolean => loadavg()[0]! > 5 * cpus().length
