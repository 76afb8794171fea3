import { functions } from './functions'
import { compareVersions } from './version'

type Fields = Record<string, any>

/** The members of a mini-game runtime's own object that both runtime families share. */
interface MiniGameHost {
  getLaunchOptionsSync(): { query?: Fields; referrerInfo?: { appId?: string; extraData?: Fields } }
  getSystemInfoSync(): Fields
  createInnerAudioContext(): AudioSource
  onShow(listener: () => void): void
  getFileSystemManager(): { readFileSync(path: string, encoding: string): string }
}

/** One sound at a time, by its address. */
export interface AudioSource {
  src: string
  loop: boolean
  volume: number
  readonly paused: boolean
  play(): void
  stop(): void
  onEnded(listener: () => void): void
  offEnded(listener: () => void): void
}

type HostCall = (args: Fields) => unknown

/** Launch data and system information of one family of mini-game runtimes; asked only on that runtime. */
export class MiniGame {
  private query: Fields | undefined
  private readonly launch = functions.once(() => this.host().getLaunchOptionsSync())
  private readonly system = functions.once(() => this.host().getSystemInfoSync())

  constructor(private readonly host: () => MiniGameHost) {}

  getQuery(key: string): any {
    return this.launchQuery()[key]
  }

  getExtraData(key: string): any {
    return this.launch().referrerInfo?.extraData?.[key]
  }

  getReferrerAppId(): string | undefined {
    return this.launch().referrerInfo?.appId
  }

  /** Whether the game was opened anew with the same query; another one is remembered. */
  isSameQuery(query: Fields): boolean {
    const before = this.launchQuery()
    const names = Object.keys({ ...before, ...query })
    // A runtime gives the same field as a number or as its text.
    // biome-ignore lint/suspicious/noDoubleEquals: see above
    if (names.every((name) => before[name] == query[name])) return true
    this.query = { ...query }
    return false
  }

  getSystem(field: string): any {
    return this.system()[field]
  }

  /** A text that came with the game's own package. */
  readPackedFile(path: string): string {
    return this.host().getFileSystemManager().readFileSync(path, 'utf-8')
  }

  newAudioSource(): AudioSource {
    return this.host().createInnerAudioContext()
  }

  /** Each time the game comes to the foreground. */
  onShow(listener: () => void): void {
    this.host().onShow(listener)
  }

  /** Whether the runtime's base library is at least this version. */
  isVersion(version: string): boolean {
    const order = compareVersions(this.getSystem('SDKVersion'), version, { zeroExtend: true })
    return order !== null && order >= 0
  }

  complete(call: HostCall, args: Fields = {}): Promise<any> {
    return new Promise((complete) => call({ ...args, complete }))
  }

  promisify(call: HostCall, args: Fields = {}): Promise<any> {
    return new Promise((success, fail) => call({ ...args, success, fail }))
  }

  private launchQuery(): Fields {
    return this.query ?? this.launch().query ?? {}
  }
}

const globals = globalThis as Fields

export const wx = new MiniGame(() => globals.wx ?? globals.qq ?? globals.tt)
export const baidu = new MiniGame(() => globals.swan)
