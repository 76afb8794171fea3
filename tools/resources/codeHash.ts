import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'

export function hashOf(...parts: (string | Buffer)[]): string {
  const hash = createHash('sha256')
  for (const part of parts) hash.update(part).update('\0')
  return hash.digest('hex').slice(0, 16)
}

/** Changes when a module or one that it imports does; what it takes types from does not matter. */
export function codeHash(...entries: string[]): string {
  const sources = new Map<string, string>()
  const visit = (file: string) => {
    if (sources.has(file) || !existsSync(file)) return
    const source = readFileSync(file, 'utf8')
    sources.set(file, source)
    for (const [, path] of source.replace(/import type [^']+'[^']+'/g, '').matchAll(/from '(\.[^']+)'/g))
      visit(`${join(dirname(file), path!)}.ts`)
  }
  for (const entry of entries) visit(entry)
  return hashOf(...[...sources.keys()].sort().map((file) => sources.get(file)!))
}
