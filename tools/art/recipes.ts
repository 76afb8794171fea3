import type { Lettering } from '../../engine/text/lettering'
import type { Pen } from './canvas'
import type { Figure } from './figure'

/** What a picture file's recipe may say. Which of it counts depends on the kind: see kinds.ts. */
export interface PictureRecipe {
  kind: string
  size: [width: number, height: number]
  /** The part that stretches when the picture does: x, y, width, height. */
  grid?: [x: number, y: number, width: number, height: number]
  icon?: string
  words?: string
  /** A tone (red, jade, paper, gold, ink, night, grey) or '#rrggbb'. */
  colour?: string
  state?: 'up' | 'down' | 'off'
  /** Item quality, 0 to 10. */
  quality?: number
  /** Round, pointed …: what the kind offers. */
  shape?: string
  /** Something to own, and the materials it is made of, the main one first: "steel gold". */
  thing?: string
  of?: string
  scene?: string
  /** Traits of a person, in any order: "woman old jade bun fan". */
  look?: string
  /** Which piece of something larger, from 1 on. */
  part?: number
  seed?: number
  opacity?: number
}

export interface FontRecipe extends Lettering {
  family: 'Brush' | 'Title' | 'Body'
  /** Signs that are written with it; the build adds what skins write in late ones. */
  text: string
  /** Many signs, of which few are ever seen: the game draws those itself, with the family's file. */
  late?: boolean
}

export interface MovieRecipe {
  kind: string
  colour?: string
  size?: number
  /** How many times as wide as high. */
  wide?: number
  /** Something to own, or somebody: as in pictures. */
  thing?: string
  of?: string
  look?: string
  /** Settles what the look leaves open, as in pictures. */
  seed?: number
  words?: string
  /** Whose hand it is: 1 to 6, 0 nobody's. */
  sect?: number
  /** 1 to 10: the better, the more there is to see. */
  power?: number
  /** What flies: see MISSILES. */
  mark?: string
  /** How far its middle lies below the origin. */
  drop?: number
  /** The animation names that the code plays; "1" when left out. */
  plays?: string[]
}

export interface SoundRecipe {
  kind: string
  /** The tune that the kind "music" plays. */
  tune?: string
  /** Whose blow it is, and which moment of it; of a voice: what it shouts. */
  sect?: number
  mark?: string
  /** How high a voice is, in swings per second. */
  tone?: number
  /** Of the loudest moment, 0 to 1. */
  volume?: number
}

export interface PictureKind {
  /** Fields besides size, grid and seed that this kind heeds; those with "!" it can't do without. */
  fields: string
  draw(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void
}

export interface MovieKind {
  fields: string
  make(recipe: MovieRecipe): Figure
}

/** One file of game/resource/art. */
export interface ArtFile {
  pictures?: Record<string, Family<PictureRecipe>>
  fonts?: Record<string, Family<FontRecipe>>
  movies?: Record<string, Family<MovieRecipe>>
  sounds?: Record<string, Family<SoundRecipe>>
}

/**
 * A recipe whose name holds "{}" stands for many files. `each` lists what takes its place: plain values, or values
 * with what is different about them; a name with several "{}" has a list of such. "{}" in a text of the recipe is
 * replaced too, by the last value; a field that is only "{}" and no words takes a number as one.
 */
export type Family<T> = T & { each?: Members<T> | Record<string, Partial<T>>[] }
type Members<T> = (string | number)[] | Record<string, Partial<T>>

/** Every file that a list of recipes names, families written out. */
export function expand<T extends object>(recipes: Record<string, Family<T>> = {}): Record<string, T> {
  const all: Record<string, T> = {}
  for (const [family, { each, ...shared }] of Object.entries(recipes)) {
    const lists = (
      Array.isArray(each) && typeof each[0] === 'object' ? each : each ? [each] : []
    ) as Members<T>[]
    let files = [{ name: family, recipe: shared as object, value: '' as string | number }]
    for (const list of lists) {
      const members: [string | number, object][] = Array.isArray(list)
        ? list.map((value) => [value, {}])
        : Object.entries(list)
      files = files.flatMap(({ name, recipe }) =>
        members.map(([value, own]) => ({
          name: name.replace('{}', String(value)),
          recipe: { ...recipe, ...own },
          value,
        })),
      )
    }
    for (const { name, recipe, value } of files)
      all[name] = Object.fromEntries(
        Object.entries(recipe).map(([field, content]) => [field, fill(field, content, value)]),
      ) as T
  }
  return all
}

function fill(field: string, content: unknown, value: string | number): unknown {
  if (typeof content !== 'string') return content
  const number = content === '{}' && field !== 'words' ? Number(value) : Number.NaN
  return Number.isNaN(number) ? content.replace('{}', String(value)) : number
}
