import { readdir, stat } from 'node:fs/promises'
import { join } from 'node:path'
import { hashOf } from './codeHash'
import { root } from './places'

/** Everything that resources are made from, the names and signs in the code included. */
const folders = ['engine/resource', 'framework', 'game', 'server', 'tools/art', 'tools/resources']

/** Changes with any file there, without reading one. */
export async function sourceStamp(): Promise<string> {
  const files = await Promise.all(
    folders.map(async (folder) => {
      const entries = await readdir(join(root, folder), { withFileTypes: true, recursive: true })
      return entries.filter((entry) => entry.isFile()).map((entry) => join(entry.parentPath, entry.name))
    }),
  )
  const paths = [...files.flat(), join(root, 'package.json')].sort()
  const stamps = await Promise.all(
    paths.map(async (path) => {
      const { mtimeMs, size } = await stat(path)
      return `${path} ${mtimeMs} ${size}`
    }),
  )
  return hashOf(...stamps)
}
