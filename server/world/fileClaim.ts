import { randomBytes } from 'node:crypto'
import {
  closeSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
  writeSync,
} from 'node:fs'
import { dirname, parse } from 'node:path'

/** A claim that was not renewed for so long, in milliseconds, is over. */
const OVER = 20_000

/** The right to write a file. Games on one machine would else write their worlds over each other. */
export class FileClaim {
  private readonly mark = `${process.pid}-${randomBytes(6).toString('hex')}`
  private readonly lock: string

  private constructor(readonly file: string) {
    this.lock = `${file}.lock`
  }

  /** Claims the file, or the next beside it that nobody has: "state.json", "state.2.json". */
  static take(wanted: string): FileClaim {
    const { dir, name, ext } = parse(wanted)
    mkdirSync(dirname(wanted), { recursive: true })
    for (let no = 1; ; no++) {
      const claim = new FileClaim(no === 1 ? wanted : `${dir ? `${dir}/` : ''}${name}.${no}${ext}`)
      if (claim.isTaken()) return claim
    }
  }

  /** Says that the game goes on. False when another has taken the file for given up, as after a long sleep. */
  renew(): boolean {
    if (readMark(this.lock) !== this.mark) return false
    const now = new Date()
    utimesSync(this.lock, now, now)
    return true
  }

  release(): void {
    if (readMark(this.lock) === this.mark) rmSync(this.lock, { force: true })
  }

  private isTaken(): boolean {
    if (isOver(this.lock)) {
      // Of several that find it so, one moves it away.
      try {
        const aside = `${this.lock}.${this.mark}`
        renameSync(this.lock, aside)
        rmSync(aside)
      } catch {}
    }
    try {
      const handle = openSync(this.lock, 'wx', 0o600)
      writeSync(handle, this.mark)
      closeSync(handle)
      return true
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error
      return false
    }
  }
}

function readMark(lock: string): string | undefined {
  try {
    return readFileSync(lock, 'utf8')
  } catch {
    return undefined
  }
}

function isOver(lock: string): boolean {
  const mark = readMark(lock)
  if (mark === undefined) return false
  try {
    return Date.now() - statSync(lock).mtimeMs > OVER || !isRunning(Number.parseInt(mark, 10))
  } catch {
    return false
  }
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM'
  }
}
