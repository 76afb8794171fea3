/**
 * How a saved game lies in its file: each record on a line of its own, `["players",{…}]`, so that a damaged one costs no
 * other, and no game is too large to be read. The first line tells the version, the last one that nothing was cut off.
 */

import { closeSync, constants, copyFileSync, fstatSync, openSync, readSync } from 'node:fs'
import { open, rename } from 'node:fs/promises'
import { dirname } from 'node:path'
import type { Restoration } from './restoration'

const VERSION = 2
const CHUNK = 1 << 20
const NEWLINE = 10

export const FIRST_LINE = `["version",${VERSION}]\n`
export const LAST_LINE = '["end",0]\n'

/** Reads what can be read, and tells what is wrong with the rest. `goesOn` is called again and again meanwhile. */
export function readSavedGame(file: string, into: Restoration, goesOn: () => void): unknown[] {
  const faults: unknown[] = []
  let isWhole = false
  const read = (record: () => [kind: string, record: unknown]) => {
    goesOn()
    try {
      const [kind, data] = record()
      if (kind === 'end') isWhole = true
      else into.add(kind, data)
    } catch (error) {
      faults.push(error)
    }
  }
  const begin = readPart(file, 0)
  const version = Number(/^[[{]\s*"version"[,:]\s*(\d+)/.exec(begin)?.[1])
  if (version > VERSION) return [new Error(`version ${version}`)]
  if (begin.startsWith('{')) {
    into.vipExpOfYuan = formerVipExp(file)
    for (const [kind, text] of partsOf(file)) read(() => [kind, text && JSON.parse(text.toString())])
  } else for (const line of linesOf(file)) read(() => JSON.parse(line.toString()) as [string, unknown])
  if (!isWhole) faults.push(new Error('its end is missing'))
  return faults
}

const PART = 200

/** Some of the file, from a place on or, where that is negative, before its end. */
function readPart(file: string, from: number): string {
  const handle = openSync(file, 'r')
  const part = Buffer.alloc(PART)
  const size = readSync(handle, part, 0, PART, from < 0 ? Math.max(0, fstatSync(handle).size + from) : from)
  closeSync(handle)
  return part.toString('latin1', 0, size)
}

/** Experience of patrons for each yuan: it was ten, until the game said at its end that it is one. */
function formerVipExp(file: string): number {
  const end = readPart(file, -PART)
  return /}\s*$/.test(end) && !end.includes('"vipExpOfYuan"') ? 10 : 1
}

function* chunksOf(file: string): Generator<Buffer> {
  const handle = openSync(file, 'r')
  try {
    const chunk = Buffer.allocUnsafe(CHUNK)
    for (let size = readSync(handle, chunk); size; size = readSync(handle, chunk))
      yield chunk.subarray(0, size)
  } finally {
    closeSync(handle)
  }
}

function* linesOf(file: string): Generator<Buffer> {
  let begun: Buffer[] = []
  for (const chunk of chunksOf(file)) {
    let from = 0
    for (let to = chunk.indexOf(NEWLINE); to >= 0; to = chunk.indexOf(NEWLINE, from)) {
      yield Buffer.concat([...begun, chunk.subarray(from, to)])
      begun = []
      from = to + 1
    }
    begun.push(Buffer.from(chunk.subarray(from)))
  }
  const last = Buffer.concat(begun)
  if (last.length) yield last
}

const [QUOTE, ESCAPE] = Buffer.from('"\\\\')
const opening = new Set(Buffer.from('{['))
const closing = new Set(Buffer.from('}]'))
/** Brackets around a record: those of the file, of the game, and of the list. */
const RECORD = 3

/** Records of a game that was a single one, found by its brackets: `{"version":1,"state":{"players":[{…}]}}`. */
function* partsOf(file: string): Generator<[kind: string, text?: Buffer]> {
  let [depth, kind] = [0, '']
  let [isText, isEscaped] = [false, false]
  let begun: Buffer[] = []
  for (const chunk of chunksOf(file)) {
    let from = 0
    for (let at = 0; at < chunk.length; at++) {
      const sign = chunk[at]!
      if (isText) {
        if (isEscaped) isEscaped = false
        else if (sign === ESCAPE) isEscaped = true
        else if (sign === QUOTE) isText = false
        else if (depth < RECORD) kind += String.fromCharCode(sign)
      } else if (sign === QUOTE) {
        isText = true
        if (depth < RECORD) kind = ''
      } else if (opening.has(sign)) {
        if (depth++ === RECORD) from = at
      } else if (closing.has(sign) && --depth === RECORD) {
        yield [kind, Buffer.concat([...begun, chunk.subarray(from, at + 1)])]
        begun = []
      }
    }
    if (depth > RECORD) begun.push(Buffer.from(chunk.subarray(from)))
  }
  if (begun.length && depth) yield [kind, Buffer.concat(begun)]
  if (!depth) yield ['end']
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
