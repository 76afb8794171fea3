/*
 * Makes builds in separate processes take turns through a file in the cache folder that holds its
 * owner's process id. The file is removed when the work ends, also when it ends in an error.
 */
import { mkdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { cache } from './places'
import { endProgress } from './progress'

/** Two builds at once would draw everything twice; the second one waits and finds the work done. */
export async function withLock<T>(work: () => Promise<T>): Promise<T> {
  const file = join(cache, 'resources.lock')
  await mkdir(cache, { recursive: true })
  if (!(await take(file))) {
    endProgress()
    console.log('Resources: another build is at work, this one goes on after it.')
    while (!(await take(file))) await setTimeout(100)
  }
  try {
    return await work()
  } finally {
    await rm(file, { force: true })
  }
}

async function take(file: string): Promise<boolean> {
  try {
    // With "wx" the write fails if the file exists, so looking and taking are one step.
    await writeFile(file, String(process.pid), { flag: 'wx' })
    return true
  } catch {
    const owner = Number(await readFile(file, 'utf8').catch(() => ''))
    // An empty file gives 0 and counts as held: its owner may not have written the id yet.
    if (!owner || isRunning(owner)) return false
    await rm(file, { force: true })
    return take(file)
  }
}

export function isRunning(pid: number): boolean {
  try {
    process.kill(pid, 0)
    return true
  } catch {
    return false
  }
}
