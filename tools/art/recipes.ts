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
  scene?: string
  /** Traits of a person, in any order: "woman old jade bun fan". */
  look?: string
  seed?: number
  opacity?: number
}

export interface FontRecipe {
  family: 'Brush' | 'Title' | 'Body'
  size: number
  /** Every sign that the font must hold. */
  text: string
  colours: [top: string, bottom: string]
  outline?: string
  outlineWidth?: number
  shadow?: boolean
  spacing?: number
}

export interface MovieRecipe {
  kind: string
  colour?: string
  size?: number
  icon?: string
  words?: string
  /** The animation names that the code plays; "1" when left out. */
  plays?: string[]
}

export interface SoundRecipe {
  kind: string
  /** The tune that the kind "music" plays. */
  tune?: string
  /** Of the loudest moment, 0 to 1. */
  volume?: number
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
 * with what is different about them. "{}" inside a text of the recipe is replaced too, and a text that is only "{}"
 * takes the value itself.
 */
export type Family<T> = T & { each?: (string | number)[] | Record<string, Partial<T>> }

/** Every file that a list of recipes names, families written out. */
export function expand<T extends object>(recipes: Record<string, Family<T>> = {}): Record<string, T> {
  const all: Record<string, T> = {}
  for (const [name, family] of Object.entries(recipes)) {
    const { each, ...recipe } = family
    if (!each) {
      all[name] = recipe as unknown as T
      continue
    }
    const members: [string | number, Partial<T>][] = Array.isArray(each)
      ? each.map((value) => [value, {}])
      : Object.entries(each)
    for (const [value, own] of members) {
      const filled = Object.entries({ ...recipe, ...own }).map(([field, content]) => [
        field,
        fill(content, value),
      ])
      all[name.replace('{}', String(value))] = Object.fromEntries(filled) as T
    }
  }
  return all
}

function fill(content: unknown, value: string | number): unknown {
  if (content === '{}') return value
  return typeof content === 'string' ? content.replace('{}', String(value)) : content
}
