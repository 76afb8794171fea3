/*
 * Runs a whole build: it reads texts, skins and tables, draws the art, checks names against what
 * came of it, and writes either the release or the plain folder. One Faults object goes through
 * the steps and gathers what they find, so that the caller gets a list beside the summary.
 * Drawings for a language stay out of the name checks and groups and join the files only at the
 * end.
 */
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { resourceName } from '../../engine/resource/resourceNames'
import { type Drawing, drawArt } from './art'
import { hashOf } from './codeHash'
import { checkCodeNames } from './codeNames'
import { Faults } from './faults'
import { type BuiltFile, placeOf, writeFiles } from './files'
import { gameFonts, letteringFonts } from './gameFont'
import { readGroups } from './groups'
import { plainLists, publish } from './lists'
import { output, releaseOutput, sources } from './places'
import { releaseFiles } from './release'
import { routeTable } from './routeTable'
import { SkinParts } from './skinParts'
import { Skins } from './skins'
import { readTables, tableFiles } from './tables'
import { localeFiles, Texts } from './texts'

/** From the sources to the finished folder. What is sound gets there even when something else is not. */
export async function makeResources(production: boolean): Promise<{ faults: string[]; summary: string }> {
  const faults = new Faults()
  const [texts, skins, config] = await Promise.all([
    Texts.read(faults),
    Skins.read(faults),
    readTables(faults),
  ])
  const drawings = await drawArt(faults, skins.signsByFont(texts))
  const common = drawings.filter(({ language }) => !language)
  const drawn = common.map(drawnFile)
  const tables = tableFiles(config, texts)
  // The three fonts are named by hand because gameFonts runs only after these checks.
  const names = new Set(
    [...drawn, ...tables]
      .map(({ path }) => resourceName(path))
      .concat('SIMKAI_ttf', 'SIMKAI_hant_ttf', 'SIMKAI_usual_ttf'),
  )
  skins.check(texts, names)
  const known = { resources: names, skins: skins.names, texts }
  await checkCodeNames(known, new SkinParts(skins.parts), faults)
  const files: BuiltFile[] = [
    ...drawn,
    ...tables,
    ...skins.files(texts),
    ...(await localeFiles(texts)),
    ...(await gameFonts(texts)),
    ...letteringFonts(drawings),
    await routeTable(),
  ]

  // This has to stand before the push below: a translated picture has the same resource name as
  // the common one, and in a Map the later path would replace the earlier.
  const paths = new Map(files.map(({ path }) => [resourceName(path), path]))
  const groups = await readGroups(paths, common, faults)
  // They take the place of those that all the rest is about.
  files.push(
    ...drawings.filter(({ language }) => language).map(drawnFile),
    ...letteringFonts(drawings, 'zh_hant'),
  )
  // A release packs only pictures whose size is known, hence the measuring first.
  const written = production
    ? await writeFiles(releaseOutput, releaseFiles(await measured(files), groups, await readAtlases()))
    : await writeFiles(output, [...files, ...publish(plainLists(files, groups))])
  return { faults: faults.list, summary: `${files.length} files, ${written} new` }
}

/**
 * The file name goes into the hash so that two files of one drawing, such as a font's description
 * and its picture, get different keys.
 */
const drawnFile = ({ feature, file, key, path, grid, size, language }: Drawing): BuiltFile => ({
  path: placeOf(`${feature}/${file}`, language),
  key: hashOf(key, file),
  make: () => readFile(path),
  drawn: path,
  grid,
  size,
})

const readAtlases = async (): Promise<Record<string, string[]>> =>
  JSON.parse(await readFile(join(sources, 'atlases.json'), 'utf8'))

/** Pictures of fonts and movies tell their size only themselves. */
async function measured(files: BuiltFile[]): Promise<BuiltFile[]> {
  return Promise.all(
    files.map(async (file) => {
      if (file.size || !file.path.endsWith('.png')) return file
      // A PNG holds its width at byte 16 and its height at byte 20, both big-endian: 00 00 01 00
      // reads as 256.
      const header = (await file.make()) as Buffer
      return { ...file, size: [header.readUInt32BE(16), header.readUInt32BE(20)] as [number, number] }
    }),
  )
}
