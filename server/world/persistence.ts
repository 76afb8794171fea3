import { existsSync, readFileSync, renameSync } from 'node:fs'
import { rename, writeFile } from 'node:fs/promises'
import { setImmediate } from 'node:timers/promises'
import { FileClaim } from './fileClaim'
import { plain, type Reader, readFor } from './tracked'
import type { World, WorldState } from './world'

const VERSION = 1
const EVERY_MS = 5000
/** So long may players wait for their answers while the world is written down. */
const SLICE_MS = 4
/** So many pieces of text go to the file at once. */
const SLICE = 50

/** A part of the world as text, until it is written to. */
interface Saved extends Reader {
  text?: string
}

function listed(members: string[][], begin: string, end: string): string[] {
  return [begin, ...members.flatMap((texts, n) => (n ? [',', ...texts] : texts)), end]
}

/** A file takes few larger pieces sooner than many small ones. */
function* inSlices(texts: string[]): Generator<string> {
  for (let at = 0; at < texts.length; at += SLICE) yield texts.slice(at, at + SLICE).join('')
}

/** Keeps the world in a file, so that a restart finds the game as it was left. */
export class Persistence {
  private claim: FileClaim
  private readonly saved = new WeakMap<object, Saved>()
  private written: string[] = []
  private readonly timer: NodeJS.Timeout
  private writing: Promise<void> = Promise.resolve()

  constructor(
    private readonly wanted: string,
    private readonly world: World,
  ) {
    this.claim = FileClaim.take(wanted)
    if (this.file !== wanted)
      console.warn(`Another game is played on ${wanted}: this one is kept in ${this.file}.`)
    this.load()
    this.timer = setInterval(() => this.save(), EVERY_MS)
    this.timer.unref()
  }

  get file(): string {
    return this.claim.file
  }

  private load(): void {
    const { file } = this
    if (!existsSync(file)) return
    try {
      const stored = JSON.parse(readFileSync(file, 'utf8')) as { version: number; state: WorldState }
      if (stored.version !== VERSION) throw new Error(`version ${stored.version}`)
      this.world.restore(stored.state)
    } catch (error) {
      // Never written over: whoever wants the old game back finds it beside the new one.
      renameSync(file, `${file}.unreadable`)
      console.warn(`saved game not readable, starting anew: ${error}`)
    }
  }

  /** One save after the other, each of a single moment. */
  save(): Promise<void> {
    this.writing = this.writing
      .then(() => this.prepare())
      .then(() => this.write())
      .catch((error) => {
        this.written = []
        console.warn(`game not saved: ${error}`)
      })
    return this.writing
  }

  /** Writes down what has changed in small steps, so that little is left for the moment of saving. */
  private async prepare(): Promise<void> {
    let end = performance.now() + SLICE_MS
    for (const part of Object.values(this.world.state()).flat()) {
      this.textsOf(part)
      if (performance.now() < end) continue
      await setImmediate()
      end = performance.now() + SLICE_MS
    }
  }

  private async write(): Promise<void> {
    if (!this.claim.renew()) this.claimAnew()
    const texts = this.textsOf({ version: VERSION, state: this.world.state() })
    if (texts.length === this.written.length && texts.every((text, n) => text === this.written[n])) return
    // A crash in the middle of writing leaves the former file whole.
    const draft = `${this.file}.${process.pid}.tmp`
    await writeFile(draft, inSlices(texts), { mode: 0o600 })
    await rename(draft, this.file)
    this.written = texts
  }

  private claimAnew(): void {
    const { file } = this
    this.claim = FileClaim.take(this.wanted)
    if (this.file === file) return
    this.written = []
    console.warn(`Another game has taken ${file}: this one goes on in ${this.file}.`)
  }

  /** In pieces, since joining those of a whole world would keep its players waiting. */
  private textsOf(value: unknown): string[] {
    if (plain(value) !== value) return [this.savedText(value as object)]
    if (Array.isArray(value))
      return listed(
        value.map((each) => this.textsOf(each)),
        '[',
        ']',
      )
    if (typeof value !== 'object' || value === null) return [JSON.stringify(value ?? null)]
    const fields = Object.entries(value).filter(([, each]) => each !== undefined)
    const texts = fields.map(([field, each]) => [`${JSON.stringify(field)}:`, ...this.textsOf(each)])
    return listed(texts, '{', '}')
  }

  /** What belongs to the world is written down again only after it was changed. */
  private savedText(part: object): string {
    const data = plain(part)
    let saved = this.saved.get(data)
    if (!saved) {
      const written = () => {
        saved!.text = undefined
      }
      this.saved.set(data, (saved = { written }))
    }
    saved.text ??= JSON.stringify(readFor(saved, () => part))
    return saved.text
  }

  async close(): Promise<void> {
    clearInterval(this.timer)
    await this.save()
    this.claim.release()
  }
}
