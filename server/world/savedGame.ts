/**
 * How a saved game lies in its file: each record on a line of its own, `["players",{…}]`, so that a damaged one costs no
 * other, and no game is too large to be read. The first line tells the version, the last one that nothing was cut off.
 */

import { closeSync, constants, copyFileSync, openSync, readFileSync, readSync } from 'node:fs'
import { open, rename } from 'node:fs/promises'
import { dirname } from 'node:path'
import type { Restoration } from './restoration'
import type { WorldState } from './world'

const VERSION = 2
/** Then a game was a single record. */
const FORMER_VERSION = 1
const CHUNK = 1 << 20
const NEWLINE = 10
/** The first sign of a game in one record. */
const BRACE = 123

export const FIRST_LINE = `["version",${VERSION}]\n`
export const LAST_LINE = '["end",0]\n'

/** Reads what can be read, and tells what is wrong with the rest. `goesOn` is called again and again meanwhile. */
export function readSavedGame(file: string, into: Restoration, goesOn: () => void): unknown[] {
  const faults: unknown[] = []
  let isWhole = false
  for (const line of linesOf(file)) {
    if (line[0] === BRACE) return readFormer(file, into)
    goesOn()
    try {
      const [kind, record] = JSON.parse(line.toString()) as [string, unknown]
      if (kind === 'version' && record !== VERSION) return [new Error(`version ${record}`)]
      if (kind === 'end') isWhole = true
      else into.add(kind, record)
    } catch (error) {
      faults.push(error)
    }
  }
  if (!isWhole) faults.push(new Error('its end is missing'))
  return faults
}

function readFormer(file: string, into: Restoration): unknown[] {
  try {
    const { version, state } = JSON.parse(readFileSync(file, 'utf8')) as {
      version: number
      state: WorldState
    }
    return version === FORMER_VERSION ? into.addAll(state) : [new Error(`version ${version}`)]
  } catch (error) {
    return [error]
  }
}

function* linesOf(file: string): Generator<Buffer> {
  const handle = openSync(file, 'r')
  try {
    const chunk = Buffer.allocUnsafe(CHUNK)
    let begun: Buffer[] = []
    for (let size = readSync(handle, chunk); size; size = readSync(handle, chunk)) {
      let from = 0
      for (let to = chunk.indexOf(NEWLINE); to >= 0 && to < size; to = chunk.indexOf(NEWLINE, from)) {
        yield Buffer.concat([...begun, chunk.subarray(from, to)])
        begun = []
        from = to + 1
      }
      begun.push(Buffer.from(chunk.subarray(from, size)))
    }
    const last = Buffer.concat(begun)
    if (last.length) yield last
  } finally {
    closeSync(handle)
  }
}

/** A renamed file is where it belongs after a power failure too. Some systems know no such thing. */
export async function renameSurely(from: string, file: string): Promise<void> {
  await rename(from, file)
  const folder = await open(dirname(file)).catch(() => undefined)
  await folder?.sync().catch(() => {})
  await folder?.close()
}

/** A copy under a name that nothing has yet: what was kept before stays. */
export function keepAside(file: string): string {
  for (let no = 1; ; no++) {
    const aside = `${file}.unreadable${no > 1 ? `.${no}` : ''}`
    try {
      copyFileSync(file, aside, constants.COPYFILE_EXCL | constants.COPYFILE_FICLONE)
      return aside
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error
    }
  }
}
