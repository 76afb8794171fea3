import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { resourceName } from '../../engine/resource/resourceNames'
import { type Drawing, isDrawn, readArt } from './art'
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
import { SkinParts } from './skinParts'
import { Skins } from './skins'
import { readTables, tableFiles } from './tables'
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
  const drawings = await readArt(faults, skins.signsByFont(texts))
  painters.gather(drawings.filter(({ task }) => !isDrawn(task)).length)
  const common = drawings.filter(({ language }) => !language)
  const drawn = common.map(drawnFile)
  const tables = tableFiles(config, texts)
  const names = new Set(
    [...drawn, ...tables]
      .map(({ path }) => resourceName(path))
      .concat('SIMKAI_ttf', 'SIMKAI_hant_ttf', 'SIMKAI_usual_ttf'),
  )
  skins.check(texts, names)
  const files: BuiltFile[] = [
    ...drawn,
    ...tables,
    ...skins.files(texts),
    ...(await localeFiles(texts)),
    ...(await gameFonts(texts)),
    ...letteringFonts(drawings),
    await routeTable(),
  ]

  const paths = new Map(files.map(({ path }) => [resourceName(path), path]))
  const groups = await readGroups(paths, common, faults)
  // They take the place of those that all the rest is about.
  files.push(
    ...drawings.filter(({ language }) => language).map(drawnFile),
    ...letteringFonts(drawings, 'zh_hant'),
  )
  const folder = production
    ? new ResourceFolder(
        releaseOutput,
        inOrder(releaseFiles(files, groups, await readAtlases()), groups),
        faults,
      )
    : new ResourceFolder(output, [...files, ...publish(plainLists(files, groups))], faults)
  const known = { resources: names, skins: skins.names, texts }
  return { folder, checkCode: () => checkCodeNames(known, new SkinParts(skins.parts), faults) }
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
