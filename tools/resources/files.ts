import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { Language } from './texts'

/** A file of the finished resource folder. It is made only when its key differs from the last build's. */
export interface BuiltFile {
  /** From the resource folder on, with "/". */
  path: string
  key: string
  make: () => string | Buffer | Promise<string | Buffer>
  /** The part of a picture that stretches. */
  grid?: string
  size?: [width: number, height: number]
  /** Where a painter left it. */
  drawn?: string
}

/** A file in one language's folder takes the place of the one that all others get. */
export const placeOf = (asset: string, language?: Language): string =>
  `${language ? `locate/${language}/` : ''}assets/${asset}`

const record = '.keys.json'
/** Records of the build itself, which are no resources. */
const isRecord = (path: string) => /^\.\w+\.json$/.test(path)

/** Brings a folder to exactly these files; gives how many were written. */
export async function writeFiles(folder: string, files: BuiltFile[]): Promise<number> {
  await mkdir(folder, { recursive: true })
  const old: Record<string, string> = await readFile(join(folder, record), 'utf8')
    .then(JSON.parse)
    .catch(() => ({}))
  const keys = Object.fromEntries(files.map(({ path, key }) => [path, key]))
  const changed = files.filter(({ path, key }) => old[path] !== key || !existsSync(join(folder, path)))
  await Promise.all(changed.map(async ({ path, make }) => write(join(folder, path), await make())))
  // Servers watch the record to tell pages of changes.
  if (JSON.stringify(keys) !== JSON.stringify(old)) await write(join(folder, record), JSON.stringify(keys))
  for (const path of await allFiles(folder))
    if (!(path in keys) && !isRecord(path)) await rm(join(folder, path))
  return changed.length
}

/** A page that loads the file meanwhile gets the old one or the new one, never half of it. */
async function write(path: string, content: string | Buffer): Promise<void> {
  await mkdir(dirname(path), { recursive: true })
  await writeFile(`${path}.${process.pid}`, content)
  await rename(`${path}.${process.pid}`, path)
}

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
