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
import { hostname } from 'node:os'
import { dirname, parse } from 'node:path'

/** How often a game says that it goes on, and after which silence it is over, in milliseconds. */
const RENEWED = 2000
const OVER = 6000

/** Claims of games in this process. */
const own = new Set<string>()

/** The right to write a file. Games on one machine would else write their worlds over each other. */
export class FileClaim {
  private readonly mark = `${process.pid} ${hostname()} ${randomBytes(6).toString('hex')}`
  private readonly lock: string
  private readonly timer: NodeJS.Timeout
  private renewedAt = performance.now()

  private constructor(readonly file: string) {
    this.lock = `${file}.lock`
    this.timer = setInterval(() => this.renew(), RENEWED)
    this.timer.unref()
  }

  /** Claims the file, or the next beside it that is free for this: "state.json", "state.2.json". */
  static take(wanted: string, isFree: (file: string) => boolean = () => true): FileClaim {
    const { dir, name, ext } = parse(wanted)
    mkdirSync(dirname(wanted), { recursive: true })
    for (let no = 1; ; no++) {
      const claim = new FileClaim(no === 1 ? wanted : `${dir ? `${dir}/` : ''}${name}.${no}${ext}`)
      try {
        if (isFree(claim.file) && claim.isTaken()) return claim
      } catch (error) {
        claim.release()
        throw error
      }
      claim.release()
    }
  }

  /** False when another game has taken the file for given up, as after a long sleep. */
  get isHeld(): boolean {
    return readMark(this.lock) === this.mark
  }

  /** For whoever keeps the process so busy that nothing else happens by itself. */
  renewInTime(): void {
    if (performance.now() - this.renewedAt > RENEWED) this.renew()
  }

  release(): void {
    clearInterval(this.timer)
    own.delete(this.mark)
    if (this.isHeld) rmSync(this.lock, { force: true })
  }

  private renew(): void {
    this.renewedAt = performance.now()
    if (!this.isHeld) return
    const now = new Date()
    try {
      utimesSync(this.lock, now, now)
    } catch {
      // A disk that may not be written to any more ends no game; saving tells of it.
    }
  }

  private isTaken(): boolean {
    const former = readMark(this.lock)
    if (former !== undefined && isOver(this.lock, former)) {
      // Of several that find it so, one moves it away. Whoever was too late has taken that one's own, and gives it back.
      try {
        const aside = `${this.lock}.${this.mark.replaceAll(' ', '-')}`
        renameSync(this.lock, aside)
        if (readMark(aside) === former) rmSync(aside)
        else renameSync(aside, this.lock)
      } catch {}
    }
    try {
      const handle = openSync(this.lock, 'wx', 0o600)
      writeSync(handle, this.mark)
      closeSync(handle)
      own.add(this.mark)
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

/**
 * A process can be looked for on its own machine only, and in a container the next one has the same number: where that
 * says nothing, a game that is not heard of for a while has ended.
 */
function isOver(lock: string, mark: string): boolean {
  if (own.has(mark)) return false
  const [pid, host] = mark.split(' ')
  if (host === hostname() && !isRunning(Number(pid))) return true
  const renewedAt = timeOf(lock)
  while (timeOf(lock) === renewedAt) {
    const left = renewedAt + OVER - Date.now()
    if (left <= 0) return true
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, Math.min(left, RENEWED / 4))
  }
  return false
}

/** When the lock was renewed; nothing once it has gone. */
function timeOf(lock: string): number {
  return statSync(lock, { throwIfNoEntry: false })?.mtimeMs ?? Number.NaN
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM'
  }
}
