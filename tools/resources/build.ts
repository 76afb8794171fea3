import { watch } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { parseArgs } from 'node:util'
import { resourceName } from '../../engine/resource/resourceNames'
import { drawArt } from './art'
import { hashOf } from './codeHash'
import { checkCodeNames } from './codeNames'
import { Faults } from './faults'
import { type BuiltFile, writeFiles } from './files'
import { gameFont } from './gameFont'
import { readGroups } from './groups'
import { plainLists, versionFile } from './lists'
import { withLock } from './lock'
import { artFolder, output, releaseOutput, sources } from './places'
import { releaseFiles } from './release'
import { isScript } from './script'
import { Skins } from './skins'
import { readTables, tableFiles } from './tables'
import { localeFiles, Texts } from './texts'

export interface BuildOptions {
  /** Stays and builds again after every change. */
  watch?: boolean
  quiet?: boolean
  /** For a finished build: packed pictures, and names that change with the content. */
  production?: boolean
}

/** Makes the folder that the client loads everything from. What is sound gets built even when something else is not. */
export async function buildResources(options: BuildOptions = {}): Promise<void> {
  const faults = await withLock(() => build(options))
  if (options.watch) return watchSources(options)
  if (faults)
    throw new FaultyResources(`${faults} ${faults === 1 ? 'fault' : 'faults'} in the resources, see above.`)
}

/** All other resources stand. */
export class FaultyResources extends Error {}

/** Gives the number of faults. */
async function build({ production, quiet }: BuildOptions): Promise<number> {
  const begin = performance.now()
  const faults = new Faults()
  const [texts, skins, tables] = await Promise.all([
    Texts.read(faults),
    Skins.read(faults),
    readTables(faults),
  ])
  const drawings = await drawArt(faults, skins.signsByFont(texts))
  const drawn = drawings.map(({ feature, file, key, path, grid, size }) => ({
    path: `assets/${feature}/${file}`,
    key: hashOf(key, file),
    make: () => readFile(path),
    grid,
    size,
  }))
  const config = tableFiles(tables, texts)
  const names = new Set([...drawn, ...config].map(({ path }) => resourceName(path)).concat('SIMKAI_ttf'))
  skins.check(texts, names)
  await checkCodeNames(names, texts, faults)
  const files: BuiltFile[] = [
    ...drawn,
    ...config,
    ...skins.files(texts),
    ...(await localeFiles(texts)),
    await gameFont(texts),
  ]

  const paths = new Map(files.map(({ path }) => [resourceName(path), path]))
  const groups = await readGroups(paths, drawings, faults)
  const lists = plainLists(files, groups)
  const written = production
    ? await writeFiles(releaseOutput, releaseFiles(files, groups))
    : await writeFiles(output, [...files, ...lists, versionFile(lists)])
  faults.report()
  const seconds = ((performance.now() - begin) / 1000).toFixed(1)
  if (!quiet) console.log(`Resources: ${files.length} files, ${written} new, ${seconds} s`)
  return faults.list.length
}

/** Builds again, in a new process since code may have changed too, a moment after the last change. */
function watchSources(options: BuildOptions): void {
  let waiting: NodeJS.Timeout | undefined
  const again = () => {
    clearTimeout(waiting)
    waiting = setTimeout(() => {
      withLock(() => build(options)).catch(console.error)
    }, 150)
  }
  for (const folder of [sources, artFolder]) watch(folder, { recursive: true }, again)
}

if (isScript(import.meta.url)) {
  const flags = parseArgs({
    options: { watch: { type: 'boolean' }, quiet: { type: 'boolean' }, production: { type: 'boolean' } },
  }).values
  buildResources(flags).catch((error: Error) => {
    const onlySome = error instanceof FaultyResources
    if (!onlySome) console.error(error)
    process.exitCode = onlySome ? 2 : 1
  })
}
