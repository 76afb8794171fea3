import { existsSync } from 'node:fs'
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { type DrawTask, isDrawn } from './art'
import type { Faults } from './faults'
import { allFiles, type BuiltFile } from './files'
import { isRunning } from './lock'
import { painters } from './painters'
import { tellProgress } from './progress'

const record = '.keys.json'
/** Records of the build itself, which are no resources. */
const isRecord = (path: string) => /^\.\w+\.json$/.test(path)

/** Whoever made a draft may still be at it. */
const isDraft = (path: string) => isRunning(Number(/\.draft(\d+)$/.exec(path)?.[1]))
let drafts = 0

/** The folder that the client loads everything from, on its way to hold exactly these files, the most urgent ones first. */
export class ResourceFolder {
  private readonly byPath: Map<string, BuiltFile>
  /** Keys of the files by the last build. */
  private old: Record<string, string> = {}
  private written = 0

  constructor(
    private readonly folder: string,
    private readonly files: BuiltFile[],
    private readonly faults: Faults,
  ) {
    this.byPath = new Map(files.map((file) => [file.path, file]))
  }

  get summary(): string {
    return `${this.files.length} files, ${this.written} new`
  }

  /** Everything that needs no painter, the lists of all the rest among it. */
  async begin(): Promise<void> {
    this.old = await readFile(join(this.folder, record), 'utf8')
      .then(JSON.parse)
      .catch(() => ({}))
    await Promise.all(this.open((file) => !file.drawings).map((file) => this.make(file)))
  }

  /** Somebody waits for this file: it comes before all others. */
  async wish(path: string): Promise<void> {
    const file = this.byPath.get(path)
    if (file) await this.make(file)
  }

  /** The rest, when `begin` is done. */
  async finish(): Promise<void> {
    const open = this.open((file) => Boolean(file.drawings))
    let left = open.length
    const make = async (file: BuiltFile) => {
      await this.make(file)
      tellProgress(`Resources: ${open.length - --left} of ${open.length} painted`)
    }
    // Painters begin with what they are asked for last.
    await Promise.all(open.reverse().map(make))
    const keys = Object.fromEntries(this.files.map(({ path, key }) => [path, key]))
    // Servers watch the record to tell pages of changes.
    if (JSON.stringify(keys) !== JSON.stringify(this.old)) await this.write(record, JSON.stringify(keys))
    for (const path of await allFiles(this.folder))
      if (!(path in keys) && !isRecord(path) && !isDraft(path)) await rm(join(this.folder, path))
  }

  private open(those: (file: BuiltFile) => boolean): BuiltFile[] {
    return this.files.filter((file) => those(file) && !this.isDone(file))
  }

  /** A name that tells the content needs no record. What could not be drawn is tried again. */
  private isDone({ path, key, drawings = [] }: BuiltFile): boolean {
    const isKnown = path.includes(`.${key.slice(0, 8)}.`) || this.old[path] === key
    return isKnown && existsSync(join(this.folder, path)) && drawings.every(isDrawn)
  }

  private async make({ path, drawings = [], make }: BuiltFile): Promise<void> {
    // What needs none is asked for at once, or it would come before all that was asked for after it.
    if (drawings.length) await Promise.all(drawings.map((task) => isDrawn(task) || this.draw(task)))
    const content = await make()
    if (content === null) return
    await this.write(path, content)
    this.written++
  }

  private async draw(task: DrawTask): Promise<void> {
    await painters.ask('draw', task).catch(({ message }: Error) => {
      this.faults.add('game/resource/art', undefined, `${task.name} could not be drawn: ${message}`)
    })
  }

  /** A page that loads the file meanwhile gets the old one or the new one, never half of it. */
  private async write(path: string, content: string | Buffer): Promise<void> {
    const file = join(this.folder, path)
    const draft = `${file}.${++drafts}.draft${process.pid}`
    await mkdir(dirname(file), { recursive: true })
    await writeFile(draft, content)
    await rename(draft, file)
  }
}
