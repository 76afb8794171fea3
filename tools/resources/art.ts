import { existsSync } from 'node:fs'
import { readdir, readFile, rm, stat, utimes } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { resourceName } from '../../engine/resource/resourceNames'
import {
  type ArtFile,
  type ArtKind,
  checkRecipe,
  expand,
  type FontRecipe,
  layFont,
  type MovieRecipe,
  movieSize,
  type PictureRecipe,
  painterOf,
} from '../art/index'
import { codeHash, hashOf } from './codeHash'
import type { Faults } from './faults'
import { artCache, artFolder, artSources } from './places'
import { converter, type Language } from './texts'

export interface DrawTask {
  /** Besides what recipes describe: the signs that a page needs of a font. */
  kind: ArtKind | 'signs'
  name: string
  recipe: object
  /** Where the finished files go. */
  folder: string
  /** Whose words it shows, where others have a drawing of the same name. */
  language?: Language
}

/** A drawing's folder appears when it is complete. */
export const isDrawn = ({ folder }: DrawTask) => existsSync(folder)

/** A drawn file: its feature is the recipe file's name. */
export interface Drawing {
  feature: string
  file: string
  /** Changes when the content does. */
  key: string
  /** How it comes about, and where it lies then. */
  task: DrawTask
  /** The part that stretches: x,y,width,height. */
  grid?: string
  size?: [width: number, height: number]
  language?: DrawTask['language']
  /** What a font that the game draws itself needs of its family. */
  signs?: { family: FontRecipe['family']; text: string }
}

const SECTIONS = { pictures: 'picture', fonts: 'font', movies: 'movie', sounds: 'sound' } as const

/** The modules that a drawing is made by. */
const makersOf = (kind: ArtKind, recipe: object): string[] => {
  if (kind === 'font') return ['fonts.ts']
  if (kind === 'sound') return ['sound/sounds.ts']
  return [`${painterOf((recipe as { kind: string }).kind)}/kinds.ts`, 'encode.ts', 'random.ts']
}

/**
 * Everything that recipes describe, before any of it is drawn. Fonts hold the signs of their recipe, late
 * ones also those given by font name, all in both scripts.
 */
export async function readArt(faults: Faults, signs = new Map<string, string>()): Promise<Drawing[]> {
  const drawings: Drawing[] = []
  /** The features that draw each name: it leads to one thing only, wherever it is asked for. */
  const owners = new Map<string, string>()
  const versions = new Map<string, string>()
  const versionOf = (makers: string[]) => {
    const known = versions.get(makers[0]) ?? codeHash(...makers.map((maker) => join(artFolder, maker)))
    versions.set(makers[0], known)
    return known
  }

  for (const source of (await readdir(artSources)).filter((each) => each.endsWith('.json')).sort()) {
    const feature = basename(source, '.json')
    for (const { kind, name, recipe, line } of await readRecipes(source, faults)) {
      if (kind === 'font') {
        // A font drawn beforehand is as large as all its signs: it is for numbers, whatever skins leave open.
        const words = (recipe as FontRecipe).late ? signs.get(resourceName(name)) : ''
        addSigns(recipe as FontRecipe, words ?? '')
      }
      const { wrong, size } = examine(kind, recipe)
      if (owners.has(name)) wrong.push(`${owners.get(name)}.json describes it, too`)
      owners.set(name, feature)
      for (const fault of wrong) faults.add(`game/resource/art/${source}`, line, `${name}: ${fault}`)
      if (wrong.length) continue
      const { grid } = recipe as PictureRecipe
      const { late, family, text } = recipe as FontRecipe
      for (const form of formsOf(recipe)) {
        const { language } = form
        const faces = language ? [versionOf(['traditional.ts'])] : []
        const version = versionOf(makersOf(kind, recipe))
        const key = hashOf(version, ...faces, kind, name, JSON.stringify(form.recipe))
        const task = { kind, name, folder: join(artCache, key), ...form }
        for (const file of filesOf(kind, name, recipe))
          drawings.push({
            feature,
            file,
            key,
            task,
            ...(grid && { grid: grid.join() }),
            ...(file.endsWith('.png') && { size }),
            ...(language && { language }),
            ...(late && { signs: { family, text } }),
          })
      }
    }
  }
  return drawings
}

/** What is wrong with a recipe, or how large its picture is going to be. */
function examine(kind: ArtKind, recipe: object): { wrong: string[]; size?: Drawing['size'] } {
  const wrong = checkRecipe(kind, recipe)
  if (wrong.length) return { wrong }
  try {
    return { wrong, size: sizeOf(kind, recipe) }
  } catch (error) {
    return { wrong: [(error as Error).message] }
  }
}

function sizeOf(kind: ArtKind, recipe: object): Drawing['size'] {
  if (kind === 'picture') return (recipe as PictureRecipe).size
  if (kind === 'movie') return movieSize(recipe as MovieRecipe)
  if (kind === 'sound' || (recipe as FontRecipe).late) return undefined
  const { width, height } = layFont(recipe as FontRecipe)
  return [width, height]
}

/** Words in a picture are drawn once more for those who write them otherwise. */
function formsOf(recipe: { words?: string }): Pick<DrawTask, 'recipe' | 'language'>[] {
  const words = recipe.words && traditional('', recipe.words)
  if (!words || words === recipe.words) return [{ recipe }]
  return [{ recipe }, { recipe: { ...recipe, words }, language: 'zh_hant' }]
}

function addSigns(recipe: FontRecipe, more: string): void {
  const simplified = (recipe.text ?? '') + more
  const all = simplified + traditional('', simplified)
  recipe.text = [...new Set(all)]
    .filter((sign) => sign >= ' ')
    .sort()
    .join('')
}

const traditional = converter({})

async function readRecipes(source: string, faults: Faults) {
  const text = await readFile(join(artSources, source), 'utf8')
  let file: ArtFile
  try {
    file = JSON.parse(text)
  } catch (error) {
    faults.add(`game/resource/art/${source}`, undefined, (error as Error).message)
    return []
  }
  const lineOf = (name: string) => {
    const at = text.indexOf(`"${name}"`)
    return at < 0 ? undefined : text.slice(0, at).split('\n').length
  }
  return Object.entries(SECTIONS).flatMap(([section, kind]) =>
    Object.entries(expand<object>(file[section as keyof typeof SECTIONS] as Record<string, object>)).map(
      ([name, recipe]) => ({ kind: kind as ArtKind, name, recipe, line: lineOf(name) }),
    ),
  )
}

function filesOf(kind: ArtKind, name: string, recipe: object): string[] {
  if (kind === 'movie') return [`${name}_ske.json`, `${name}_tex.json`, `${name}_tex.png`]
  return kind === 'font' && !(recipe as FontRecipe).late ? [name, name.replace(/\.fnt$/, '.png')] : [name]
}

const DAY = 24 * 3600 * 1000

/** Besides these drawings, what nothing has asked for in a week goes. */
export async function forgetOld(drawings: Drawing[]): Promise<void> {
  if (!existsSync(artCache)) return
  const used = new Set(drawings.map(({ key }) => key))
  const now = Date.now()
  await Promise.all(
    (await readdir(artCache)).map(async (name) => {
      const folder = join(artCache, name)
      const age = now - ((await stat(folder).catch(() => null))?.mtimeMs ?? now)
      if (!used.has(name)) {
        if (age > 7 * DAY) await rm(folder, { recursive: true, force: true })
      } else if (age > DAY) await utimes(folder, now / 1000, now / 1000)
    }),
  )
}
