import { existsSync, readdirSync, rmSync, statSync } from 'node:fs'
import { link, rename, rm, writeFile } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { setImmediate } from 'node:timers/promises'
import { printable } from '../printable'
import { FileClaim } from './fileClaim'
import { personOf, Restoration } from './restoration'
import { FIRST_LINE, keepAside, LAST_LINE, readSavedGame, renameSurely } from './savedGame'
import { plain, type Reader, watchedBy } from './tracked'
import type { World } from './world'

const EVERY_MS = 5000
/** So long may players wait for their answers while the world is written down. */
const SLICE_MS = 4
/** So many pieces of text go to the file at once. */
const SLICE = 50
/** Of what is wrong with a saved game, so much is told. */
const MOST_TOLD = 10

/** A part of the world as text, until it is written to. */
interface Saved extends Reader {
  text?: string
  isOld?: boolean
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
  private people = ''
  /** The file is as the game has written it, and fit to mend a later one from. */
  private isSound = true
  /** By when it was written the game knows its own file again. */
  private writtenAt = 0
  private readonly timer: NodeJS.Timeout
  private writing: Promise<void> = Promise.resolve()
  /** A save that has not looked at the world yet: whoever wants one now may wait for it. */
  private next: Promise<void> | undefined

  constructor(
    private readonly wanted: string,
    private readonly world: World,
  ) {
    this.claim = FileClaim.take(wanted)
    if (this.file !== wanted)
      console.warn(`Another game is played on ${wanted}: this one is kept in ${this.file}.`)
    try {
      this.load()
    } catch (error) {
      this.claim.release()
      throw error
    }
    this.timer = setInterval(() => void this.saveOrWarn(), EVERY_MS)
    this.timer.unref()
  }

  get file(): string {
    return this.claim.file
  }

  /** The save before the last one. */
  private get former(): string {
    return `${this.file}.before`
  }

  private load(): void {
    const { file, former, world } = this
    this.removeDrafts()
    if (!existsSync(file)) return
    this.writtenAt = writingTime(file)
    const restoration = new Restoration()
    const goesOn = () => this.claim.renewInTime()
    const faults = readSavedGame(file, restoration, goesOn)
    if (faults.length) {
      this.isSound = false
      const aside = keepAside(file)
      const told = faults.slice(0, MOST_TOLD).map((fault) => `\n  ${printable(String(fault))}`)
      console.warn(`The saved game is damaged. As it was, it lies in ${aside}:${told.join('')}`)
      restoration.beginMending()
      if (existsSync(former)) readSavedGame(former, restoration, goesOn)
    }
    for (const { name, uId, sId, account } of restoration.putInto(world))
      console.warn(printable(`${name} (${uId}, area ${sId}, ${account}) could not be read, and begins anew.`))
  }

  /** What a game that was killed had begun to write. */
  private removeDrafts(): void {
    const folder = dirname(this.file)
    const begin = `${basename(this.file)}.`
    for (const name of readdirSync(folder))
      if (name.startsWith(begin) && name.endsWith('.tmp')) rmSync(join(folder, name), { force: true })
  }

  /** Settles when all that has happened so far outlives a crash. */
  save(): Promise<void> {
    this.next ??= this.saveAfter(this.writing)
    this.writing = this.next
    return this.next
  }

  private async saveAfter(former: Promise<void>): Promise<void> {
    await former.catch(() => {})
    try {
      await this.prepare()
    } finally {
      this.next = undefined
    }
    await this.write()
  }

  private async saveOrWarn(): Promise<void> {
    try {
      await this.save()
    } catch (error) {
      console.warn(`game not saved: ${error}`)
    }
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
    const people = Array.from(this.world.players.values(), (player) => personOf(plain(player)))
    this.people = people.map((person) => `["people",${JSON.stringify(person)}]\n`).join('')
  }

  private async write(): Promise<void> {
    if (!this.claim.isHeld) this.claimAnew()
    const { file, former, claim } = this
    const texts = this.texts()
    if (texts.length === this.written.length && texts.every((text, n) => text === this.written[n])) return
    // A crash in the middle of writing leaves the former file whole.
    const draft = `${file}.${process.pid}.tmp`
    this.written = []
    try {
      await writeFile(draft, inSlices(texts), { mode: 0o600, flush: true })
      if (!claim.isHeld) throw new Error(`another game has taken ${file}`)
      if (this.isSound) await keepLink(file, former)
      await renameSurely(draft, file)
    } catch (error) {
      await rm(draft, { force: true }).catch(() => {})
      throw error
    }
    this.isSound = true
    this.written = texts
    this.writtenAt = writingTime(file)
  }

  private claimAnew(): void {
    const { file } = this
    this.claim.release()
    // What others have saved meanwhile, or long ago, is not written over.
    const isOwn = (each: string) => each === file && writingTime(file) === this.writtenAt
    this.claim = FileClaim.take(this.wanted, (each) => !existsSync(each) || isOwn(each))
    if (this.file === file) return
    this.written = []
    console.warn(`Another game has taken ${file}: this one goes on in ${this.file}.`)
  }

  /** In pieces, since joining those of a whole world would keep its players waiting. */
  private texts(): string[] {
    const texts = [FIRST_LINE, this.people]
    for (const [kind, records] of Object.entries(this.world.state()))
      if (Array.isArray(records))
        for (const record of records) texts.push(`["${kind}",`, ...this.textsOf(record), ']\n')
    texts.push(LAST_LINE)
    return texts
  }

  private textsOf(value: unknown): string[] {
    if (plain(value) !== value) return [this.savedText(value as object)]
    // Pairs of an id and what belongs to it.
    if (Array.isArray(value))
      return ['[', ...value.flatMap((each, n) => [n ? ',' : '', ...this.textsOf(each)]), ']']
    return [JSON.stringify(value)]
  }

  /** What belongs to the world is written down again only after it was changed. */
  private savedText(part: object): string {
    const data = plain(part)
    let saved = this.saved.get(data)
    if (!saved) {
      const written = () => {
        saved!.isOld = true
      }
      this.saved.set(data, (saved = { written, isOld: true }))
    }
    if (!saved.isOld) return saved.text!
    saved.isOld = false
    try {
      saved.text = JSON.stringify(watchedBy(saved, part))
    } catch (error) {
      // It stays in the file as it was, and keeps nobody else from being saved.
      console.error(error)
      saved.isOld = true
      saved.text ??= 'null'
    }
    return saved.text
  }

  async close(): Promise<void> {
    clearInterval(this.timer)
    await this.saveOrWarn()
    this.claim.release()
  }
}

const writingTime = (file: string): number => statSync(file).mtimeMs

/** Where a file cannot have two names there is no save before the last one. */
async function keepLink(file: string, name: string): Promise<void> {
  const second = `${name}.tmp`
  await rm(second, { force: true })
  await link(file, second).then(
    () => rename(second, name),
    () => {},
  )
}
