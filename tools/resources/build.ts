import { spawn } from 'node:child_process'
import { existsSync, watch } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { parseArgs } from 'node:util'
import { Faults, reportFaults } from './faults'
import { withLock } from './lock'
import { artCache, artFolder, game, output, releaseOutput } from './places'
import { endProgress, tellProgress } from './progress'
import type { ResourceFolder } from './resourceFolder'
import { isScript } from './script'
import { sourceStamp } from './sourceStamp'

export interface BuildOptions {
  /** Stays and builds again after every change. */
  watch?: boolean
  quiet?: boolean
  /** For a finished build: packed pictures, and names that change with the content. */
  production?: boolean
  /** The process that started this one shows the game already. */
  served?: boolean
}

/** Makes the folder that the client loads everything from. */
export async function buildResources(options: BuildOptions = {}): Promise<void> {
  const { watch, quiet, production = false, served } = options
  const begin = performance.now()
  tellProgress('Resources: finding out what to paint')
  const { faults, summary } = await (served ? build(production, served) : withLock(() => build(production)))
  const seconds = ((performance.now() - begin) / 1000).toFixed(1)
  endProgress()
  reportFaults(faults)
  if (!quiet) console.log(`Resources: ${summary}, ${seconds} s`)
  if (watch) watchSources()
  else if (faults.length) throw new FaultyResources(`${faults.length} resources are faulty, see above.`)
}

/** All other resources stand. */
export class FaultyResources extends Error {}

/** The last build's result counts as long as nothing it was made from has changed. */
async function build(production: boolean, served = false): Promise<{ faults: string[]; summary: string }> {
  const record = join(production ? releaseOutput : output, '.made.json')
  const stamp = await sourceStamp()
  const last = await readFile(record, 'utf8')
    .then(JSON.parse)
    .catch(() => null)
  if (last?.stamp === stamp) return { faults: last.faults, summary: 'nothing new' }
  const [{ planResources }, { painters }] = await Promise.all([
    import('./planResources'),
    import('./painters'),
  ])
  if (served) {
    process.on('disconnect', () => process.exit())
    // One core stays the game's and its player's.
    painters.most = Math.max(1, painters.most - 1)
  }
  const faults = new Faults()
  try {
    // In a new clone all of them have work, as soon as the plan stands.
    if (!existsSync(artCache)) painters.gather(painters.most)
    const { folder, checkCode } = await planResources(production, faults)
    await folder.begin()
    await Promise.all([served ? serve(folder) : folder.finish(), checkCode()])
    await writeFile(record, JSON.stringify({ stamp, faults: faults.list }))
    return { faults: faults.list, summary: folder.summary }
  } finally {
    painters.dismiss()
  }
}

/** What a page asks for is painted before all the rest. */
async function serve(folder: ResourceFolder): Promise<void> {
  process.on('message', async (path: string) => {
    // What fails here does so again below, where it is told.
    await folder.wish(path).catch(() => {})
    process.send!(path)
  })
  process.channel!.unref()
  process.send!('ready')
  await withLock(() => folder.finish())
}

/** Builds in a process of its own a moment after each change, since the build's own code may be what changed. */
function watchSources(): void {
  let waiting: NodeJS.Timeout | undefined
  const again = () => {
    clearTimeout(waiting)
    waiting = setTimeout(() => {
      spawn(process.execPath, [...process.execArgv, fileURLToPath(import.meta.url)], { stdio: 'inherit' })
    }, 150)
  }
  watch(artFolder, { recursive: true }, again)
  watch(game, { recursive: true }, (_event, file) => {
    if (!file || /^(resource|shared)\b|\.exml$/.test(file)) again()
  })
}

if (isScript(import.meta.url)) {
  const flags = parseArgs({
    options: {
      watch: { type: 'boolean' },
      quiet: { type: 'boolean' },
      production: { type: 'boolean' },
      served: { type: 'boolean' },
    },
  }).values
  buildResources(flags).catch((error: Error) => {
    const onlySome = error instanceof FaultyResources
    if (!onlySome) console.error(error)
    process.exitCode = onlySome ? 2 : 1
  })
}
