import { existsSync } from 'node:fs'
import { readdir } from 'node:fs/promises'
import { join } from 'node:path'
import type { DrawTask } from './art'
import type { Language } from './texts'

type Content = string | Buffer

/** A file of the finished resource folder. It is made only when its key differs from the last build's. */
export interface BuiltFile {
  /** From the resource folder on, with "/". */
  path: string
  key: string
  /** Gives nothing where the drawing failed that it is made of. */
  make: () => Content | null | Promise<Content | null>
  /** What painters make it of; files without any are there at once. */
  drawings?: DrawTask[]
  /** The part of a picture that stretches. */
  grid?: string
  size?: [width: number, height: number]
  /** The names of what lies in it, where that is more than itself. */
  names?: string[]
}

/** A file in one language's folder takes the place of the one that all others get. */
export const placeOf = (asset: string, language?: Language): string =>
  `${language ? `locate/${language}/` : ''}assets/${asset}`

/** Paths of all files in a folder and those below, with "/", in a steady order. */
export async function allFiles(folder: string, ending = ''): Promise<string[]> {
  if (!existsSync(folder)) return []
  const entries = await readdir(folder, { withFileTypes: true, recursive: true })
  return entries
    .filter((entry) => entry.isFile() && entry.name.endsWith(ending))
    .map((entry) =>
      join(entry.parentPath, entry.name)
        .slice(folder.length + 1)
        .replaceAll('\\', '/'),
    )
    .sort()
}
