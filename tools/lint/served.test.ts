/*
 * Follows the loading imports from server/gameServer.ts and compares the files reached with those
 * that lie in four of the server's folders. Tests and testing.ts files are left out, as are files
 * that load nothing themselves.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import { expect, test } from 'vitest'
import { importsOf } from './layers'

const server = resolve(import.meta.dirname, '../../server')

/** What a source loads, not where it only takes types from. */
const loadedBy = (file: string) =>
  importsOf(file, readFileSync(file, 'utf8')).filter(({ typeOnly }) => !typeOnly)

function everythingFrom(file: string, seen = new Set<string>()): Set<string> {
  // Modules may import each other in a circle: a file is marked before its imports are followed,
  // which ends the walk.
  if (seen.has(file)) return seen
  seen.add(file)
  for (const { target } of loadedBy(file)) {
    const path = resolve(dirname(file), target)
    // A target may also be a folder with an index.ts; package names normally match neither and are
    // passed over.
    const source = [`${path}.ts`, join(path, 'index.ts')].find(existsSync)
    if (source) everythingFrom(source, seen)
  }
  return seen
}

test('the server loads whatever registers with it: a file that nobody imports would be missing without a word', () => {
  const loaded = everythingFrom(join(server, 'gameServer.ts'))
  const absent = ['features', 'fight', 'routes', 'world']
    .flatMap((folder) =>
      readdirSync(join(server, folder), { encoding: 'utf8', recursive: true }).map((file) =>
        join(server, folder, file),
      ),
    )
    .filter((file) => /(?<!\.test|\/testing)\.ts$/.test(file) && !loaded.has(file))
    // Nothing can be registered without the function for it.
    .filter((file) => loadedBy(file).length > 0)
  expect(absent.map((file) => relative(server, file))).toEqual([])
})
