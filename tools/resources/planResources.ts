import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { resourceName } from '../../engine/resource/resourceNames'
import { type Drawing, forgetOld, isDrawn, readArt } from './art'
import { hashOf } from './codeHash'
import { checkCodeNames } from './codeNames'
import type { Faults } from './faults'
import { type BuiltFile, placeOf } from './files'
import { gameFonts, letteringFonts } from './gameFont'
import { inOrder, readGroups } from './groups'
import { plainLists, publish } from './lists'
import { painters } from './painters'
import { output, releaseOutput, sources } from './places'
import { releaseFiles } from './release'
import { ResourceFolder } from './resourceFolder'
import { routeTable } from './routeTable'
import { Skins } from './skins'
import { checkPictures, readTables, tableFiles } from './tables'
import { localeFiles, Texts } from './texts'

export interface Plan {
  folder: ResourceFolder
  /** Whether all that code names is there. No page has to wait for that. */
  checkCode(): Promise<void>
}

/** All that the sources make, before it is made. What is sound gets there even when something else is not. */
export async function planResources(production: boolean, faults: Faults): Promise<Plan> {
  const [texts, skins, config] = await Promise.all([
    Texts.read(faults),
    Skins.read(faults),
    readTables(faults),
  ])
  const signs = skins.signsByFont(texts)
  const tables = tableFiles(config, texts)
  const fonts = await gameFonts(texts)
  // The font of all texts takes longest, and pages ask for it first.
  paintAhead(fonts[0]!)
  const art = await readArt(faults, signs)
  const drawings = [...fonts, ...art, ...letteringFonts(art), ...letteringFonts(art, 'zh_hant')]
  painters.gather(drawings.filter(({ task }) => !isDrawn(task)).length)
  const common = drawings.filter(({ language }) => !language)
  const drawn = common.map(drawnFile)
  const names = new Set([...drawn, ...tables].map(({ path }) => resourceName(path)))
  skins.check(texts, names)
  checkPictures(config.tables, names, faults)
  const files: BuiltFile[] = [
    ...drawn,
    ...tables,
    ...skins.files(texts),
    ...(await localeFiles(texts)),
    await routeTable(faults),
  ]

  const paths = new Map(files.map(({ path }) => [resourceName(path), path]))
  const groups = await readGroups(paths, common, faults)
  // They take the place of those that all the rest is about.
  files.push(...drawings.filter(({ language }) => language).map(drawnFile))
  await forgetOld(drawings)
  const folder = production
    ? new ResourceFolder(
        releaseOutput,
        inOrder(releaseFiles(files, groups, await readAtlases()), groups),
        faults,
      )
    : new ResourceFolder(output, [...files, ...publish(plainLists(files, groups))], faults)
  const known = {
    resources: names,
    skins: skins.names,
    texts,
    themes: new Set([...paths.keys()].flatMap((name) => /^theme_(\w+)_json$/.exec(name)?.[1] ?? [])),
    groups: new Set(groups.map(({ name }) => name)),
  }
  const checkCode = async () => {
    const { SkinParts } = await import('./skinParts')
    await checkCodeNames(known, new SkinParts(skins.parts), faults)
  }
  return { folder, checkCode }
}

/** Before the plan of all the rest stands. What fails here does so again later, where it is told. */
function paintAhead({ task }: Drawing): void {
  if (!isDrawn(task)) painters.ask('draw', task).catch(() => {})
}

const drawnFile = ({ feature, file, key, task, grid, size, language }: Drawing): BuiltFile => ({
  path: placeOf(`${feature}/${file}`, language),
  key: hashOf(key, file),
  drawings: [task],
  make: () => (isDrawn(task) ? readFile(join(task.folder, file)) : null),
  grid,
  size,
})

const readAtlases = async (): Promise<Record<string, string[]>> =>
  JSON.parse(await readFile(join(sources, 'atlases.json'), 'utf8'))
