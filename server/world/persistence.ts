import { existsSync, readFileSync, renameSync } from 'node:fs'
import { mkdir, rename, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import type { World, WorldState } from './world'

const VERSION = 1
const EVERY_MS = 5000

/** Keeps accounts and players in a file, so that a restart finds the game as it was left. */
export class Persistence {
  private written = ''
  private readonly timer: NodeJS.Timeout
  private writing: Promise<void> = Promise.resolve()

  constructor(
    private readonly file: string,
    private readonly world: World,
  ) {
    this.load()
    this.timer = setInterval(() => this.save(), EVERY_MS)
    this.timer.unref()
  }

  private load(): void {
    if (!existsSync(this.file)) return
    try {
      const stored = JSON.parse(readFileSync(this.file, 'utf8')) as { version: number; state: WorldState }
      if (stored.version !== VERSION) throw new Error(`version ${stored.version}`)
      this.world.restore(stored.state)
    } catch (error) {
      // Never written over: whoever wants the old game back finds it beside the new one.
      renameSync(this.file, `${this.file}.unreadable`)
      console.warn(`saved game not readable, starting anew: ${error}`)
    }
  }

  save(): Promise<void> {
    const text = JSON.stringify({ version: VERSION, state: this.world.state() })
    if (text === this.written) return this.writing
    this.written = text
    this.writing = this.writing
      .then(() => this.write(text))
      .catch((error) => {
        this.written = ''
        console.warn(`game not saved: ${error}`)
      })
    return this.writing
  }

  /** A crash in the middle of writing leaves the former file whole. */
  private async write(text: string): Promise<void> {
    await mkdir(dirname(this.file), { recursive: true })
    const draft = `${this.file}.${process.pid}.tmp`
    await writeFile(draft, text, { mode: 0o600 })
    await rename(draft, this.file)
  }

  async close(): Promise<void> {
    clearInterval(this.timer)
    await this.save()
  }
}
