import { cpus } from 'node:os'
import { setTimeout } from 'node:timers/promises'

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0)

/** How many cores have nothing to do just now: the system's own load still counts what has ended a minute ago. */
export async function freeCores(): Promise<number> {
  const idle = () => sum(cpus().map(({ times }) => times.idle))
  const before = idle()
  const since = performance.now()
  await setTimeout(500)
  return (idle() - before) / (performance.now() - since)
}
